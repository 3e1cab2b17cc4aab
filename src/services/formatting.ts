/** For callers outside: texts of prices, products and groups under one name. */
export * from '@/domain/money/formatPrice';
export * from '@/domain/values/values';
export * from '@/domain/catalog/groupTexts';

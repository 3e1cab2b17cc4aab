/** Texts of prices, products and groups for screens. */
export * from '@/domain/money/formatPrice';
export * from '@/domain/values/values';
export * from '@/domain/catalog/groupTexts';

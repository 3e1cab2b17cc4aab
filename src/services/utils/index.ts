/** For callers outside: everything that screens share, under one name. We take the small files. */
export * from './catalog';
export * from './dates';
export * from './formRules';
export * from './images';
export * from './ingredients';
export * from './pages';
export * from './releaseToggles';
export * as shopHelper from './shopList';
export * from './tracking';
export { calculatePercentage, formatCurrency } from '@/domain/money/formatPrice';
export * from '@/domain/values/md5';
export * from '@/domain/values/values';

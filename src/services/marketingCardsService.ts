import type { MarketingCard } from '@/domain/records/rules';
import { tenantRecords } from './tenantRecords';

export const marketingCardsService = Object.freeze(tenantRecords<MarketingCard>('/marketing-cards'));

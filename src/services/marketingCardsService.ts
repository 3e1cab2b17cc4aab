import type { MarketingCard } from '@/domain/records/rules';
import { marketingRecords } from './ruleRecords';

export const marketingCardsService = Object.freeze(marketingRecords<MarketingCard>('/marketing-cards'));

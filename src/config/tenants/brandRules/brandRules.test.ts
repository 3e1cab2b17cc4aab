/*
 * Leads each tenant through each channel to a template and checks that the brand found there keeps
 * one name, and that a template refuses a tenant it has no rules for.
 */
import { expect, test } from 'vitest';
import { CHANNELS, createAppConfig } from '@/config/appconfig';
import { tenantIds } from '@/config/tenants/tenantIds';
import * as defaultGlobalTemplate from './defaultGlobalTemplate';
import * as gt2 from './gt2';
import * as gt3 from './gt3';
import * as gtDemo from './gtDemo';

/**
 * The keys must be spelled as globalTemplateName returns them.
 */
const templates = { defaultGlobalTemplate, gt2, gt3, gtDemo };

test.each(tenantIds)('tenant %i has rules of its own in the template of each channel', (TENANT_ID) => {
  const names = Object.keys(CHANNELS).map((CHANNEL_ALIAS) => {
    const { globalTemplateName } = createAppConfig({ TENANT_ID, CHANNEL_ALIAS });
    return templates[globalTemplateName].brandRulesOf(TENANT_ID).displayName;
  });
  expect(new Set(names).size).toBe(1);
});

test('a brand that a template has no rules for is refused, not served as another', () => {
  expect(() => gt2.brandRulesOf(5)).toThrow('MissingBrandRules gt2 5');
});

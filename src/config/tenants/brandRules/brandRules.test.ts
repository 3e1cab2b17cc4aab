import { expect, test } from 'vitest';
import { createAppConfig } from '@/config/appconfig';
import type { StartupGlobals } from '@/config/startupGlobals';
import * as defaultGlobalTemplate from './defaultGlobalTemplate';
import * as gt2 from './gt2';
import * as gt3 from './gt3';
import * as gtDemo from './gtDemo';

const templates = { defaultGlobalTemplate, gt2, gt3, gtDemo };

test.each([
  [1, 'browser', 'Demo'],
  [1, 'kiosk', 'Demo'],
  [2, 'browser', 'Marvik'],
  [3, 'kiosk', 'Lundo'],
  [5, 'browser', 'Smag Kestrup'],
  [6, 'mobileBrowser', 'Brixo'],
  [100, 'mobileBrowser', 'Vorlen'],
  [100, 'desktopBrowser', 'Vorlen'],
  [100, 'kiosk', 'Vorlen'],
])('tenant %i has rules of its own in the template of its %s', (TENANT_ID, CHANNEL_ALIAS, name) => {
  const { globalTemplateName } = createAppConfig({ TENANT_ID, CHANNEL_ALIAS } as StartupGlobals);
  expect(templates[globalTemplateName].brandRulesOf(TENANT_ID).displayName).toBe(name);
});

test('a brand that a template has no rules for is refused, not served as another', () => {
  expect(() => gt2.brandRulesOf(5)).toThrow('MissingBrandRules gt2 5');
});

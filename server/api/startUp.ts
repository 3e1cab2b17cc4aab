/** What a page loads before it shows anything, and how it learns that a newer one was deployed. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { ServerData } from '@/domain/records/serverData';
import { validateInputs } from '@/domain/validation/validateInputs';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import { originOf } from '../http';
import { directoryId } from '../pages/directory';
import { clientIdOf } from '../pages/identity';
import { menuOf } from '../recipes';
import { Refusal, found } from '../refusal';
import { deployedVersion } from '../site';
import { refuseInvalid } from './collections';

/**
 * The inner object of a PATCH body. The route requires only that it is an object and that
 * description, if present, is text, so value may hold whatever JSON can.
 */
interface FeatureToggle {
  value: unknown;
  description?: string;
}

/**
 * Both uses share one body, and each field is optional because the crash is looked at before a
 * setting has to be named.
 */
interface Wish {
  tenantSettingName?: string;
  tenantSettingValue?: unknown;
  /** To see how the platform takes it. This server loses the request, and lives on: it serves the pages, too. */
  forceServerCrash?: 1;
}

export function serveStartUp(api: FastifyInstance, { storage, settings }: Context): void {
  // Looked up anew for each request, so what the POST and PATCH below have saved shows in the next
  // answer.
  const tenant = (request: FastifyRequest) => {
    const tenantId = tenantOf(request);
    return found(storage.records('tenants', tenantId).get(tenantId));
  };

  api.get('/monitoring', (request): ServerData => {
    // Built from the origin of the request, so the addresses fit whichever host the page was
    // opened under.
    const standIn = `${originOf(request)}/stand-in`;
    // The server's own settings are spread last and win over the tenant's. A setting saved by the
    // POST below therefore stays hidden here while settings.tenantSettings has one of the same
    // name.
    return {
      tenantSettings: { ...tenant(request).tenantSettings, ...settings.tenantSettings },
      imageCDNRoot: '/images',
      defaultTimeZone: 'Europe/Copenhagen',
      loadedEnvironment: settings.environment,
      isProductionEnvironment: settings.environment.startsWith('p'),
      azureADLoginConfig: { clientID: 'back-office', tenantID: directoryId },
      idpService: {
        provider: 'QuorvelIdp',
        clientId: clientIdOf(tenantOf(request)),
        authUrl: `${standIn}/identity/authorize?`,
        authServer: `${standIn}/identity/token`,
        // Every browser reads this key: it protects nothing.
        managementApi: {
          hookUrl: '/stand-in/identity/hook',
          signAlg: 'HS256',
          signSecret: 'known-to-everybody-and-good-for-nothing',
        },
      },
      paymentNetsPublicData: { embeddedPaymentScriptUrl: `${standIn}/checkout.js`, checkoutKey: 'stand-in' },
    };
  });

  api.post<{ Body: Wish }>('/monitoring', (request) => {
    staffOf(request);
    // The same test as isProductionEnvironment above. In 'production' the wish is ignored, and a
    // body with nothing else gets the 400 below. Elsewhere a plain Error is thrown instead of a
    // Refusal.
    if (request.body.forceServerCrash && !settings.environment.startsWith('p'))
      throw new Error('A crash was asked for');
    const { tenantSettingName: name, tenantSettingValue: value } = request.body;
    if (!name || typeof name !== 'string') throw new Refusal(400, 'InvalidDataError', 'No setting is named');
    const { id, tenantSettings } = tenant(request);
    // The whole object is written back with one name replaced, so the tenant's other settings are
    // kept.
    storage.records('tenants', tenantOf(request)).patch(id, { tenantSettings: { ...tenantSettings, [name]: value } });
    return { [name]: value };
  });

  api.get('/feature-toggles', (request) => {
    // The server's toggles are bare values and take on the stored shape here: an entry x with true
    // gets the value true and an empty description. They replace a tenant's toggle of the same
    // name whole, description included.
    const own = Object.entries(settings.featureToggles).map(([name, value]) => [name, { value, description: '' }]);
    return { ...tenant(request).featureToggles, ...Object.fromEntries(own) };
  });

  api.patch<{ Params: { name: string }; Body: { value: FeatureToggle } }>('/feature-toggles/:name', (request) => {
    staffOf(request);
    const { name } = request.params;
    // This has to come first: the next check and the destructuring both read from value.
    refuseInvalid(validateInputs(request.body, { value: ['required', 'object'] }));
    refuseInvalid(validateInputs({ ...request.body.value }, { description: ['string'] }));
    const { value, description = '' } = request.body.value;
    // Letters, digits and underscores pass, so 'new_menu' does and 'new-menu' does not.
    // '__proto__' fits the pattern too and needs its own test.
    if (!/^\w+$/.test(name) || name === '__proto__') throw new Refusal(400, 'InvalidDataError', 'This is no name');
    const { id, featureToggles } = tenant(request);
    // The toggle is replaced, not merged: leaving description out overwrites an earlier one with
    // the default.
    const changed = { ...featureToggles, [name]: { value, description } };
    storage.records('tenants', tenantOf(request)).patch(id, { featureToggles: changed });
    return {};
  });

  api.get('/product-catalog', (request) => {
    const tenantId = tenantOf(request);
    return {
      products: [...menuOf(storage, tenantId).values()],
      categories: storage.records('categories', tenantId).all(),
      departments: storage.records('departments', tenantId).all(),
    };
  });

  // Staff ask for the menu to be put together anew; here it always is.
  api.put('/product-catalog/:tenantId', (request) => {
    staffOf(request);
    return {};
  });

  // A missing flag is sent as null, whereas a missing token is undefined and drops out of the JSON
  // altogether.
  api.get<{ Querystring: { shopId?: string } }>('/version', (request) => {
    const { kioskRemoteRestartFlag, shopRefreshTokens } = tenant(request).tenantSettings;
    return {
      version: { success: true, data: deployedVersion() },
      kioskRemoteRestartFlag: { success: true, data: kioskRemoteRestartFlag ?? null },
      selectedShopRefreshToken: shopRefreshTokens?.[request.query.shopId ?? ''],
    };
  });
}

/** The back office's sign-in: with shop number and password, or with a token of the staff's directory. */
import type { FastifyInstance } from 'fastify';
import type { AdminDetails } from '@/domain/records/person';
import { isTenantId } from '@/config/tenants/tenantIds';
import { staffOf } from '../caller';
import type { Context } from '../context';
import { createLimit } from '../limits';
import { Refusal, friendlyRefusal } from '../refusal';
import type { StoredShop } from '../seed/collections';
import { hashPassword, isPassword } from '../tokens';

/**
 * Every field is optional, as the body is whatever the client sends. Both ways in therefore fill
 * gaps and turn values into text before they compare.
 */
interface Credentials {
  strategy?: string;
  /** With a password the tenant's id, "_" and the number; with a directory token the number alone. */
  shopNumber?: string;
  password?: string;
  /**
   * Read with a directory token only; with a password the tenant is part of `shopNumber`.
   */
  tenantId?: number;
}

/**
 * Both ways in end with a stored shop, and the token is issued for that shop and its tenant. They
 * differ only in how they prove that the caller may act for it.
 */
export function serveShopSignIn(api: FastifyInstance, { storage, tokens, settings }: Context): void {
  // The window is 15 * 60,000 ms, the quarter of an hour that the message below names. Change both
  // together.
  const limit = createLimit(settings.signInAttempts, 15 * 60_000);
  // Made once at the start, to have something to compare a password with when no hash is stored.
  const nobody = hashPassword('');
  const refuse = (message: string) => new Refusal(401, 'SignInRefused', message);

  /** The number may be stored as one. */
  const findShop = (tenantId: number, number: string): StoredShop | undefined =>
    isTenantId(tenantId)
      ? storage
          .records('shops', tenantId)
          .all()
          .find(({ shopNumber }) => String(shopNumber) === number)
      : undefined;

  function withPassword({ shopNumber = '', password = '' }: Credentials, ip: string): StoredShop {
    // "6_1001" gives tenant 6 and number "1001". Further parts are dropped, so "6_1002_3" means
    // the same shop as "6_1002".
    const [tenantId, number = ''] = String(shopNumber).split('_');
    const shop = findShop(Number(tenantId), number);
    // One shop's number can be written in many ways.
    const attempt = `${shop ? `${shop.tenantId}_${shop.id}` : shopNumber} ${ip}`;
    // Tries are counted for a shop and an address together, so wrong guesses from one place don't
    // shut the shop out elsewhere. The check comes before the password is compared: during the
    // wait even the right one is refused.
    if (limit.isReached(attempt))
      throw friendlyRefusal(
        429,
        'Der er tastet forkert for mange gange. Vent et kvarter.',
        'Too many wrong tries. Wait a quarter of an hour.',
      );
    // The hash is undefined for an unknown shop and for a shop without a password. In the
    // condition below, `isPassword` must stay first: `||` stops at the first true part, and the
    // slow comparison would be skipped for unknown shops.
    const hash = shop && storage.records('passwords', shop.tenantId).get(shop.id)?.hash;
    // An unknown shop takes as long as a wrong password.
    if (!isPassword(String(password), hash ?? nobody) || !shop || !hash) {
      limit.count(attempt);
      throw refuse('Wrong shop number or password');
    }
    // Earlier slips don't add up over several sign-ins that succeed in the end.
    limit.forget(attempt);
    return shop;
  }

  async function withDirectory({ tenantId, shopNumber }: Credentials, authorization = ''): Promise<StoredShop> {
    const staff = await tokens.read('directory', authorization.replace(/^Bearer /, ''));
    if (!staff) throw refuse('Det er for længe siden, du kom fra arbejdskontoen. Start forfra.');
    const shop = findShop(Number(tenantId), String(shopNumber ?? ''));
    // The claim is either "*" for all shops or a list of numbers as text, hence the conversion:
    // the number 1001 would not be found in a list with "1001".
    const mayEnter = staff['shops'] === '*' || (staff['shops'] as string[]).includes(String(shopNumber));
    // An unknown shop and a forbidden one get the same answer, so nobody learns from it which
    // numbers exist.
    if (!shop || !mayEnter) throw refuse('Butikken findes ikke, eller du har ikke adgang til den.');
    return shop;
  }

  api.post<{ Body: Credentials }>('/authentication', async (request) => {
    // Any other strategy, or none, is handled as a sign-in with a password.
    const isDirectory = request.body.strategy === 'passportOAuthAzure';
    const shop = isDirectory
      ? await withDirectory(request.body, request.headers.authorization)
      : withPassword(request.body, request.ip);
    // The subject is the shop, not a person: everyone who signs in for a shop acts under the same
    // id.
    const claims = { sub: shop.id, tenantId: shop.tenantId };
    return { accessToken: await tokens.issue('back-office', claims, settings.adminTokenLife) };
  });

  // The fields are picked by name, so something new that is stored with a shop doesn't reach this
  // answer by itself. A missing `updatedAtFromApi` becomes null, because JSON would leave out
  // undefined.
  api.get('/shop-admin/logged', (request): AdminDetails => {
    const shop = staffOf(request);
    return {
      shopId: shop.id,
      shopNumber: shop.shopNumber,
      shopName: shop.shopName,
      shopAddress: shop.shopAddress,
      shopTelephoneNumber: shop.shopTelephoneNumber,
      shopWorkingHours: shop.shopWorkingHours,
      offersHeatableFood: shop.offersHeatableFood,
      tenantId: shop.tenantId,
      updatedAtFromApi: shop.updatedAtFromApi ?? null,
    };
  });
}

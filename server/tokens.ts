/** Signed tokens, each good for one audience only, and hashes of passwords. */
import { SignJWT, jwtVerify } from 'jose';
import type { JWTPayload } from 'jose';
import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import type { Storage } from './storage';

/** Who takes the token: the back office, the shop's customers' calls, the directory's or the retail group's services. */
export type Audience = 'back-office' | 'customers' | 'directory' | 'retail-group';

const issuer = 'shop-platform';

export function createTokens(storage: Storage) {
  const keys = storage.records('keys', 0);
  const { secret } = keys.get('tokens') ?? keys.put({ id: 'tokens', secret: randomBytes(32).toString('hex') });
  const key = Buffer.from(secret, 'hex');
  return {
    issue: (audience: Audience, claims: JWTPayload, seconds: number): Promise<string> =>
      new SignJWT({ ...claims, jti: randomBytes(8).toString('hex') })
        .setProtectedHeader({ alg: 'HS256' })
        .setIssuer(issuer)
        .setAudience(audience)
        .setIssuedAt()
        .setExpirationTime(Math.floor(Date.now() / 1000) + seconds)
        .sign(key),
    /** The claims of a token that is sound, meant for this audience and still good. */
    read: async (audience: Audience, token: string): Promise<JWTPayload | undefined> =>
      jwtVerify(token, key, { issuer, audience, algorithms: ['HS256'] }).then(
        ({ payload }) => payload,
        () => undefined,
      ),
  };
}
export type Tokens = ReturnType<typeof createTokens>;

export function hashPassword(password: string, salt = randomBytes(16).toString('hex')): string {
  return `${salt}:${scryptSync(password, salt, 32).toString('hex')}`;
}

export const isPassword = (password: string, hash: string): boolean =>
  isEqual(hashPassword(password, hash.split(':')[0]), hash);

/** Takes as long for texts that nearly match. */
export function isEqual(a: string, b: string): boolean {
  const [one, other] = [Buffer.from(a), Buffer.from(b)];
  return one.length === other.length && timingSafeEqual(one, other);
}

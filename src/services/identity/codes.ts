/** Random values, digests and signatures; the browser's own digests exist only on https and localhost. */
import { hmac } from '@noble/hashes/hmac.js';
import { sha256, sha384, sha512 } from '@noble/hashes/sha2.js';
import { utf8ToBytes } from '@noble/hashes/utils.js';

const base64url = (bytes: Uint8Array): string =>
  btoa(String.fromCharCode(...bytes))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');

/** 43 characters that nobody can guess, safe in a query. */
export const randomText = (): string => base64url(crypto.getRandomValues(new Uint8Array(32)));

/** The proof that the one who returns is the one who left (RFC 7636). */
export function createPkcePair(): { verifier: string; challenge: string } {
  const verifier = randomText();
  return { verifier, challenge: base64url(sha256(utf8ToBytes(verifier))) };
}

const algorithms: Record<string, typeof sha256 | typeof sha512> = { HS256: sha256, HS384: sha384, HS512: sha512 };

/** A JSON web signature. Only keyed algorithms: "none" would sign nothing. */
export function signJws(payload: object, algorithm = '', secret = ''): string {
  const hash = Object.hasOwn(algorithms, algorithm) && algorithms[algorithm];
  if (!hash) throw new Error(`The state can't be signed with the algorithm "${algorithm}".`);
  const signed = [{ alg: algorithm }, payload].map((part) => base64url(utf8ToBytes(JSON.stringify(part)))).join('.');
  return `${signed}.${base64url(hmac(hash, utf8ToBytes(secret), utf8ToBytes(signed)))}`;
}

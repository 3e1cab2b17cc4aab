export interface IdTokenClaims {
  sub?: string;
  /** Seconds since 1970. */
  exp?: number;
  nonce?: string;
  email?: string;
}

/** What a token says of itself. Its signature is the server's business, which checks it at every call. */
export function readIdToken(token: string | null | undefined): IdTokenClaims {
  try {
    const payload = token!.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/');
    const bytes = Uint8Array.from(atob(payload), (letter) => letter.charCodeAt(0));
    return (JSON.parse(new TextDecoder().decode(bytes)) as IdTokenClaims | null) ?? {};
  } catch {
    return {};
  }
}

/** Negative for an expired token; undefined when the token doesn't tell. */
export function millisecondsLeft(token: string | null | undefined): number | undefined {
  const { exp } = readIdToken(token);
  return exp ? exp * 1000 - Date.now() : undefined;
}

/** A window that was opened for the sign-in alone tells the others of the token, which each keeps for itself. */
const name = 'staff-sign-in';

export function tellOfSignIn(token: string): void {
  const channel = new BroadcastChannel(name);
  channel.postMessage(token);
  channel.close();
}

/** Returns what ends the listening. */
export function hearOfSignIn(listener: (token: string) => void): () => void {
  const channel = new BroadcastChannel(name);
  channel.onmessage = ({ data }: MessageEvent<string>) => listener(data);
  return () => channel.close();
}

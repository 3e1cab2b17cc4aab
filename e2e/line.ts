/**
 * A line between browser and server that loses requests. A browser's own interception would switch its cache off, and what
 * is lost there fails in another way.
 */
import { createServer, request } from 'node:http';
import type { IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';

export interface Line {
  /** Under which the browser finds the server. */
  origin: string;
  /** Says of each request, as "GET /path", whether it gets lost. */
  loses: (request: string) => boolean;
  /** What was lost so far. */
  lost: string[];
  close: () => void;
}

export async function openLine(to: string): Promise<Line> {
  const server = createServer((asked, answer) => {
    const name = `${asked.method} ${asked.url}`;
    if (line.loses(name)) {
      line.lost.push(name);
      // Of a connection that ends without a word, the browser itself asks once more.
      asked.socket.end('nonsense');
      return;
    }
    const { hostname, port } = new URL(to);
    const { method, url: path, headers } = asked;
    const forward = request({ hostname, port, method, path, headers }, (answered: IncomingMessage) => {
      answer.writeHead(answered.statusCode!, answered.headers);
      answered.pipe(answer);
    });
    forward.on('error', () => asked.socket.destroy());
    asked.pipe(forward);
  });
  await new Promise<void>((open) => server.listen(0, 'localhost', open));
  const line: Line = {
    origin: `http://localhost:${(server.address() as AddressInfo).port}`,
    loses: () => false,
    lost: [],
    close() {
      server.close();
      server.closeAllConnections();
    },
  };
  return line;
}

/** Sends texts compressed to everyone who takes them so: on a slow phone, most of the wait is for what travels. */
import type { FastifyInstance } from 'fastify';
import { Readable, pipeline } from 'node:stream';
import { promisify } from 'node:util';
import { brotliCompress, constants, createBrotliCompress, createGzip, gzip } from 'node:zlib';

type Compress = (content: Buffer | string) => Promise<Buffer>;

const [inBrotli, inGzip] = [promisify(brotliCompress), promisify(gzip)];
const brotli = (quality: number) => ({ params: { [constants.BROTLI_PARAM_QUALITY]: quality } });
const encodings: Record<string, Compress> = {
  // The best costs fifty times the time, and saves two per cent.
  br: (content) => inBrotli(content, brotli(5)),
  gzip: (content) => inGzip(content),
};
const isText = /^text\/|javascript|json|xml/;
const worthIt = 1000; // bytes

export function compressAnswers(app: FastifyInstance): void {
  /** Files that never change, by encoding and address. */
  const kept = new Map<string, Promise<Buffer>>();

  app.addHook('onSend', async (request, reply, payload) => {
    const isWhole = typeof payload === 'string' || Buffer.isBuffer(payload);
    if (isWhole ? payload.length < worthIt : !(payload instanceof Readable)) return payload;
    if (!isText.test(String(reply.getHeader('content-type'))) || reply.hasHeader('content-encoding')) return payload;
    reply.header('vary', 'accept-encoding');
    const accepted = String(request.headers['accept-encoding'] ?? '').split(/\s*,\s*/);
    const encoding = Object.keys(encodings).find((name) => accepted.includes(name));
    if (!encoding) return payload;
    reply.header('content-encoding', encoding).removeHeader('content-length');
    // What is still being written is compressed meanwhile.
    if (!isWhole)
      return pipeline(
        payload as Readable,
        encoding === 'br' ? createBrotliCompress(brotli(3)) : createGzip(),
        () => {},
      );
    if (!String(reply.getHeader('cache-control')).includes('immutable')) return encodings[encoding]!(payload);
    const key = `${encoding} ${request.url}`;
    if (!kept.has(key)) kept.set(key, encodings[encoding]!(payload));
    return kept.get(key);
  });
}

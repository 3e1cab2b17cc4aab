/** The store of pictures: what staff upload, and what the brand's dishes are drawn as. */
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import { invalidBody } from '../http';
import { Refusal, found } from '../refusal';
import type { Storage } from '../storage';
import { readPicture } from '../pictures/readPicture';

/**
 * 20 MB, for the whole multipart body and not just the picture in it.
 */
const largestUpload = 20 * 1024 * 1024;
/**
 * Drops the last extension and the thumbnail mark: "cola.jpg" and "cola_thumb.jpg" both give
 * "cola". This is what lets both addresses lead to one record.
 */
const stemOf = (name: string): string => name.replace(/\.[^.]*$/, '').replace('_thumb', '');
/**
 * Puts the mark before the extension: "cola.jpg" becomes "cola_thumb.jpg", and a bare "cola"
 * becomes "cola_thumb".
 */
const thumbOf = (name: string): string => name.replace(/(\.[^.]*)?$/, '_thumb$1');
/**
 * The extension is not part of the id, so "cola.jpg" and "cola.png" in one folder are the same
 * picture.
 */
const idOf = (folder: string, name: string): string => `${folder}/${stemOf(name)}`;
const sizeText = (bytes: number): string => `${Math.ceil(bytes / 1024)} KB`;

export function serveImages(api: FastifyInstance, { storage }: Context): void {
  // Fastify has no parser of its own for forms, so the web `Response` reads the collected bytes.
  // It needs the original content type, which holds the boundary between the parts. A form that
  // can not be read becomes the refusal for an invalid body.
  api.addContentTypeParser(
    'multipart/form-data',
    { parseAs: 'buffer', bodyLimit: largestUpload },
    async (request: FastifyRequest, body: Buffer) => {
      const headers = { 'content-type': request.headers['content-type']! };
      return new Response(new Uint8Array(body), { headers }).formData().catch(() => {
        throw invalidBody();
      });
    },
  );
  const ratiosOf = (tenantId: number): string[] =>
    storage.records('tenants', tenantId).get(tenantId)?.tenantSettings.productImageRatios ?? [];

  api.get<{ Querystring: { path?: string | string[]; thumbs?: string } }>('/cdn-images', (request) => {
    staffOf(request);
    const tenantId = tenantOf(request);
    // `path` may be missing, given once or repeated; each case becomes a list. The answer holds
    // one inner list per folder asked for, in the same order, and an unknown folder gives an empty
    // one.
    const folders = [request.query.path ?? []].flat().map((folder) => folder.replace(/\/$/, ''));
    const images = keepPictures(storage, tenantId).all();
    return folders.map((folder) =>
      images
        .filter((image) => image.folder === folder)
        .map(({ name, width = 0, height = 0, bytes = 0, createdAt }) => {
          const file = request.query.thumbs === 'true' ? thumbOf(name) : name;
          return {
            FullPath: pathOf(tenantId, folder, file),
            FileName: file,
            DisplayName: stemOf(name),
            AspectRatio: folder,
            ImageWidth: width,
            ImageHeight: height,
            SizeVerbose: sizeText(bytes),
            LastModified: createdAt,
          };
        }),
    );
  });

  api.post<{ Body: FormData }>('/cdn-images', async (request) => {
    staffOf(request);
    const tenantId = tenantOf(request);
    const file = request.body instanceof FormData ? request.body.get('imageFiles') : null;
    if (!(file instanceof Blob)) throw new Refusal(400, 'ImageMissing', 'The request brings no file');
    const data = Buffer.from(await file.arrayBuffer());
    // The type comes from the bytes. The extension that the file was sent with is dropped, and the
    // stored name gets the one that fits the content.
    const picture = readPicture(data);
    if (!picture) throw new Refusal(415, 'ImageUnknown', 'The file is no JPEG, PNG, WebP or GIF');
    const { type, width, height } = picture;
    const folder = nearestRatio(ratiosOf(tenantId), width / height);
    const images = keepPictures(storage, tenantId);
    // Runs of characters other than letters, digits, spaces, "_" and "-" become one "-": "Cola &
    // is.png" gives "Cola - is". A name of which nothing is left gets a fixed one.
    const stem = stemOf((file as File).name).replace(/[^\p{L}\p{N} _-]+/gu, '-') || 'billede';
    let name = `${stem}.${type}`;
    // Looks for a free id, whatever the extension: with "cola" and "cola-2" taken, the upload
    // becomes "cola-3". An upload thus does not replace a picture that exists.
    for (let next = 2; images.get(idOf(folder, name)); next++) name = `${stem}-${next}.${type}`;
    const facts = { folder, name, type, width, height, bytes: data.length, data: data.toString('base64') };
    images.create({ id: idOf(folder, name), ...facts });
    return [
      {
        fullPath: pathOf(tenantId, folder, name),
        fullPathThumb: pathOf(tenantId, folder, thumbOf(name)),
        imageRatioString: folder,
      },
    ];
  });

  // A picture and its thumbnail are one record.
  api.delete<{ Params: { name: string }; Querystring: { path?: string } }>('/cdn-images/:name', (request) => {
    staffOf(request);
    const folder = (request.query.path ?? '').replace(/\/$/, '');
    found(keepPictures(storage, tenantOf(request)).remove(idOf(folder, request.params.name)));
    return {};
  });
}

const pathOf = (tenantId: number, folder: string, file: string): string =>
  `dynamic/tid${tenantId}/images/${folder}/${file}`;

function nearestRatio(ratios: string[], ratio: number): string {
  // A folder's name is its ratio: "8T5" is 8 by 5. The logarithm makes too wide and too narrow
  // count alike. For 1200 by 900, "1T1" is about 0.29 away and "8T5" about 0.18, so "8T5" is
  // chosen.
  const distance = (folder: string) => {
    const [width = 1, height = 1] = folder.split('T').map(Number);
    return Math.abs(Math.log(width / height / ratio));
  };
  // On equal distance the ratio listed first wins, as sorting is stable. A tenant without ratios
  // gets "8T5".
  return ratios.toSorted((one, two) => distance(one) - distance(two))[0] ?? '8T5';
}

/** The pictures of a tenant. Those that its products name are drawn: they stay when the last product lets go of them. */
export function keepPictures(storage: Storage, tenantId: number) {
  const images = storage.records('images', tenantId);
  const ownFolder = tenantId === 100 ? '1T1' : '8T5';
  for (const { imageLinks = [] } of storage.records('products', tenantId).all()) {
    for (const link of imageLinks) {
      // A link may name its folder, as in "1T1/cola.jpg"; a bare "cola.jpg" belongs in the
      // tenant's own folder.
      const [folder = '', name] = link.includes('/') ? link.split('/') : [ownFolder, link];
      const id = idOf(folder, name ?? '');
      // A picture that exists is left alone, so that an upload keeps its data. The record made
      // here has no size and no data, which is why the list falls back to 0.
      if (name && !images.get(id)) images.create({ id, folder, name });
    }
  }
  return images;
}

/** Sends what was uploaded under an address such as `/images/dynamic/tid6/images/8T5/cola_thumb.jpg`. */
export function sendUpload(storage: Storage, request: FastifyRequest, reply: FastifyReply): FastifyReply | undefined {
  const [, tenantId, folder, name] = /\/dynamic\/tid(\d+)\/images\/([^/?]+)\/([^/?]+)/.exec(request.url) ?? [];
  if (!name) return undefined;
  // `idOf` takes off the thumbnail mark, so a thumbnail's address sends the full picture.
  const image = storage.records('images', Number(tenantId)).get(idOf(folder!, decodeURIComponent(name)));
  // A picture known just from a product link has no data to send; undefined leaves the answer to
  // the caller.
  if (!image?.data) return undefined;
  const headers = { 'cache-control': 'max-age=3600', 'x-content-type-options': 'nosniff' };
  return reply.headers(headers).type(contentTypes[image.type!]).send(Buffer.from(image.data, 'base64'));
}
const contentTypes = { jpg: 'image/jpeg', png: 'image/png', gif: 'image/gif', webp: 'image/webp' } as const;

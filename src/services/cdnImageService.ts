/*
 * Lists, uploads and removes pictures under `/cdn-images`, with the headers of `asAdmin` on each
 * request. Listing and upload resolve to the data itself, while removal resolves to the whole
 * response, so its callers look into `data` themselves. A listing can nest, so a reader has to
 * walk it recursively.
 */
import { isOn, type Flag } from '@/domain/values/flag';
import { fetchWithProgress } from './fetchWithProgress';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, body, path } from './request';

/** A stored picture; `FullPath` lies below the image root. */
export interface CdnImage {
  FullPath: string;
  FileName: string;
  DisplayName: string;
  AspectRatio?: string;
  ImageWidth: number;
  ImageHeight: number;
  SizeVerbose: string;
  LastModified: string;
}
export interface UploadedImage {
  fullPath: string;
  fullPathThumb: string;
  imageRatioString: string;
}
/** The server may group the pictures by folder. */
export type CdnImageListing = (CdnImage | CdnImageListing)[];

export const cdnImageService = Object.freeze({
  listImages: ({
    path: folders = '',
    thumbs = false,
  }: {
    /**
     * A list goes out as a repeated `path[]`: `['a', 'b']` becomes `path[]=a&path[]=b`.
     */
    path?: string | string[];
    thumbs?: boolean;
  } = {}): Promise<CdnImageListing> =>
    body(httpClient.get('/cdn-images', { params: { path: folders, thumbs }, headers: asAdmin() })),

  /** Sends one file, named `imageFiles`. `progress` follows it from 0 to 100. */
  uploadImages: ({
    formData,
    progress,
  }: {
    formData: FormData;
    /**
     * The caller's own object is written to while the upload runs: a share of 0.5 sets it to 50.
     * Nothing here sets it back, so a failed upload leaves the last figure standing.
     */
    progress: { progress: number };
  }): Promise<UploadedImage[]> =>
    body(
      httpClient.post('/cdn-images', formData, {
        headers: asAdmin(),
        fetch: fetchWithProgress((share) => void (progress.progress = 100 * share)),
      }),
    ),

  removeImage: (name: string, folder: string, thumbs: Flag<'thumbs'> = false): Promise<HttpResponse<unknown>> =>
    httpClient.delete(path`/cdn-images/${name}`, {
      params: { path: folder, thumbs: isOn(thumbs, 'thumbs') },
      headers: asAdmin(),
    }),
});

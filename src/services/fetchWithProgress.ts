/** Sends like fetch, and tells how much of the body has gone, from 0 to 1: for uploads. */
import type { Fetch } from './http';

export const fetchWithProgress =
  (onProgress: (share: number) => void): Fetch =>
  (url, { method = 'GET', headers, body, signal }) =>
    new Promise((resolve, reject) => {
      const request = new XMLHttpRequest();
      request.open(method, url);
      // Has to follow `open`: before it, `setRequestHeader` throws.
      new Headers(headers).forEach((value, name) => request.setRequestHeader(name, value));
      request.upload.onprogress = ({ lengthComputable, loaded, total }) => {
        // 512 of 1024 bytes gives 0.5. With an unknown total there is no share to tell.
        if (lengthComputable) onProgress(loaded / total);
      };
      // Runs for refusals such as 500 too, which resolve as they do with fetch. Empty text becomes
      // null because `Response` takes no body with a 204.
      request.onload = () => {
        const { status, statusText, responseText } = request;
        resolve(new Response(responseText || null, { status, statusText }));
      };
      request.onerror = () => reject(new TypeError('The upload failed.'));
      signal?.addEventListener('abort', () => {
        request.abort();
        // The reason is passed on so that `exchange` can tell a time-out from a lost connection.
        reject(signal.reason as Error);
      });
      request.send(body as XMLHttpRequestBodyInit);
    });

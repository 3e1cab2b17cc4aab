/** A JSON client over fetch: base address, time-out, hooks, and failures that carry the answer and the request. */
import { cleanAddress, cleanParams } from '@/domain/telemetry/cleanAddress';
import { isRecord } from '@/domain/values/tree';

export type Params = Record<string, unknown>;
export interface HttpConfig {
  method: string;
  url: string;
  headers: Record<string, string>;
  params?: Params | undefined;
  timeout: number;
  responseType?: 'json' | 'blob' | undefined;
  /** Any other shape of answer is a failure: screens would wait for it for ever, or keep it. */
  expects?: keyof typeof shapes | undefined;
  /** A GET that does something: nobody wants it done twice because an answer was lost. */
  changes?: boolean;
}
export interface HttpResponse<T> {
  status: number;
  statusText: string;
  headers: Headers;
  data: T;
}
export interface HttpOptions extends Partial<
  Pick<HttpConfig, 'params' | 'timeout' | 'responseType' | 'expects' | 'changes'>
> {
  headers?: Record<string, string | null>;
  /** Sends in place of the browser's fetch, such as `fetchWithProgress`. */
  fetch?: Fetch;
}
export type Fetch = (url: string, init: RequestInit) => Promise<Response>;

/** Goes to logs and dialogs, so it knows of the request only what is no secret. */
export class HttpError extends Error {
  override readonly name = 'HttpError';
  readonly config: HttpConfig;
  constructor(
    message: string,
    config: HttpConfig,
    readonly response?: HttpResponse<unknown>,
    options?: ErrorOptions,
  ) {
    super(message, options);
    this.config = withoutSecrets(config);
  }
}

const secretHeaders = /^(authorization2?|refundSecretCode)$/i;

const withoutSecrets = (config: HttpConfig): HttpConfig => ({
  ...config,
  url: cleanAddress(config.url),
  params: config.params && cleanParams(config.params),
  headers: Object.fromEntries(
    Object.entries(config.headers).map(([name, value]) => [name, secretHeaders.test(name) ? 'xxxx' : value]),
  ),
});

/** Null and absent values are left out, of the query as of the headers. */
const given = <T>(record: Record<string, T>): [string, NonNullable<T>][] =>
  Object.entries(record).filter((entry): entry is [string, NonNullable<T>] => entry[1] != null);

/** Lists repeat their name followed by "[]". */
export function encodeParams(params: Params = {}): string {
  const pairs = given(params).flatMap(([name, value]): [string, string][] =>
    Array.isArray(value) ? value.map((one) => [`${name}[]`, String(one)]) : [[name, String(value)]],
  );
  return new URLSearchParams(pairs).toString();
}

/** Their `url` is as the caller gave it, below the base address. */
export interface Hooks {
  /** In place of the browser's. */
  fetch?: Fetch;
  onRequest?: (config: HttpConfig) => void;
  /** May wait for the user. Gives the headers with which a refused request is sent once more, or none to let it fail. */
  onRefusal?: (
    refusal: HttpResponse<unknown>,
    config: HttpConfig,
    url: string,
  ) => Promise<Record<string, string> | undefined>;
  onFailure?: (failure: unknown, url: string) => void;
  /** Puts a question again that got no answer. */
  askAgain?: <T>(ask: () => Promise<T>, isLost: (failure: unknown) => boolean) => Promise<T>;
}

export function createHttpClient(baseURL: string, headers: Record<string, string>, timeout: number, hooks: Hooks = {}) {
  async function send<T>(
    method: string,
    url: string,
    data?: unknown,
    { fetch = hooks.fetch ?? globalThis.fetch, ...options }: HttpOptions = {},
  ): Promise<HttpResponse<T>> {
    try {
      const config: HttpConfig = {
        method,
        url: baseURL + url,
        timeout,
        ...options,
        headers: Object.fromEntries(given({ ...headers, ...options.headers })),
      };
      const isForm = data instanceof FormData;
      // The browser names a form's type itself, since it chooses the boundary of its parts.
      if (isForm) delete config.headers['Content-Type'];
      const ask = () => {
        hooks.onRequest?.(config);
        return exchange<T>(config, isForm ? data : JSON.stringify(data), fetch);
      };
      const isQuestion = method === 'GET' && !config.changes;
      const attempt = (headers: Record<string, string> = {}) => {
        Object.assign(config.headers, headers);
        return isQuestion && hooks.askAgain ? hooks.askAgain(ask, isLost) : ask();
      };
      try {
        return await attempt();
      } catch (failure) {
        const refusal = failure instanceof HttpError && failure.response;
        const headers = refusal && (await hooks.onRefusal?.(refusal, config, url));
        if (!headers) throw failure;
        return await attempt(headers);
      }
    } catch (failure) {
      hooks.onFailure?.(failure, url);
      throw failure;
    }
  }
  return {
    get: <T>(url: string, options?: HttpOptions) => send<T>('GET', url, undefined, options),
    delete: <T>(url: string, options?: HttpOptions) => send<T>('DELETE', url, undefined, options),
    post: <T>(url: string, data?: unknown, options?: HttpOptions) => send<T>('POST', url, data, options),
    put: <T>(url: string, data?: unknown, options?: HttpOptions) => send<T>('PUT', url, data, options),
    patch: <T>(url: string, data?: unknown, options?: HttpOptions) => send<T>('PATCH', url, data, options),
  };
}

const lostMessage = 'Network Error';
/** There was no answer. One that takes too long is none of these. */
const isLost = (failure: unknown): boolean => failure instanceof HttpError && failure.message === lostMessage;

async function exchange<T>(config: HttpConfig, body: RequestInit['body'], fetch: Fetch): Promise<HttpResponse<T>> {
  const query = encodeParams(config.params);
  const { method, headers, timeout } = config;
  let response: HttpResponse<unknown>;
  let ok: boolean;
  try {
    const answer = await fetch(query ? `${config.url}?${query}` : config.url, {
      method,
      headers,
      signal: AbortSignal.timeout(timeout),
      ...(body !== undefined && { body }),
    });
    const { status, statusText } = answer;
    ok = answer.ok;
    response = { status, statusText, headers: answer.headers, data: await read(answer, config) };
  } catch (cause) {
    const timedOut = (cause as Error).name === 'TimeoutError';
    throw new HttpError(timedOut ? `timeout of ${timeout}ms exceeded` : lostMessage, config, undefined, { cause });
  }
  if (!ok) throw new HttpError(`Request failed with status code ${response.status}`, config, response);
  const { expects } = config;
  if (expects && !shapes[expects](response.data)) throw new HttpError(`The answer is no ${expects}`, config);
  return response as HttpResponse<T>;
}

const shapes = {
  record: isRecord,
  list: Array.isArray,
  /** A record whose `data` is the list. */
  page: (data: unknown): boolean => isRecord(data) && 'data' in data && Array.isArray(data['data']),
};

async function read(answer: Response, config: HttpConfig): Promise<unknown> {
  if (config.responseType === 'blob' && answer.ok) return answer.blob();
  const text = await answer.text();
  if (text && (answer.headers.get('content-type')?.includes('text/html') || /^\s*</.test(text))) {
    // Where the network has its own log-in page, that comes in place of any answer, with status 200.
    if (answer.ok) throw new Error('A page came in place of data');
    return undefined;
  }
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return text;
  }
}

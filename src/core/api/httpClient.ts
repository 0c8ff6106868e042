import { compareClocks } from '@/core/dates/serviceClock';
import { isConnectionFailure } from '@/core/errors/errorMessage';
import { httpCache } from '@/platform/httpCache';
import { withinLimit } from './timeLimit';

const REQUEST_TIMEOUT_MS = 15_000;
/** For files, which may be large while the line is slow. */
export const DOWNLOAD_TIMEOUT_MS = 90_000;
/** A device that fell asleep over a request hears the answer when it wakes up. */
const TELLS_TIME_WITHIN_MS = 30_000;
/** From here on a gateway may answer for the service. */
const FIRST_FAULT = 500;

export type RequestOptions = {
  method?: string;
  json?: unknown;
  /** A body that is sent as it is, such as a form with files. */
  body?: BodyInit;
  /** Null and undefined are left out. */
  searchParams?: Record<string, string | number | boolean | null | undefined>;
  headers?: Record<string, string>;
  /** In milliseconds, until the answer is there to its end. */
  timeout?: number;
  signal?: AbortSignal;
  /** False answers a refusal as a response instead of throwing it. */
  throwHttpErrors?: boolean;
};

export type ApiResponse = {
  readonly ok: boolean;
  readonly status: number;
  readonly headers: Headers;
  /** An empty body reads as an empty text. */
  json: <T>() => Promise<T>;
  text: () => Promise<string>;
  blob: () => Promise<Blob>;
  arrayBuffer: () => Promise<ArrayBuffer>;
};

/** The response, whose body can also be asked for without waiting for it first. */
export type PendingResponse = Promise<ApiResponse> &
  Pick<ApiResponse, 'json' | 'text' | 'blob' | 'arrayBuffer'>;

type Send = (path: string, options?: RequestOptions) => PendingResponse;

type HttpClient = Send & Record<'get' | 'post' | 'put' | 'patch' | 'delete', Send>;

/** One request on its way, which may be sent again with other headers. */
export type OutgoingRequest = {
  /** Relative to the base URL, without a query. */
  readonly path: string;
  readonly url: string;
  readonly method: string;
  readonly headers: Headers;
  readonly body?: BodyInit;
  readonly credentials?: RequestCredentials;
  readonly timeout: number;
  readonly signal?: AbortSignal;
};

type HttpClientParts = {
  getBaseUrl: () => string;
  send: (request: OutgoingRequest) => Promise<ApiResponse>;
  /** What a refused request is thrown as. */
  toError: (response: ApiResponse, request: OutgoingRequest) => Promise<Error> | Error;
};

export function createHttpClient({ getBaseUrl, send, toError }: HttpClientParts): HttpClient {
  async function exchange(path: string, options: RequestOptions) {
    const request = outgoingRequest(getBaseUrl(), path, options);
    const response = await send(request);
    if (response.ok || options.throwHttpErrors === false) return response;
    throw await toError(response, request);
  }
  const client: Send = (path, options = {}) => pendingResponse(exchange(path, options));
  const withMethod =
    (method: string): Send =>
    (path, options) =>
      client(path, { ...options, method });
  return Object.assign(client, {
    get: withMethod('GET'),
    post: withMethod('POST'),
    put: withMethod('PUT'),
    patch: withMethod('PATCH'),
    delete: withMethod('DELETE'),
  });
}

export async function sendRequest(request: OutgoingRequest): Promise<ApiResponse> {
  // Left out, it would have the device keep cookies and send them along.
  const { url, method, headers, body, credentials = 'omit', timeout, signal } = request;
  const controller = new AbortController();
  const waitFor = <T>(work: Promise<T>) =>
    withinLimit(work.catch(throwInOurWords), {
      milliseconds: timeout,
      signal,
      cancel: () => controller.abort(),
    });
  const sentAt = Date.now();
  const response = await waitFor(
    fetch(url, {
      ...httpCache.bypass,
      method,
      headers,
      body,
      credentials,
      signal: controller.signal,
    }),
  );
  if (Math.abs(Date.now() - sentAt) < TELLS_TIME_WITHIN_MS) learnTimeFrom(response);
  let text: Promise<string> | undefined;
  const readText = () => {
    text ??= waitFor(response.text());
    return text;
  };
  return {
    ok: response.ok,
    status: response.status,
    headers: response.headers,
    json: async () => parseJson((await readText()) || '""'),
    text: readText,
    blob: () => waitFor(response.blob()),
    arrayBuffer: () => waitFor(response.arrayBuffer()),
  };
}

/**
 * Browsers show the date to pages of the same origin only. An answer that was kept has an old one, and the page on
 * which a network asks people to sign in has that of a router.
 */
function learnTimeFrom({ status, headers }: Response) {
  const datedAt = Date.parse(headers.get('Date') ?? '');
  const mayBeKept = headers.has('Age') || /max-age=[1-9]/.test(headers.get('Cache-Control') ?? '');
  const isOfService = status < FIRST_FAULT && /json/.test(headers.get('Content-Type') ?? '');
  if (datedAt > 0 && !mayBeKept && isOfService) compareClocks(datedAt);
}

/** Callers know a missing network by one message; each engine has its own, and some name the host. */
function throwInOurWords(error: unknown): never {
  throw isConnectionFailure(error)
    ? new TypeError('Network request failed', { cause: error })
    : error;
}

/** The engine's own message quotes the text, which may hold a token. */
export function parseJson(text: string) {
  try {
    return JSON.parse(text);
  } catch {
    throw new SyntaxError('The answer is not valid JSON');
  }
}

function outgoingRequest(
  baseUrl: string,
  path: string,
  { method = 'GET', json, body, searchParams, timeout, signal, ...options }: RequestOptions,
): OutgoingRequest {
  const relativePath = path.replace(/^\/+/, '');
  const headers = new Headers(options.headers);
  if (json !== undefined) headers.set('Content-Type', 'application/json');
  return {
    path: relativePath.replace(/\?.*$/, ''),
    url: `${baseUrl}/${relativePath}${queryOf(searchParams)}`,
    method,
    headers,
    body: json === undefined ? body : JSON.stringify(json),
    timeout: timeout ?? REQUEST_TIMEOUT_MS,
    signal,
  };
}

function queryOf(searchParams: RequestOptions['searchParams'] = {}) {
  const query = new URLSearchParams();
  for (const [name, value] of Object.entries(searchParams)) {
    if (value !== null && value !== undefined) query.append(name, String(value));
  }
  const text = query.toString();
  return text && `?${text}`;
}

const pendingResponse = (response: Promise<ApiResponse>): PendingResponse =>
  Object.assign(response, {
    json: <T>() => response.then((answer) => answer.json<T>()),
    text: () => response.then((answer) => answer.text()),
    blob: () => response.then((answer) => answer.blob()),
    arrayBuffer: () => response.then((answer) => answer.arrayBuffer()),
  });

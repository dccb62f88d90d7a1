/*
 * Turns an HTTP method and a set of options into a request, sends it and gives back either the
 * data or an error. Headers, authorization, body and address are put together first, then the
 * request hooks run; the response hooks run before the status is looked at, and a failure passes
 * through the error hooks. Hooks run in the order they were added, each getting what the one
 * before it returned. A failure comes back as a value unless the call sets `throwOnError`.
 */
import {
  ApiError,
  DEFAULT_ERROR_TYPE,
  isRawApiError,
  NetworkError,
  TimeoutError,
  UNKNOWN_ERROR_CODE,
} from "./errors";
import { type BodySerializer, serializeJson } from "./request-body";
import { buildUrl, type PathValues, type QueryValues } from "./request-url";
import { type ParseAs, readBody, readFailure } from "./response-body";
import { createFetch, isAbortError, type RequestLogger } from "./timed-fetch";

const DEFAULT_TIMEOUT_MS = 30_000;

interface SecurityScheme {
  scheme: "bearer" | "basic";
  type: "http";
}

/**
 * A function is called again for each scheme of each request, so it can answer with a renewed
 * token; a string stays the same for the life of the client.
 */
type TokenSource = string | (() => string | undefined | Promise<string | undefined>);

/** A null value removes the header. */
type HeaderValues = Record<string, unknown>;

interface ClientConfig {
  baseUrl: string;
  headers: HeaderValues;
  auth?: TokenSource;
}

export interface RequestOptions<Throw extends boolean = boolean> {
  /** Path under the base address, with `{name}` for the values of `path`. */
  url: string;
  baseUrl?: string;
  path?: PathValues;
  query?: QueryValues;
  body?: unknown;
  headers?: HeaderValues;
  security?: readonly SecurityScheme[];
  signal?: AbortSignal;
  /** Rejects on a failure; otherwise the result carries it as `error`. */
  throwOnError?: Throw;
  bodySerializer?: BodySerializer;
  parseAs?: ParseAs;
}

interface Success<Data> {
  data: Data;
  error?: undefined;
  request: Request;
  response: Response;
}

interface Failure {
  data?: undefined;
  error: unknown;
  /** Absent when the request could not be built. */
  request?: Request;
  /** Absent when no answer arrived. */
  response?: Response;
}

/**
 * The condition is applied to `true` and `false` apart, so a `Throw` that is just `boolean` gives
 * the union, and the caller has to check `error`.
 */
export type RequestResult<Data, Throw extends boolean> = Throw extends true
  ? Success<Data>
  : Success<Data> | Failure;

type Send = <Data = unknown, Throw extends boolean = false>(
  options: RequestOptions<Throw>,
) => Promise<RequestResult<Data, Throw>>;

type MaybePromise<T> = T | Promise<T>;
export type RequestHook = (request: Request, options: RequestOptions) => MaybePromise<Request>;
/**
 * Runs before the body is read, for failing statuses too. A hook that reads the body has to do so
 * on a clone, since the response it returns is read afterwards.
 */
type ResponseHook = (response: Response, request: Request, options: RequestOptions) => MaybePromise<Response>;
/**
 * What it returns replaces the error, so a hook that only watches must still return the error it
 * was given.
 */
export type ErrorHook = (
  error: unknown,
  response: Response | undefined,
  request: Request,
  options: RequestOptions,
) => unknown;

/**
 * `push` answers with the new length, so `use` returns the index of the hook: 0 for the first, 1
 * for the second.
 */
function createHookList<Hook>() {
  const hooks: Hook[] = [];
  return { hooks, use: (hook: Hook) => hooks.push(hook) - 1 };
}

export type HttpMethod = "get" | "post" | "put" | "patch" | "delete";

export interface ApiClient extends Record<HttpMethod, Send> {
  interceptors: {
    request: { use: (hook: RequestHook) => number };
    response: { use: (hook: ResponseHook) => number };
    error: { use: (hook: ErrorHook) => number };
  };
  getConfig: () => ClientConfig;
}

/**
 * Later layers win, and names are compared without regard to case: a default `Content-Type`
 * followed by `content-type: null` leaves no such header.
 */
function mergeHeaders(...layers: (HeaderValues | undefined)[]): Headers {
  const headers = new Headers();
  // A list is appended to what is there instead of replacing it: "a" in the first layer and ["b",
  // "c"] in the second give "a, b, c".
  for (const [name, value] of layers.flatMap((layer) => Object.entries(layer ?? {}))) {
    // An undefined value keeps what an earlier layer set; only null removes it.
    if (value === undefined) continue;
    if (value === null) headers.delete(name);
    else if (Array.isArray(value)) for (const element of value) headers.append(name, String(element));
    else headers.set(name, typeof value === "object" ? JSON.stringify(value) : String(value));
  }
  return headers;
}

/**
 * Has to run after the headers are merged, as it replaces an `Authorization` given there. With
 * several schemes the last one that gets a token wins. A basic token is encoded whole, so it must
 * already have the form `name:password`: "a:b" becomes "Basic YTpi".
 */
async function authorize(headers: Headers, security: readonly SecurityScheme[], auth?: TokenSource) {
  for (const { scheme } of security) {
    const token = typeof auth === "function" ? await auth() : auth;
    // Without a token the request still goes out, with whatever `Authorization` the merged headers
    // hold.
    if (!token) continue;
    headers.set("Authorization", scheme === "bearer" ? `Bearer ${token}` : `Basic ${btoa(token)}`);
  }
}

/** Turns whatever went wrong into one of the three error classes; a cancellation stays what it is. */
function baseErrorInterceptor(cause: unknown, response: Response | undefined, request: unknown): unknown {
  const method = request instanceof Request ? request.method : "GET";
  const url = request instanceof Request ? request.url : String(request);
  // Checked first, because without a response these would be wrapped in a new error below and
  // callers could no longer recognize a cancellation.
  if (cause instanceof TimeoutError || isAbortError(cause)) return cause;
  if (response) {
    // A failing answer in another format, such as a 502 with an HTML page, keeps its status and
    // gets the generic code and type.
    const { code, type, reason } = isRawApiError(cause)
      ? cause.error
      : { code: UNKNOWN_ERROR_CODE, type: DEFAULT_ERROR_TYPE, reason: undefined };
    return new ApiError(response.status, code, type, method, url, reason, { cause });
  }
  // A cause that isn't an `Error` gives an empty text, which doesn't match the pattern, and so
  // ends as a `NetworkError`.
  const message = cause instanceof Error ? cause.message : "";
  return /timed out|SocketTimeoutException/.test(message)
    ? new TimeoutError(method, url, DEFAULT_TIMEOUT_MS, { cause })
    : new NetworkError(method, url, { cause });
}

function createClient(config: ClientConfig, send: typeof fetch): ApiClient {
  const requestHooks = createHookList<RequestHook>();
  const responseHooks = createHookList<ResponseHook>();
  const errorHooks = createHookList<ErrorHook>();

  async function buildRequest(method: string, options: RequestOptions): Promise<Request> {
    const headers = mergeHeaders(config.headers, options.headers);
    await authorize(headers, options.security ?? [], config.auth);
    const body = options.body === undefined ? "" : (options.bodySerializer ?? serializeJson)(options.body);
    // The client's default headers announce JSON, which would be untrue for a request without a
    // body.
    if (body === "") headers.delete("Content-Type");
    // `||` and not `??`: an empty `baseUrl` in the options also falls back to the one of the
    // client.
    let request = new Request(buildUrl(method, { ...options, baseUrl: options.baseUrl || config.baseUrl }), {
      method,
      headers,
      body: body === "" ? undefined : body,
      redirect: "follow",
      signal: options.signal,
    });
    for (const hook of requestHooks.hooks) request = await hook(request, options);
    return request;
  }

  async function explain(
    cause: unknown,
    response: Response | undefined,
    request: Request,
    options: RequestOptions,
  ) {
    let error = cause;
    for (const hook of errorHooks.hooks) error = await hook(error, response, request, options);
    return error;
  }

  async function run(method: string, options: RequestOptions): Promise<Success<unknown> | Failure> {
    let request: Request;
    try {
      request = await buildRequest(method, options);
    } catch (error) {
      // The error hooks are skipped here, since they need a request. A serializer that throws, for
      // example, has its own error returned as it is.
      return { error };
    }
    // Declared outside the `try`, so that the `catch` can still return a response whose body
    // failed to load.
    let response: Response | undefined;
    try {
      response = await send(request);
      for (const hook of responseHooks.hooks) response = await hook(response, request, options);
      // The `await` keeps a failure while reading the body inside this `try`; without it the
      // promise itself would be returned as the data.
      if (response.ok) return { data: await readBody(response, options.parseAs), request, response };
      const cause = await readFailure(response);
      return { error: await explain(cause, response, request, options), request, response };
    } catch (cause) {
      // No answer came, or the connection was lost while its body was read, which counts as none.
      return { error: await explain(cause, undefined, request, options), request, response };
    }
  }

  const sender =
    (method: string): Send =>
    async <Data, Throw extends boolean>(options: RequestOptions<Throw>) => {
      const result = await run(method, options);
      // Tests for the key and not its value, so the call rejects even when a hook has turned the
      // error into undefined.
      if (options.throwOnError && "error" in result) throw result.error;
      return result as RequestResult<Data, Throw>;
    };

  return {
    get: sender("GET"),
    post: sender("POST"),
    put: sender("PUT"),
    patch: sender("PATCH"),
    delete: sender("DELETE"),
    interceptors: { request: requestHooks, response: responseHooks, error: errorHooks },
    getConfig: () => ({ ...config }),
  };
}

export interface MavuClientOptions {
  baseUrl: string;
  timeout?: number;
  logger?: RequestLogger;
  fetch?: typeof fetch;
  auth?: TokenSource;
  onRequest?: RequestHook | RequestHook[];
  /** Sees each failure after it has become one of the error classes, and answers with the error to pass on. */
  onError?: ErrorHook | ErrorHook[];
}

const listOf = <T>(value: T | T[] | undefined): T[] =>
  value === undefined ? [] : Array.isArray(value) ? value : [value];

export function createMavuClient({
  baseUrl,
  timeout = DEFAULT_TIMEOUT_MS,
  logger = console,
  fetch: underlying,
  auth,
  onRequest,
  onError,
}: MavuClientOptions): ApiClient {
  // Takes off one slash at the end: "/v1/" becomes "/v1".
  const config = {
    baseUrl: baseUrl.replace(/\/$/, ""),
    headers: { "Content-Type": "application/json" },
    auth,
  };
  const client = createClient(config, createFetch({ timeout, logger, fetch: underlying }));
  for (const hook of listOf(onRequest)) client.interceptors.request.use(hook);
  // Added before the client is handed out, so it has index 0, and hooks added later through
  // `interceptors` get errors that are already classified.
  client.interceptors.error.use(async (cause, response, request, options) => {
    let error = baseErrorInterceptor(cause, response, request);
    for (const hook of listOf(onError)) error = await hook(error, response, request, options);
    return error;
  });
  return client;
}

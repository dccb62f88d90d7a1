import {
  type ApiClient,
  createMavuClient,
  type HttpMethod,
  type RequestOptions,
  type RequestResult,
} from "./client";

export type CallOptions<Throw extends boolean = boolean> = Partial<RequestOptions<Throw>> & {
  client?: ApiClient;
};

export type NoInput = Record<never, never>;

/** The argument may be left out where nothing in the input is required. */
type Arguments<Input, Throw extends boolean> = NoInput extends Input
  ? [options?: CallOptions<Throw> & Input]
  : [options: CallOptions<Throw> & Input];

export type Operation<Data, Input = NoInput> = <Throw extends boolean = false>(
  ...args: Arguments<Input, Throw>
) => Promise<RequestResult<Data, Throw>>;

let localClient: ApiClient | undefined;

/** For calls without a `client`. The app always passes its own. */
export function getDefaultClient(): ApiClient {
  localClient ??= createMavuClient({ baseUrl: "http://localhost:8787/api/v1" });
  return localClient;
}

/** One endpoint of the backend as a function; what the caller passes wins over `fixed`. */
export function operation<Data = unknown, Input = NoInput>(
  method: HttpMethod,
  url: string,
  fixed: Partial<RequestOptions> = {},
): Operation<Data, Input> {
  return <Throw extends boolean>(...[options]: Arguments<Input, Throw>) => {
    const { client = getDefaultClient(), ...call } = (options ?? {}) as CallOptions<Throw>;
    return client[method]<Data, Throw>({
      url,
      security: [{ scheme: "bearer", type: "http" }],
      // Always read as JSON, so that a hotspot's login page is an error and not the answer.
      parseAs: "json",
      ...fixed,
      ...call,
      headers: { ...fixed.headers, ...call.headers },
    } as RequestOptions<Throw>);
  };
}

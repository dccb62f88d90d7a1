import type { CallOptions } from "./operation";
import { getDefaultClient } from "./operation";

const PARTS = ["body", "headers", "path", "query"] as const;
type Part = (typeof PARTS)[number];

export type KeyRecord = { _id: string; baseUrl: string; _infinite?: true } & { [Name in Part]?: unknown };
export type OperationKey = readonly [KeyRecord];

/** Names a cached answer by its operation, the API's address and the parameters. */
export function createQueryKey(id: string, options: CallOptions = {}, infinite = false): OperationKey {
  const key: KeyRecord = {
    _id: id,
    baseUrl: options.baseUrl || (options.client ?? getDefaultClient()).getConfig().baseUrl,
    ...(infinite && { _infinite: true as const }),
  };
  for (const part of PARTS) if (options[part]) key[part] = options[part];
  return [key];
}

/** The key's parameters with those of one page laid over them. */
export function createInfiniteParams([key]: OperationKey, page: { [Name in Part]?: object }): KeyRecord {
  const params = { ...key };
  for (const part of PARTS) if (page[part]) params[part] = { ...(params[part] as object), ...page[part] };
  return params;
}

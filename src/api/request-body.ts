export type BodySerializer = (body: unknown) => BodyInit;

const toJson = (body: unknown): string =>
  JSON.stringify(body, (_key, value) => (typeof value === "bigint" ? value.toString() : value)) ?? "";

export const serializeJson: BodySerializer = toJson;

export const serializeForm: BodySerializer = (body) => {
  const form = new FormData();
  const append = (name: string, value: unknown) => {
    if (value instanceof Blob) form.append(name, value);
    else if (typeof value === "string") form.append(name, value);
    else form.append(name, value instanceof Date ? value.toISOString() : toJson(value));
  };
  for (const [name, value] of Object.entries(body ?? {})) {
    if (value === null || value === undefined) continue;
    for (const element of Array.isArray(value) ? value : [value]) append(name, element);
  }
  return form;
};

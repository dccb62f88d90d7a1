export type ParseAs = "json" | "text" | "blob" | "formData" | "stream";

function parseAsOf(contentType: string | null): ParseAs {
  if (!contentType) return "stream";
  const type = contentType.split(";")[0]?.trim() ?? "";
  if (type.startsWith("application/json") || type.endsWith("+json")) return "json";
  if (type === "multipart/form-data") return "formData";
  if (/^(application|audio|image|video)\//.test(type)) return "blob";
  return type.startsWith("text/") ? "text" : "json";
}

/** Reads a successful response; by its content type unless the caller knows better. */
export async function readBody(response: Response, parseAs?: ParseAs): Promise<unknown> {
  const as = parseAs ?? parseAsOf(response.headers.get("Content-Type"));
  if (response.status === 204 || response.headers.get("Content-Length") === "0")
    return as === "text" ? "" : {};
  switch (as) {
    case "stream":
      return response.body;
    case "json": {
      const text = await response.text();
      return text ? JSON.parse(text) : {};
    }
    default:
      return response[as]();
  }
}

/** Reads a failed response: its JSON where there is any, else its text. */
export async function readFailure(response: Response): Promise<unknown> {
  const text = await response.text().catch(() => "");
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

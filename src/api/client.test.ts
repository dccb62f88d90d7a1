import { afterEach, describe, expect, it, vi } from "vitest";
import { createMavuClient, type MavuClientOptions } from "./client";
import { ApiError, NetworkError, TimeoutError } from "./errors";
import {
  deleteVoicemails,
  devicesIsBlocked,
  getVoicemail,
  patchVoicemail,
  softDeleteUserCalls,
  uploadVoicemailGreeting,
  voicemailsDetailDelete,
  voicemailsList,
} from "./operations";

const json = (body: unknown, status = 200) => Response.json(body, { status });

/** A client whose backend answers with `respond`; keeps what was sent. */
function setUp(
  respond: (request: Request) => Response | Promise<Response>,
  options?: Partial<MavuClientOptions>,
) {
  const sent: Request[] = [];
  const logger = { debug: vi.fn(), warn: vi.fn() };
  const client = createMavuClient({
    baseUrl: "https://api.test/api/v1/",
    auth: () => "token",
    logger,
    fetch: async (input, init) => {
      const request = new Request(input, init);
      sent.push(request);
      return respond(request);
    },
    ...options,
  });
  return { client, sent, logger };
}

const failureOf = async (promise: Promise<unknown>) =>
  promise.then(
    () => expect.unreachable("should have failed"),
    (error) => error,
  );

afterEach(() => vi.useRealTimers());

describe("requests", () => {
  it("sends path, query, token and body as the operation tells", async () => {
    const { client, sent } = setUp(() => json({}));
    await getVoicemail({ client, path: { id: "a b" } });
    await voicemailsList({ client, query: { next_page_token: "t&1" } });
    await patchVoicemail({ client, body: { id: "x", read: true } });
    await softDeleteUserCalls({ client });
    await devicesIsBlocked({ client, path: { id: "d" }, query: { build_number: 7, build_version: "1.0" } });

    const seen = sent.map((request) => [
      `${request.method} ${request.url.replace("https://api.test/api/v1", "")}`,
      request.headers.get("Authorization"),
      request.headers.get("Content-Type"),
    ]);
    expect(seen).toEqual([
      ["GET /voicemails/a%20b", "Bearer token", null],
      ["GET /voicemails?next_page_token=t%261", "Bearer token", null],
      ["PATCH /voicemails", "Bearer token", "application/json"],
      ["DELETE /calls/bulk", "Bearer token", null],
      ["GET /devices/d/blocked?build_number=7&build_version=1.0", null, null],
    ]);
    expect(await sent[2]?.json()).toEqual({ id: "x", read: true });
  });

  it("leaves the header out when there is no token", async () => {
    const { client, sent } = setUp(() => json({}), { auth: async () => undefined });
    await deleteVoicemails({ client });
    expect(sent[0]?.headers.has("Authorization")).toBe(false);
  });

  it("keeps an id from reaching another path", async () => {
    const { client, sent } = setUp(() => json({}));
    await voicemailsDetailDelete({ client, path: { id: "../users/account" } });
    expect(sent[0]?.url).toBe("https://api.test/api/v1/voicemails/..%2Fusers%2Faccount");

    for (const id of ["", ".", ".."]) {
      const error = await failureOf(voicemailsDetailDelete({ client, path: { id }, throwOnError: true }));
      expect(error).toMatchObject({ name: "ApiError", status: 400 });
    }
    expect(sent).toHaveLength(1);
  });

  it("serialises lists, nested values and forms", async () => {
    const { client, sent } = setUp(() => json({}));
    await client.get({
      url: "/search",
      query: { tag: ["a", "b"], page: { size: 5, after: null }, none: undefined },
    });
    expect(sent[0]?.url).toBe("https://api.test/api/v1/search?tag=a&tag=b&page[size]=5");

    const recording = new Blob(["sound"], { type: "audio/mp4" });
    await uploadVoicemailGreeting({
      client,
      body: { recording, tags: ["a", 1], at: new Date(0), none: null },
    });
    expect(sent[1]?.headers.get("Content-Type")).toMatch(/^multipart\/form-data; boundary=/);
    const form = await sent[1]?.formData();
    expect(form?.getAll("recording")).toHaveLength(1);
    expect(form?.getAll("tags")).toEqual(["a", "1"]);
    expect(form?.getAll("at")).toEqual(["1970-01-01T00:00:00.000Z"]);
    expect(form?.getAll("none")).toEqual([]);
  });
});

describe("answers", () => {
  it.each([
    ["nothing", new Response(null, { status: 204 }), {}],
    ["an empty JSON text", new Response("", { headers: { "Content-Type": "application/json" } }), {}],
    ["a text", new Response("<p>", { headers: { "Content-Type": "text/html; charset=utf-8" } }), "<p>"],
    [
      "a JSON dialect",
      new Response('{"a":1}', { headers: { "Content-Type": "application/x+json" } }),
      { a: 1 },
    ],
  ])("reads %s", async (_what, response, data) => {
    const { client } = setUp(() => response);
    expect((await client.get({ url: "/", throwOnError: true })).data).toEqual(data);
  });

  it("reads text on request, whatever the type says", async () => {
    const { client } = setUp(() => json({ a: 1 }));
    expect((await client.get({ url: "/", parseAs: "text" })).data).toBe('{"a":1}');
  });
});

describe("failures", () => {
  it.each([
    [
      json({ error: { code: "x", type: "y", reason: "z" } }, 404),
      { status: 404, code: "x", type: "y", reason: "z" },
    ],
    [json({ error: { code: "x" } }, 400), { status: 400, code: "generic_error", type: "error" }],
    [new Response("<h1>Bad gateway</h1>", { status: 502 }), { status: 502, cause: "<h1>Bad gateway</h1>" }],
    [new Response("", { status: 500 }), { status: 500, code: "generic_error", cause: "" }],
  ])("tells a refusal (%#)", async (response, expected) => {
    const { client } = setUp(() => response);
    const error = await failureOf(client.get({ url: "/thing", throwOnError: true }));
    expect(error).toBeInstanceOf(ApiError);
    expect(error).toMatchObject({ ...expected, method: "GET", url: "https://api.test/api/v1/thing" });
    expect(error.message).toBe(`GET https://api.test/api/v1/thing -> ${error.status} ${error.code}`);
  });

  it("resolves with the error unless asked to throw", async () => {
    const { client } = setUp(() => json({}, 500));
    const { data, error, response } = await client.get({ url: "/" });
    expect([data, error, response?.status]).toEqual([undefined, expect.any(ApiError), 500]);
  });

  it.each([
    ["a dead network", new TypeError("Failed to fetch"), NetworkError],
    ["the system's own timeout", new Error("java.net.SocketTimeoutException: read"), TimeoutError],
  ])("tells %s", async (_what, cause, expected) => {
    const { client, logger } = setUp(() => Promise.reject(cause));
    const error = await failureOf(client.get({ url: "/", throwOnError: true }));
    expect(error).toBeInstanceOf(expected);
    expect(error.cause).toBe(cause);
    expect(logger.warn).toHaveBeenCalledOnce();
  });

  it("counts an answer that breaks off midway as no answer", async () => {
    const body = new ReadableStream({ start: (stream) => stream.error(new TypeError("terminated")) });
    const { client } = setUp(() => new Response(body, { headers: { "Content-Type": "application/json" } }));
    expect(await failureOf(client.get({ url: "/", throwOnError: true }))).toBeInstanceOf(NetworkError);
  });

  /** Never answers; rejects once the request is aborted. */
  const silence = (request: Request) =>
    new Promise<Response>((_resolve, reject) => {
      request.signal.addEventListener("abort", () => reject(new DOMException("aborted", "AbortError")));
    });

  it("gives up after the timeout", async () => {
    vi.useFakeTimers();
    const { client, logger } = setUp(silence);
    const failure = failureOf(client.get({ url: "/", throwOnError: true }));
    await vi.advanceTimersByTimeAsync(30_000);
    expect(await failure).toMatchObject({ name: "TimeoutError", timeoutMs: 30_000 });
    expect(logger.warn).toHaveBeenCalledWith("GET https://api.test/api/v1/ timed out after 30000ms");
  });

  it.each([true, false])("leaves a cancellation as it is (native combinator: %s)", async (native) => {
    const any = AbortSignal.any;
    if (!native) Object.assign(AbortSignal, { any: undefined });
    try {
      const { client, logger } = setUp(silence);
      const controller = new AbortController();
      const failure = failureOf(client.get({ url: "/", signal: controller.signal, throwOnError: true }));
      await vi.waitFor(() => expect(logger.debug).toHaveBeenCalled());
      controller.abort();
      expect(await failure).toMatchObject({ name: "AbortError" });
      expect(logger.warn).not.toHaveBeenCalled();
    } finally {
      Object.assign(AbortSignal, { any });
    }
  });
});

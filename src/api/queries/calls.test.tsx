// @vitest-environment jsdom
import { act, renderHook, waitFor } from "@testing-library/react";
import { expect, it } from "vitest";
import { createTestBackend, refusal } from "../testing";
import {
  ensureRecentCalls,
  patchCallDurationInCache,
  refetchRecentCalls,
  usePatchCall,
  useRecentCalls,
  useSoftDeleteUserCalls,
} from "./calls";

it.each([
  ["an unanswered call", { accepted_duration: 0 }, 42, { duration: 42, accepted_duration: 42 }],
  ["one without an answer time", { accepted_duration: null }, 42, { duration: 42, accepted_duration: 42 }],
  ["an answered call", { accepted_duration: 30 }, 42, { duration: 42, accepted_duration: 30 }],
  ["no length", { accepted_duration: 0 }, 0, { duration: 0, accepted_duration: 0 }],
  ["a record without the field", {}, 42, { duration: 42 }],
])("writes a measured length: %s", async (_what, fields, duration, expected) => {
  const call = { call_sid: "x", duration: 1, ...fields };
  createTestBackend({ "GET /calls/recent": [{ calls: [{ call_sid: "w" }, call] }, { calls: [call] }] });
  patchCallDurationInCache("x", duration);
  await ensureRecentCalls();
  patchCallDurationInCache("nobody's", 7);
  patchCallDurationInCache("x", duration);
  expect(await ensureRecentCalls()).toEqual([
    { calls: [{ call_sid: "w" }, { call_sid: "x", ...expected }] },
    { calls: [call] },
  ]);
});

it("reads the history again after a deletion, and tells when it can't", async () => {
  const answers: Record<string, unknown> = { "GET /calls/recent": [], "DELETE /calls/bulk": {} };
  const { wrapper, sent, lines } = createTestBackend(answers);
  const { result } = renderHook(() => ({ recents: useRecentCalls(), remove: useSoftDeleteUserCalls() }), {
    wrapper,
  });
  await waitFor(() => expect(result.current.recents.data).toEqual([]));
  await act(() => result.current.remove.mutateAsync({ body: { call_sids: ["x"] } }));
  await act(() => result.current.remove.mutateAsync({ body: { call_sids: ["x"] }, isAll: true }));
  expect(sent.filter(({ line }) => line.startsWith("DELETE")).map(({ body }) => body)).toEqual([
    { call_sids: ["x"] },
    undefined,
  ]);
  await waitFor(() => expect(lines().filter((line) => line.startsWith("GET"))).toHaveLength(3));

  answers["GET /calls/recent"] = () => refusal(400);
  await expect(refetchRecentCalls()).rejects.toMatchObject({ status: 400 });
});

it("tries feedback six times", async () => {
  const { wrapper, lines } = createTestBackend({ "PATCH /calls/x": () => refusal(400) });
  const { result } = renderHook(usePatchCall, { wrapper });
  await act(() => result.current.mutateAsync({ path: { id: "x" }, body: { vote: 5 } }).catch(() => {}));
  expect(lines()).toHaveLength(6);
});

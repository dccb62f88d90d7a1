// @vitest-environment jsdom
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import type { ReactNode } from "react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createTestBackend, refusal, type TestAnswers } from "#/src/api/testing";
import { DatabaseProvider, useDbRepos } from "#/src/db/provider";
import { toast } from "#/src/design-system/toast";
import { openNodeDatabase } from "#/src/platform/sqlite/node";
import { useVoicemailController } from "./list/use-voicemail-controller";
import { useVoicemailTranscriptionWithCache } from "./transcription/use-voicemail-transcription-with-cache";

vi.mock("#/src/platform/sqlite", () => ({
  openDatabase: () => openNodeDatabase(":memory:"),
  defaultDatabaseDirectory: "/app/files/SQLite/",
}));
const navigate = vi.hoisted(() => vi.fn());
vi.mock("expo-router", () => ({ useRouter: () => ({ navigate }) }));

beforeEach(() => {
  toast.dismiss();
  for (const level of ["info", "warn", "error"] as const)
    vi.spyOn(console, level).mockImplementation(() => {});
});
afterEach(cleanup);

const voicemail = (id: string, read = true) => ({
  id,
  from: "+12125550142",
  created_at: "2026-01-05T12:00:00Z",
  duration: 8,
  read,
});
const finished = (transcription_text: string) => ({ transcription_status: "completed", transcription_text });

const ANSWERS: TestAnswers = {
  "GET /users/me": { id: "casey" },
  "GET /voicemails": { data: [voicemail("a", false), voicemail("b")], next_page_token: "2" },
  "GET /voicemails?next_page_token=2": { data: [voicemail("c")], next_page_token: "" },
  "GET /voicemails/transcription/a": finished("Hi from A"),
  "GET /voicemails/transcription/b": finished("Hi from B"),
  "GET /voicemails/transcription/c": finished(""),
};

function setUp(answers: TestAnswers = {}) {
  const backend = createTestBackend({ ...ANSWERS, ...answers });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <backend.wrapper>
      <DatabaseProvider>{children}</DatabaseProvider>
    </backend.wrapper>
  );
  const { result, rerender } = renderHook(
    ({ id }) => ({
      list: useVoicemailController(),
      transcription: useVoicemailTranscriptionWithCache(id),
      repo: useDbRepos().voicemailRepo,
    }),
    { wrapper, initialProps: { id: "" } },
  );
  const read = async (id: string) => {
    rerender({ id });
    await waitFor(() => expect(result.current.transcription.status).not.toBe("loading"));
    const { status, transcriptionText } = result.current.transcription;
    return [status, transcriptionText];
  };
  return { ...backend, result, read };
}

const asked = (lines: string[], id: string) =>
  lines.filter((line) => line === `GET /voicemails/transcription/${id}`).length;

it("asks the service for a text once, and shows it in the list only when the message was read", async () => {
  const { result, read, lines } = setUp();
  await waitFor(() => expect(result.current.list.rows.map(({ id }) => id)).toEqual(["a", "b", "c"]));
  expect(await read("a")).toEqual(["success", "Hi from A"]);
  expect(await read("c")).toEqual(["success", ""]);
  expect(await read("b")).toEqual(["success", "Hi from B"]);
  expect(await read("a")).toEqual(["success", "Hi from A"]);
  expect(["a", "b", "c"].map((id) => asked(lines(), id))).toEqual([1, 1, 1]);
  await waitFor(() =>
    expect(result.current.list.rows).toMatchObject([
      { transcriptionText: undefined, transcriptionCompleted: false },
      { transcriptionText: "Hi from B", transcriptionCompleted: true },
      { transcriptionText: undefined, transcriptionCompleted: true },
    ]),
  );
});

it("keeps showing the known texts while it looks up that of a message just read", async () => {
  const { result, read } = setUp({ "PATCH /voicemails": () => new Promise(() => {}) });
  await read("b");
  await waitFor(() => expect(result.current.list.rows[1]?.transcriptionText).toBe("Hi from B"));
  vi.spyOn(result.current.repo, "getMany").mockReturnValue(new Promise(() => {}));
  act(() => result.current.list.setReadStatusByIds(["a"], true));
  await waitFor(() => expect(result.current.list.rows[0]?.isRead).toBe(true));
  expect(result.current.list.rows[1]?.transcriptionText).toBe("Hi from B");
});

it("offers another try where the service could make no text, and doesn't call that silence", async () => {
  const answer = vi.fn((): unknown => ({ transcription_status: "failed", transcription_text: "" }));
  const { result, read } = setUp({ "GET /voicemails/transcription/b": answer });
  expect(await read("b")).toEqual(["failed", null]);
  await waitFor(() => expect(result.current.list.rows[1]?.transcriptionCompleted).toBe(true));
  answer.mockImplementation(() => finished("At last"));
  act(() => result.current.transcription.refetch());
  await waitFor(() => expect(result.current.transcription.transcriptionText).toBe("At last"));
});

it("deletes all messages with one request, and shows none that is only loaded meanwhile", async () => {
  const last = "GET /voicemails?next_page_token=2";
  let confirm = () => {};
  const { result, lines } = setUp({
    [last]: () => (lines().includes("DELETE /voicemails") ? ANSWERS[last] : new Promise(() => {})),
    "DELETE /voicemails": () =>
      new Promise((resolve) => {
        confirm = () => resolve({});
      }),
  });
  await waitFor(() => expect(lines()).toContain(last));
  act(() => result.current.list.clearAll());
  await waitFor(() => expect(result.current.list.rows).toEqual([]));
  await waitFor(() => expect(lines().filter((line) => line === last)).toHaveLength(2));
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(result.current.list.rows).toEqual([]);
  confirm();
  expect(lines().filter((line) => line.startsWith("DELETE"))).toEqual(["DELETE /voicemails"]);
});

it("deletes the chosen messages, also one that another phone has deleted meanwhile", async () => {
  const { result, lines } = setUp({ "DELETE /voicemails/a": refusal(404), "DELETE /voicemails/b": {} });
  await waitFor(() => expect(result.current.list.rows).toHaveLength(3));
  act(() => result.current.list.deleteByIds(["a", "b"]));
  await waitFor(() => expect(lines()).toContain("DELETE /voicemails/b"));
  expect(toast.getToasts()).toEqual([]);
});

it("tells a lost connection from a refusal, and starts over on request", async () => {
  const answer = vi.fn((): unknown => refusal(403));
  const { result, read } = setUp({ "GET /voicemails/transcription/b": answer });
  expect(await read("b")).toEqual(["error", null]);
  answer.mockImplementation(() => Promise.reject(new TypeError("Failed to fetch")));
  act(() => result.current.transcription.refetch());
  await waitFor(() => expect(result.current.transcription.status).toBe("network_error"), {
    timeout: 5000,
  });
  answer.mockImplementation(() => finished("At last"));
  act(() => result.current.transcription.refetch());
  await waitFor(() => expect(result.current.transcription.transcriptionText).toBe("At last"));
});

it("forgets the texts of deleted messages, and brings back only what couldn't be deleted", async () => {
  let refuse = () => {};
  const left = [voicemail("c"), voicemail("b")];
  const { result, read } = setUp({
    "GET /voicemails": () => ({ data: left, next_page_token: "" }),
    "DELETE /voicemails/c": () =>
      new Promise((resolve) => {
        refuse = () => resolve(refusal(400));
      }),
    "DELETE /voicemails/b": () => void left.pop(),
  });
  const kept = async (id: string) => Boolean(await result.current.repo.get("casey", id));
  await waitFor(() => expect(result.current.list.rows).toHaveLength(2));
  for (const id of ["b", "c"]) {
    await read(id);
    await waitFor(async () => expect(await kept(id)).toBe(true));
  }

  act(() => result.current.list.toggleEditing());
  act(() => result.current.list.setSelectedIds(["c", "b"]));
  act(() => result.current.list.deleteByIds(["c", "b"]));
  expect(result.current.list).toMatchObject({ isEditing: true, selectedIds: [] });
  await waitFor(async () => expect([await kept("b"), await kept("c")]).toEqual([false, false]));
  refuse();
  await waitFor(() => expect(toast.getToasts()).toMatchObject([{ type: "error" }]));
  await waitFor(async () => expect([await kept("b"), await kept("c")]).toEqual([false, true]));
  expect(result.current.list.rows.map(({ id }) => id)).toEqual(["c"]);
});

it("opens a message with its caller, but not while the list is edited", async () => {
  const { result } = setUp();
  await waitFor(() => expect(result.current.list.rows).toHaveLength(3));
  act(() => result.current.list.handleRowPress({ id: "a", contactId: "", contactDisplayName: "Maya" }));
  const params = { id: "a", contactDisplayName: "Maya" };
  expect(navigate).toHaveBeenLastCalledWith({ pathname: "/(app)/(tabs)/voicemail/[id]", params });
  act(() => result.current.list.toggleEditing());
  act(() => result.current.list.handleRowPress("b"));
  expect(navigate).toHaveBeenCalledOnce();
});

it("doesn't take a list that never came for an empty one", async () => {
  const answer = vi.fn((): unknown => refusal(403));
  const { result } = setUp({ "GET /voicemails": answer });
  await waitFor(() => expect(result.current.list.screenState).toBe("unavailable"));
  answer.mockImplementation(() => ({ data: [] }));
  act(() => result.current.list.retry());
  await waitFor(() => expect(result.current.list.screenState).toBe("empty"));
});

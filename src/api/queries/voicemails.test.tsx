// @vitest-environment jsdom
import { act, renderHook, waitFor } from "@testing-library/react";
import { expect, it, vi } from "vitest";
import { createTestBackend, refusal } from "../testing";
import {
  refetchVoicemailsList,
  useDeleteSingleVoicemail,
  useSetVoicemailReadStatus,
  useVoicemail,
  useVoicemailsList,
  useVoicemailTranscription,
  useVoicemailUnreadCount,
} from "./voicemails";

const ids = (data: ReturnType<typeof useVoicemailsList>["data"]) =>
  data?.pages.map((page) => page.data.map(({ id }) => id).join(""));

function setUp(answers = {}) {
  const backend = createTestBackend({
    "GET /voicemails": { data: [{ id: "a", read: false }, { id: "b" }], next_page_token: "2" },
    "GET /voicemails?next_page_token=2": { data: [{ id: "c", read: true }], next_page_token: "" },
    ...answers,
  });
  const { result } = renderHook(
    () => ({
      list: useVoicemailsList(),
      unread: useVoicemailUnreadCount(),
      setRead: useSetVoicemailReadStatus(),
      remove: useDeleteSingleVoicemail(),
    }),
    { wrapper: backend.wrapper },
  );
  return { ...backend, result };
}

async function loadAll({ result }: ReturnType<typeof setUp>) {
  await waitFor(() => expect(result.current.list.hasNextPage).toBe(true));
  await act(() => result.current.list.fetchNextPage());
  await waitFor(() => expect(ids(result.current.list.data)).toEqual(["ab", "c"]));
}

it("pages through the list, counts the unread and opens one without asking again", async () => {
  const backend = setUp({ "GET /voicemails/z": refusal(404) });
  const { result, wrapper, lines } = backend;
  expect(result.current.unread).toBe(0);
  await loadAll(backend);
  expect(result.current.list.hasNextPage).toBe(false);
  expect(result.current.unread).toBe(2);

  const known = renderHook(() => useVoicemail("c"), { wrapper });
  expect(known.result.current.data?.id).toBe("c");
  renderHook(() => useVoicemail(""), { wrapper });
  renderHook(() => useVoicemail("z"), { wrapper });
  await waitFor(() => expect(lines()).toContain("GET /voicemails/z"));
  expect(lines().filter((line) => /voicemails\/./.test(line))).toHaveLength(1);

  await act(refetchVoicemailsList);
  expect(ids(result.current.list.data)).toEqual(["ab", "c"]);
});

/** An answer that is held back until the test calls `refuse`. */
function refusedOnRequest(status: number) {
  let refuse = () => {};
  const refused = new Promise<Response>((resolve) => {
    refuse = () => resolve(refusal(status));
  });
  return { refused, refuse: () => act(async () => refuse()) };
}

it("brings back exactly the voicemails whose deletion failed", async () => {
  const { refused, refuse } = refusedOnRequest(409);
  const backend = setUp({
    "DELETE /voicemails/a": () => refused,
    "DELETE /voicemails/b": () => new Promise(() => {}),
  });
  const { result } = backend;
  await loadAll(backend);
  await act(async () => result.current.remove.mutate({ path: { id: "a" } }));
  await act(async () => result.current.remove.mutate({ path: { id: "b" } }));
  await waitFor(() => expect(ids(result.current.list.data)).toEqual(["", "c"]));
  await refuse();
  await waitFor(() => expect(ids(result.current.list.data)).toEqual(["a", "c"]));
});

it.each([
  ["in-progress answers", { transcription_status: "in-progress" }],
  ["refusals that tell the same", refusal(404, "voicemail_transcription_in_progress_error")],
])("waits for a transcription through %s", async (_what, pending) => {
  const answer = vi.fn(() => (pending instanceof Response ? pending.clone() : pending));
  const done = { transcription_status: "completed", transcription_text: "Hi" };
  const { wrapper } = createTestBackend({
    "GET /voicemails/transcription/a": () => (answer.mock.calls.length < 3 ? answer() : done),
  });
  const { result } = renderHook(() => useVoicemailTranscription("a", { enabled: true, retryDelay: 0 }), {
    wrapper,
  });
  await waitFor(() => expect(result.current.data).toEqual(done));
  expect(answer).toHaveBeenCalledTimes(3);
});

it("gives up on a transcription that fails, or stays pending", async () => {
  const { wrapper, lines } = createTestBackend({
    "GET /voicemails/transcription/a": { transcription_status: "in-progress" },
    "GET /voicemails/transcription/b": refusal(404),
  });
  const read = (id: string) =>
    renderHook(() => useVoicemailTranscription(id, { enabled: true, retryDelay: 0 }), { wrapper }).result;
  const [pending, missing] = [read("a"), read("b")];
  await waitFor(() => expect(pending.current.error?.name).toBe("TranscriptionPendingError"));
  await waitFor(() => expect(missing.current.error?.name).toBe("ApiError"));
  const count = (id: string) => lines().filter((line) => line.endsWith(id)).length;
  expect([count("a"), count("b")]).toEqual([9, 1]);
});

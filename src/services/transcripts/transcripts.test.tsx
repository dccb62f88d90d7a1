// @vitest-environment jsdom
import { act, renderHook, waitFor } from "@testing-library/react";
import { expect, it, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { createCallsRepo } from "#/src/db/repos/calls";
import { createMessagesRepo } from "#/src/db/repos/messages";
import { callTranscriptsCountQueryKey } from "#/src/db/repos/transcript-query-utils";
import { createTestDatabases } from "#/src/db/test-databases";
import {
  useCallTranscriptDetail,
  useCallTranscriptsCount,
  useCallTranscriptsList,
  useDeleteAllCallTranscriptRows,
  useDeleteCallTranscriptRows,
} from "./call-transcripts";

const START = 1_700_000_000;

async function setUp(callCount: number) {
  const { data, initialize } = createTestDatabases();
  await initialize();
  const callsRepo = createCallsRepo(data);
  const messagesRepo = createMessagesRepo(data);
  for (let index = 0; index < callCount; index++) {
    // Several began in the same second.
    const startTime = START + Math.floor(index / 3);
    await callsRepo.save({ uid: `call-${index}`, userUid: "ann", startTime, transcriptsAvailable: 1 });
  }
  const { wrapper, queryClient } = createTestBackend({});
  const calls = { enabled: true, repo: callsRepo, userId: "ann" };
  const { result } = renderHook(
    () => ({
      list: useCallTranscriptsList(calls),
      count: useCallTranscriptsCount(calls),
      deleteRows: useDeleteCallTranscriptRows(),
      deleteAll: useDeleteAllCallTranscriptRows(calls),
    }),
    { wrapper },
  );
  await waitFor(() => expect(result.current.count.data).toBe(callCount));
  await waitFor(() => expect(result.current.list.data).toBeDefined());
  const pages = () => result.current.list.data?.pages.map(({ rows }) => rows.map(({ uid }) => uid)) ?? [];
  return { callsRepo, messagesRepo, queryClient, wrapper, result, pages };
}

it("reads a long list page by page, each call once", async () => {
  const { result, pages } = await setUp(120);
  while (result.current.list.hasNextPage) await act(() => result.current.list.fetchNextPage());
  expect(pages().map(({ length }) => length)).toEqual([50, 50, 20]);
  expect(new Set(pages().flat()).size).toBe(120);
});

it("takes chosen calls away at once, and brings them back when they could not be deleted", async () => {
  const { callsRepo, result, pages } = await setUp(60);
  const uids = [pages()[0]?.[0] ?? "", "call-0"];
  const deletion = vi.spyOn(callsRepo, "deleteBatch").mockRejectedValue(new Error("disk"));
  const run = () =>
    act(() => result.current.deleteRows.mutateAsync({ repo: callsRepo, userId: "ann", uids }));
  await expect(run()).rejects.toThrow("disk");
  await waitFor(() => expect(pages()[0]).toHaveLength(50));
  expect(result.current.count.data).toBe(60);

  deletion.mockRestore();
  await run();
  await waitFor(() => expect(pages()[0]).toHaveLength(49));
  expect(result.current.count.data).toBe(58);
  expect(await callsRepo.countByUser("ann")).toBe(58);
});

it("deletes all but the spared calls, loaded or not", async () => {
  const { callsRepo, queryClient, result, pages } = await setUp(60);
  const spared = pages()[0]?.slice(0, 2) ?? [];
  await act(() => result.current.deleteAll.mutateAsync({ excludedUids: spared }));
  await waitFor(() => expect(pages()).toEqual([spared]));
  expect(queryClient.getQueryData(callTranscriptsCountQueryKey("ann"))).toBe(2);
  expect(await callsRepo.countByUser("ann")).toBe(2);
});

it("shows nobody another user's call", async () => {
  const { callsRepo, messagesRepo, wrapper } = await setUp(1);
  const read = async (userId: string) => {
    const source = { enabled: true, id: "call-0", userId, callsRepo, messagesRepo };
    const { result } = renderHook(() => useCallTranscriptDetail(source), { wrapper });
    await waitFor(() => expect(result.current.data).toBeDefined());
    return result.current.data?.row?.uid;
  };
  expect(await read("ann")).toBe("call-0");
  expect(await read("ben")).toBeUndefined();
});

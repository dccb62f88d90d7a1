// @vitest-environment jsdom
import { act, renderHook, waitFor } from "@testing-library/react";
import { expect, it } from "vitest";
import { createTestBackend, refusal } from "../testing";
import {
  ensureBlockedNumbers,
  useBlockNumber,
  useGetBlockedNumbers,
  useUnblockNumber,
} from "./blocked-numbers";
import { ensureServiceProvider, retryServiceProviders, useServiceProviders } from "./service-providers";

it("finds a provider by exactly the number it lists, also where its entry is incomplete", async () => {
  const bank = { id: "bank", name: "Bank", categories: [], phone_numbers: [{ number: "+12125550101" }] };
  const { categories: _, ...incomplete } = bank;
  const { lines, wrapper } = createTestBackend({
    "GET /content/service-providers": { service_providers: [incomplete] },
  });
  const { result } = renderHook(() => useServiceProviders(), { wrapper });
  expect([result.current.data, result.current.isPlaceholderData]).toEqual([[], true]);
  expect(await ensureServiceProvider("+12125550101")).toEqual(bank);
  expect(await ensureServiceProvider("2125550101")).toBeUndefined();
  await waitFor(() => expect(result.current.data).toEqual([bank]));
  expect(lines()).toHaveLength(1);
});

it("asks again for a directory that couldn't be fetched, and for no other", async () => {
  let isDown = true;
  const { lines, wrapper } = createTestBackend({
    "GET /content/service-providers": () => (isDown ? refusal(400) : { service_providers: [{ id: "bank" }] }),
  });
  const { result } = renderHook(() => useServiceProviders(), { wrapper });
  await waitFor(() => expect(result.current.isError).toBe(true));
  isDown = false;
  act(retryServiceProviders);
  await waitFor(() => expect(result.current.data).toMatchObject([{ id: "bank" }]));
  const { length } = lines();
  act(retryServiceProviders);
  expect(lines()).toHaveLength(length);
});

it("shows the numbers blocked as the backend answers", async () => {
  const blocked = { "+1": {} };
  const { wrapper } = createTestBackend({
    "GET /blocked-numbers": () => ({ blocked_numbers: blocked }),
    "POST /blocked-numbers": () => refusal(400),
    "DELETE /blocked-numbers": async () => void Reflect.deleteProperty(blocked, "+1"),
  });
  await ensureBlockedNumbers();
  const { result } = renderHook(
    () => ({ list: useGetBlockedNumbers().data, block: useBlockNumber(), unblock: useUnblockNumber() }),
    { wrapper },
  );
  const numbers = () => Object.keys(result.current.list?.blocked_numbers ?? {});
  await act(() => result.current.block.mutateAsync({ body: { blocked_numbers: ["+2"] } }).catch(() => {}));
  await waitFor(() => expect(numbers()).toEqual(["+1"]));
  await act(() => result.current.unblock.mutateAsync({ body: { blocked_numbers: ["+1"] } }));
  await waitFor(() => expect(numbers()).toEqual([]));
});

// @vitest-environment jsdom
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { onlineManager, useQuery } from "@tanstack/react-query";
import { act, render, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { toast } from "#/src/design-system/toast";
import { MissingDataNotice } from "./missing-data-notice";
import { getRecentCallsOptions } from "./options";
import { createTestBackend } from "./testing";
import { UnsentChangesNotice } from "./unsent-changes-notice";

vi.mock("#/src/design-system/toast", () => ({ toast: { warning: vi.fn() } }));

afterEach(() => {
  onlineManager.setOnline(true);
  vi.clearAllMocks();
});

it.each([
  ["nothing of a screen is there", undefined, 1],
  ["a stored answer is shown", [], 0],
])("without a network and where %s, tells the reason as often as it helps", async (_what, stored, times) => {
  const offline = () => Promise.reject(new TypeError("Failed to fetch"));
  const { client, queryClient, wrapper } = createTestBackend({ "GET /calls/recent": offline });
  const options = getRecentCallsOptions({ client });
  if (stored) queryClient.setQueryData(options.queryKey, stored);
  const { result } = renderHook(() => useQuery({ ...options, refetchOnMount: "always" }), {
    wrapper: ({ children }) =>
      wrapper({
        children: (
          <I18nProvider i18n={i18n}>
            <MissingDataNotice />
            {children}
          </I18nProvider>
        ),
      }),
  });
  await waitFor(() => expect(result.current.isError).toBe(true));
  await act(() => result.current.refetch());
  expect(toast.warning).toHaveBeenCalledTimes(times);
});

it("tells that a change waits for the network, and nothing of silent ones", async () => {
  const { queryClient, wrapper } = createTestBackend({});
  render(
    <I18nProvider i18n={i18n}>
      <UnsentChangesNotice />
    </I18nProvider>,
    { wrapper },
  );
  onlineManager.setOnline(false);
  const change = (meta?: { silent: true }) => {
    const mutation = queryClient.getMutationCache().build(queryClient, {
      mutationFn: () => Promise.reject(new TypeError("Failed to fetch")),
      meta,
    });
    void mutation.execute(undefined).catch(() => {});
    return waitFor(() => expect(mutation.state.isPaused).toBe(true));
  };

  await change({ silent: true });
  expect(toast.warning).not.toHaveBeenCalled();
  await change();
  expect(toast.warning).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/^No internet connection/), {
    id: "unsent-changes",
  });
});

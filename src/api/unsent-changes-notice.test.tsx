// @vitest-environment jsdom
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { onlineManager } from "@tanstack/react-query";
import { render, waitFor } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { toast } from "#/src/design-system/toast";
import { createTestBackend } from "./testing";
import { UnsentChangesNotice } from "./unsent-changes-notice";

vi.mock("#/src/design-system/toast", () => ({ toast: { warning: vi.fn() } }));

afterEach(() => onlineManager.setOnline(true));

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

// @vitest-environment jsdom
import { act, cleanup, renderHook } from "@testing-library/react";
import type { ReactNode } from "react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { PostCallFeedbackProvider, usePostCallFeedback } from "./post-call-feedback-provider";

const onOpen = vi.fn();
const onClose = vi.fn();
/**
 * Resolves at once unless a test replaces it for one call.
 */
const onSubmit = vi.fn(async () => {});

/**
 * Renders the hook inside a real provider, without any of the sheet's components. State and meta
 * are functions because each render replaces the current result, and a value read earlier would be
 * stale.
 */
function open() {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <PostCallFeedbackProvider onOpen={onOpen} onClose={onClose} onSubmit={onSubmit}>
      {children}
    </PostCallFeedbackProvider>
  );
  const { result, unmount } = renderHook(usePostCallFeedback, { wrapper });
  type Actions = ReturnType<typeof usePostCallFeedback>["actions"];
  // Looks the actions up at the moment of the call, so they close over the latest vote and
  // feedback. The async act also lets promises started by the action settle before the test goes
  // on.
  const run = (act_: (actions: Actions) => void) => act(async () => act_(result.current.actions));
  return { run, unmount, state: () => result.current.state, meta: () => result.current.meta };
}

/**
 * The async variant lets promises settle between timers, which is needed where a timer sends the
 * answer and its settling starts the next timer.
 */
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
});
afterEach(() => {
  // Unmounts while the fake clock is still in place, so the provider clears its timer on the clock
  // that created it.
  cleanup();
  vi.useRealTimers();
});

it("thanks for five stars at once and closes by itself once they are sent", async () => {
  let sent = () => {};
  // Keeps the request open until the test calls sent.
  onSubmit.mockImplementationOnce(() => new Promise((resolve) => (sent = resolve)));
  const { run, state } = open();
  await run((actions) => actions.selectVote(4));
  await wait(99);
  await run((actions) => actions.selectVote(5));
  // 198 ms after the first vote the step is still "vote": the second tap restarted the delay of
  // 100 ms, and the four stars were never acted on.
  await wait(99);
  expect(state()).toMatchObject({ step: "vote", vote: 5 });
  await wait(1);
  expect(state()).toMatchObject({ step: "thank-you", isSubmitting: true });
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({ vote: 5, feedback: null });

  // However long the request takes, the sheet stays open, since the countdown starts only once it
  // settles.
  await wait(10_000);
  expect(state().isPresented).toBe(true);
  await act(async () => sent());
  // One millisecond short of the 1400 ms for which the thanks stay.
  await wait(1399);
  expect(state()).toMatchObject({ isPresented: true, isSubmitting: false });
  await wait(1);
  expect(state().isPresented).toBe(false);
  expect(onClose).toHaveBeenCalledExactlyOnceWith({ vote: 5, feedback: null });
});

it("asks for a reason below five stars and keeps it on the way back", async () => {
  const { run, state, meta } = open();
  await run((actions) => actions.selectVote(3));
  await wait(100);
  expect(state().step).toBe("suggested-feedback");
  expect(meta().canSubmitSuggestedFeedback).toBe(false);
  // Nothing is chosen yet, so this must neither send nor change the step.
  await run((actions) => actions.submitSuggestedFeedback());
  expect(onSubmit).not.toHaveBeenCalled();
  await run((actions) => actions.selectFeedback("no-captions"));
  await run((actions) => actions.goBack());
  expect(state()).toMatchObject({ step: "vote", vote: 3, feedback: "no-captions" });
  // The new vote replaces the 3, and the kept reason can be submitted without choosing it again.
  await run((actions) => actions.selectVote(2));
  await wait(100);
  await run((actions) => actions.submitSuggestedFeedback());
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({ vote: 2, feedback: "no-captions" });
});

it("takes the user's own words as they are, and drops them on the way back", async () => {
  const { run, state } = open();
  await run((actions) => actions.selectVote(1));
  await wait(100);
  // The empty text is what choosing "Other" stores.
  await run((actions) => actions.selectFeedback(""));
  await run((actions) => actions.submitSuggestedFeedback());
  expect(state().step).toBe("user-feedback");
  expect(onSubmit).not.toHaveBeenCalled();
  await run((actions) => actions.selectFeedback("Too"));
  await run((actions) => actions.goBack());
  // The half-typed "Too" is gone, but "Other" is still chosen, so submitting opens the field
  // again.
  expect(state()).toMatchObject({ step: "suggested-feedback", feedback: "" });
  await run((actions) => actions.submitSuggestedFeedback());
  await run((actions) => actions.selectFeedback(" Too quiet\n"));
  await run((actions) => actions.submitUserFeedback());
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({ vote: 1, feedback: " Too quiet\n" });
});

it("sends nothing when it is closed before the next step", async () => {
  const { run, state } = open();
  await run((actions) => actions.selectVote(5));
  // Falls within the delay after the vote, so the pending send is cancelled.
  await run((actions) => actions.close());
  await wait(5000);
  expect(state()).toMatchObject({ isPresented: false, step: "vote" });
  expect(onSubmit).not.toHaveBeenCalled();
  // The vote is reported to onClose even though it was not submitted.
  expect(onClose).toHaveBeenCalledExactlyOnceWith({ vote: 5, feedback: null });
});

it("says thanks and closes also when the answer can't be sent", async () => {
  onSubmit.mockRejectedValueOnce(new Error("offline"));
  const { run, state } = open();
  await run((actions) => actions.selectVote(5));
  await wait(100);
  expect(state().step).toBe("thank-you");
  // A failed request starts the same countdown as a successful one.
  await wait(1400);
  expect(state().isPresented).toBe(false);
  // Still one call after all the renders that the steps have caused.
  expect(onOpen).toHaveBeenCalledOnce();
});

/*
 * Tests the toast functions against the real store, without drawing anything: calls go in through
 * `toast`, and the resulting list is read back through `getToasts` or a listener. The store is
 * shared by all tests here, so its list and its maximum are put back before each one. The promise
 * tests wait for a timer before they look, because the outcome is shown some microtasks after the
 * promise settles.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { buildToastApi, PROMISE_RESULT_BRAND } from "./api";
import { getToastBottomPadding, setMaxToasts, subscribe, type ToastData } from "./store";

/**
 * The looks stay empty because building the functions reads just their keys.
 */
const toast = buildToastApi({ default: {}, success: {}, error: {}, warning: {}, info: {} });
const titles = () => toast.getToasts().map(({ title }) => title);

beforeEach(() => {
  toast.dismiss();
  setMaxToasts(3);
});

describe("the list of toasts", () => {
  it("holds the newest first and drops the oldest without a word", () => {
    const onDismiss = vi.fn();
    // The same spy serves as both callbacks, so one check shows that being pushed out by newer
    // toasts calls neither of them.
    toast("1", { onDismiss, onAutoClose: onDismiss });
    for (const title of ["2", "3", "4"]) toast(title);
    expect(titles()).toEqual(["4", "3", "2"]);
    expect(onDismiss).not.toHaveBeenCalled();
  });

  it("updates a toast of the same id where it stands", () => {
    toast.info("Uploading", { id: "upload", description: "3 files" });
    toast("Other");
    expect(toast.success("Uploaded", { id: "upload" })).toBe("upload");
    // "Other" is newer and stands at index 0, so the updated toast has kept its place at 1. The
    // description comes from the first call: an update merges into the record and doesn't replace
    // it.
    expect(toast.getToasts()[1]).toMatchObject({
      type: "success",
      title: "Uploaded",
      description: "3 files",
    });
  });

  it("hands listeners a new list for each change, until they leave", () => {
    const lists: (readonly ToastData[])[] = [];
    const unsubscribe = subscribe(({ toasts }) => void lists.push(toasts));
    const id = toast("A");
    toast.dismiss(id);
    unsubscribe();
    toast("B");
    // The first entry is the empty list that a listener gets on subscribing; then come "A" and its
    // removal. "B" is added after leaving and isn't seen.
    expect(lists.map((list) => list.length)).toEqual([0, 1, 0]);
  });

  it("is cut to a smaller maximum with the next new toast only", () => {
    for (const title of ["1", "2", "3"]) toast(title);
    setMaxToasts(1);
    // Lowering the maximum leaves the three toasts alone. The next one trims the list to a single
    // entry, itself.
    expect(titles()).toHaveLength(3);
    toast("4");
    expect(titles()).toEqual(["4"]);
  });

  it("never closes a loading toast by itself", () => {
    toast.loading("Wait", { duration: 10 });
    expect(toast.getToasts()[0]?.duration).toBe(Number.POSITIVE_INFINITY);
  });
});

describe("a promise's toast", () => {
  // A timer callback runs after the promise callbacks already queued, so the whole chain of then,
  // catch and finally is through by the time this resolves.
  const settled = () => new Promise((resolve) => setTimeout(resolve));

  it("turns from loading to the outcome, which closes in the usual time", async () => {
    const { unwrap } = toast.promise(async () => "Ada", {
      loading: "Saving",
      success: (name: string) => `${name} saved`,
      duration: 10,
    });
    expect(toast.getToasts()).toMatchObject([{ type: "loading", title: "Saving" }]);
    await expect(unwrap()).resolves.toBe("Ada");
    await settled();
    // The duration of 10 given to `promise` doesn't reach the outcome: it is reset to undefined,
    // which leaves the time to the default.
    expect(toast.getToasts()).toMatchObject([{ type: "success", title: "Ada saved", duration: undefined }]);
  });

  it("takes options of the outcome's own", async () => {
    toast.promise(Promise.resolve(), {
      success: { [PROMISE_RESULT_BRAND]: true, message: "Saved", duration: 500 },
    });
    await settled();
    expect(toast.getToasts()).toMatchObject([{ title: "Saved", duration: 500 }]);
  });

  // Both rows must end in the same error toast: a success function that throws is treated like a
  // rejected promise, and `finally` still runs once.
  it.each([
    ["a rejection", () => Promise.reject(new Error("offline")), "Done"],
    [
      "an outcome that throws",
      () => Promise.resolve(),
      () => {
        throw new Error("offline");
      },
    ],
  ])("shows the error after %s", async (_case, source, success) => {
    const afterwards = vi.fn();
    toast.promise<void>(source, {
      success,
      error: (reason) => (reason as Error).message,
      finally: afterwards,
    });
    await settled();
    expect(toast.getToasts()).toMatchObject([{ type: "error", title: "offline" }]);
    expect(afterwards).toHaveBeenCalledOnce();
  });

  it("stays away once its loading toast was closed", async () => {
    const afterwards = vi.fn();
    toast.promise(Promise.resolve(), { loading: "Saving", success: "Saved", finally: afterwards });
    // Closes the loading toast before the promise's callbacks run. The outcome must not bring it
    // back, yet `finally` is still called.
    toast.dismiss();
    await settled();
    expect(titles()).toEqual([]);
    expect(afterwards).toHaveBeenCalledOnce();
  });

  it("only closes where the outcome has no text", async () => {
    toast.promise(Promise.resolve(), { loading: "Saving" });
    await settled();
    expect(titles()).toEqual([]);
  });
});

it("keeps bottom toasts above the keyboard or the inset, whichever is higher", () => {
  const edge = { bottomInset: 24, keyboardHeight: 300, offset: 16, isBottom: true };
  // The higher of the two counts, plus the offset: 300 + 16 = 316 with the keyboard open and 24 +
  // 16 = 40 without it. Toasts at the top get no bottom padding.
  expect(getToastBottomPadding(edge)).toBe(316);
  expect(getToastBottomPadding({ ...edge, keyboardHeight: 0 })).toBe(40);
  expect(getToastBottomPadding({ ...edge, isBottom: false })).toBe(0);
});

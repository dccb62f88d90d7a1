import { create } from "zustand";
import { wait } from "#/packages/core/wait";
import { exposeControls, HAS_PHONE_CONTROLS } from "../phone";
import type { Updates, UpdatesState } from "./contract";

declare module "../phone" {
  interface PhoneControls {
    updates: {
      /** A new update stands ready for the next check. */
      publish(updateId: string): void;
      /** Checks and downloads fail from now on, until it is called without a message. */
      fail(message?: string): void;
    };
  }
}

const DOWNLOAD_MS = 1500;

const useStore = create<UpdatesState>()(() => ({
  isUpdateAvailable: false,
  isDownloading: false,
  isUpdatePending: false,
}));

let published: string | undefined;
let failure: Error | undefined;

if (HAS_PHONE_CONTROLS)
  exposeControls("updates", {
    publish: (updateId) => {
      published = updateId;
    },
    fail: (message) => {
      failure = message === undefined ? undefined : new Error(message);
    },
  });

/** A page is as new as its last load: only a tester has updates for it. */
export const updates: Updates = {
  isEnabled: HAS_PHONE_CONTROLS,
  running: { runtimeVersion: null, isEmbeddedLaunch: true, updateId: null, channel: null },
  async check() {
    useStore.setState({
      checkError: failure,
      ...(!failure &&
        published && { isUpdateAvailable: true, availableUpdate: { type: "new", updateId: published } }),
    });
    if (failure) throw failure;
  },
  async download() {
    useStore.setState({ isDownloading: true, downloadError: undefined });
    await wait(DOWNLOAD_MS);
    if (failure) {
      useStore.setState({ isDownloading: false, downloadError: failure });
      throw failure;
    }
    const { availableUpdate } = useStore.getState();
    useStore.setState({ isDownloading: false, isUpdatePending: true, downloadedUpdate: availableUpdate });
  },
  async reload() {
    globalThis.location.reload();
  },
};

export const useUpdates = (): UpdatesState => useStore();

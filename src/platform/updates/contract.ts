interface UpdateDescription {
  type: string;
  updateId?: string;
}

export interface UpdatesState {
  /** A newer update than the running one is known. */
  isUpdateAvailable: boolean;
  isDownloading: boolean;
  /** An update has been downloaded and runs from the next restart on. */
  isUpdatePending: boolean;
  availableUpdate?: UpdateDescription;
  downloadedUpdate?: UpdateDescription;
  /** The last failure; gone once the same succeeds. */
  checkError?: Error;
  downloadError?: Error;
}

/** The code that the app runs now. */
export interface RunningUpdate {
  runtimeVersion: string | null;
  /** It came with the app, not with an update. */
  isEmbeddedLaunch: boolean;
  updateId: string | null;
  channel: string | null;
}

/** The service that brings new versions of the app's code to an installed app. */
export interface Updates {
  /** Whether this build takes updates. */
  isEnabled: boolean;
  running: RunningUpdate;
  check(): Promise<unknown>;
  download(): Promise<unknown>;
  /** Restarts the app into the downloaded update. */
  reload(): Promise<void>;
}

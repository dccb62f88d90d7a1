export interface ShareSheetOptions {
  message?: string;
  /** A link, or the URI of a file. */
  url?: string;
  /** The MIME type of the file. */
  type?: string;
  subject?: string;
  excludedActivityTypes?: "copyToPasteBoard"[];
}

export interface ShareSheet {
  /**
   * Resolves once the user has chosen where to share to, named by `target` where the phone tells. A sheet that is
   * dismissed rejects with the message "User did not share", unless the phone doesn't tell.
   */
  open(options: ShareSheetOptions): Promise<{ target?: string }>;
}

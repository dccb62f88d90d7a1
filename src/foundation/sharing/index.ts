import app from "#/app.json";
import type { Logger } from "../logger";

export type ShareStatus = "completed" | "cancelled" | "failed";

export interface ShareResult {
  status: ShareStatus;
  /** Where the share went, when known. */
  target?: string;
  /** With "failed" only. */
  error?: unknown;
}

interface SharedText {
  text?: string;
  url?: string;
  subject?: string;
}

interface SharedSms {
  text: string;
  recipient?: string;
}

interface SharedFile {
  path: string;
  mimeType: string;
  subject?: string;
  message?: string;
}

/** How the phone shares. Only `writeShareFile` rejects; the others answer a failure with the status "failed". */
export interface ShareAdapter {
  shareText(text: SharedText): Promise<ShareResult>;
  shareToSMS(sms: SharedSms): Promise<ShareResult>;
  shareFile(file: SharedFile): Promise<ShareResult>;
  writeShareFile(fileName: string, text: string): Promise<string>;
}

interface SharingConfig {
  logger: Logger;
  analytics: {
    trackShareInitiated(properties: {
      share_type: string;
      share_target?: string;
      share_result: ShareStatus;
    }): void;
  };
  adapter: ShareAdapter;
}

/** The app's page in the phone's store. */
export const PLAY_STORE_LINK = `market://details?id=${app.expo.android.package}`;
/** The download page that invitations link to. */
export const GET_APP_WEB_URL = process.env.EXPO_PUBLIC_GET_APP_URL || "https://get.mavu.example";

let config: SharingConfig | undefined;

export function configureSharing(next: SharingConfig): void {
  config = next;
}

function getSharingConfig(): SharingConfig {
  if (!config) throw new Error("sharing not configured — call configureSharing() at app startup");
  return config;
}

/** Where in the app something is shared, as analytics names it. */
interface Shared {
  context: string;
}

async function share(
  operation: string,
  context: string,
  send: (adapter: ShareAdapter) => Promise<ShareResult>,
): Promise<ShareStatus> {
  const { adapter, analytics, logger } = getSharingConfig();
  const { status, target, error } = await send(adapter);
  if (status === "failed") logger.warn(`${operation} failed`, { context, error });
  analytics.trackShareInitiated({
    share_type: context,
    ...(target !== undefined && { share_target: target }),
    share_result: status,
  });
  return status;
}

export const shareText = ({ context, ...text }: Shared & SharedText) =>
  share("shareText", context, (adapter) => adapter.shareText(text));

export const shareToSMS = ({ context, ...sms }: Shared & SharedSms) =>
  share("shareToSMS", context, (adapter) => adapter.shareToSMS(sms));

export const shareFile = ({ context, ...file }: Shared & SharedFile) =>
  share("shareFile", context, (adapter) => adapter.shareFile(file));

/** Writes a text to a file to be shared and answers its path; rejects where that fails. */
export const writeShareFile = async (fileName: string, text: string): Promise<string> =>
  getSharingConfig().adapter.writeShareFile(fileName, text);

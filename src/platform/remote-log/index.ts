import { exposeControls, HAS_PHONE_CONTROLS } from "../phone";
import type { LogRecord, RemoteLog } from "./contract";
import { createSender } from "./sender";

export type { LogRecord, RemoteLog, Severity } from "./contract";

declare module "../phone" {
  interface PhoneControls {
    /** The latest records, oldest first. */
    remoteLog: { records(): readonly LogRecord[] };
  }
}

const KEPT_RECORDS = 500;

const url = process.env.EXPO_PUBLIC_REMOTE_LOG_URL;
const sender = url ? createSender({ url, key: process.env.EXPO_PUBLIC_REMOTE_LOG_KEY ?? "" }) : undefined;

let attributes: Record<string, unknown> = {};
let user: { id: string; email?: string } | undefined;
const kept: LogRecord[] = [];

if (HAS_PHONE_CONTROLS) exposeControls("remoteLog", { records: () => kept });

export const remoteLog: RemoteLog = {
  setLogContext: (context) => {
    attributes = { ...context };
  },
  setUser: (id, email) => {
    user = { id, email };
  },
  clearUser: () => {
    user = undefined;
  },
  write: (record) => {
    const { severity, message, context } = record;
    sender?.send({ status: severity, message, usr: user, context: { ...attributes, ...context } });
    if (HAS_PHONE_CONTROLS && kept.push(record) > KEPT_RECORDS) kept.shift();
  },
};

import { getLaunchArgs } from "../app-bridge";
import { exposeControls, HAS_PHONE_CONTROLS } from "../phone";
import { createListeners } from "../subscription";
import type { Linking } from "./contract";

declare module "../phone" {
  interface PhoneControls {
    linking: {
      /** A link reaches the running app; the launch argument `url` starts the app by one. */
      receive(url: string): void;
      /** What the app asked the phone to open, oldest first; "settings:" stands for the app's system settings. */
      opened(): readonly string[];
    };
  }
}

const received = createListeners<string>();
const opened: string[] = [];
let { url: launchURL } = getLaunchArgs();

if (HAS_PHONE_CONTROLS) exposeControls("linking", { receive: received.emit, opened: () => opened });

/** The page's own address is no launch link: the router follows it by itself. */
export const linking: Linking = {
  async getInitialURL() {
    return typeof launchURL === "string" ? launchURL : null;
  },
  clearInitialURL() {
    launchURL = undefined;
  },
  onURL: received.add,
  async openURL(url) {
    opened.push(url);
    if (/^https?:/.test(url)) globalThis.open?.(url, "_blank", "noopener");
  },
  async openSettings() {
    opened.push("settings:");
  },
};

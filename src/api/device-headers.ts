/*
 * Describes the phone and the app in a set of headers and puts them on outgoing requests. The set
 * is built at the first call and shared from then on, while the hook asks for it at each request,
 * so nothing is read from the device when the hook is created.
 */
import { APP_ENV } from "#/src/foundation/environment";
import {
  getAppVersion,
  getBuildNumber,
  getDeviceName,
  getDeviceType,
  getManufacturer,
  getOSVersion,
  getUniqueId,
} from "#/src/platform/device-info/facts";
import type { RequestHook } from "./client";

/** A request whose headers have other characters than ASCII can't be sent at all. */
const toAsciiHeader = (text: string): string => text.replace(/[^\x20-\x7e]/g, "").trim();

interface DeviceHeaders {
  "X-Quendo-Device-Uid": string;
  "X-Quendo-Device-Name": string;
  "X-Quendo-Build-Number": string;
  "X-Quendo-Build-Version": string;
  "X-Quendo-Os-Name": string;
  "X-Quendo-Os-Version": string;
  "X-Quendo-Device-Type": string;
  "X-Quendo-Device-Manufacturer": string;
  "X-Quendo-Env": string;
}

let headers: Readonly<DeviceHeaders> | undefined;

/** Read once: after the phone is renamed, its new name is sent from the app's next start on. */
export function getDeviceHeaders(): Readonly<DeviceHeaders> {
  // Frozen because every caller gets this same object. A name like "Café" is sent as "Caf", and
  // one without ASCII characters as an empty value.
  headers ??= Object.freeze({
    "X-Quendo-Device-Uid": toAsciiHeader(getUniqueId()),
    "X-Quendo-Device-Name": toAsciiHeader(getDeviceName() ?? ""),
    "X-Quendo-Build-Number": toAsciiHeader(getBuildNumber()),
    "X-Quendo-Build-Version": toAsciiHeader(getAppVersion()),
    "X-Quendo-Os-Name": "android",
    "X-Quendo-Os-Version": toAsciiHeader(getOSVersion()),
    "X-Quendo-Device-Type": toAsciiHeader(getDeviceType()),
    "X-Quendo-Device-Manufacturer": toAsciiHeader(getManufacturer()),
    "X-Quendo-Env": APP_ENV,
  });
  return headers;
}

export const attachDeviceHeaders =
  (getHeaders: () => Readonly<DeviceHeaders>): RequestHook =>
  (request) => {
    // Changes the request in place and replaces headers of the same name.
    for (const [name, value] of Object.entries(getHeaders())) request.headers.set(name, value);
    return request;
  };

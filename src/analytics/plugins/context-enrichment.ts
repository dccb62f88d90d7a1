/*
 * Merges facts about the app, device and locale into each event's `context`. The facts are
 * gathered anew for every event, so a changed time zone or locale shows up without a restart.
 */
import * as device from "#/src/platform/device-info/facts";
import type { AnalyticsEvent, Properties } from "../event";
import { EnrichmentPlugin } from "./enrichment";

const getDeviceContext = (): Properties => ({
  app_version: device.getAppVersion(),
  build_number: device.getBuildNumber(),
  bundle_id: device.getBundleId(),
  device_name: device.getDeviceName() ?? "",
  device_model: device.getModelId(),
  device_type: device.getDeviceType(),
  device_manufacturer: device.getManufacturer(),
  is_emulator: device.isEmulator(),
  locale: device.getLocales()[0] ?? "en-US",
  os_name: "android",
  os_version: device.getOSVersion(),
  screen_height: device.getScreenHeight(),
  screen_scale: device.getScreenScale(),
  screen_width: device.getScreenWidth(),
  timezone: device.getTimezone(),
});

class ContextEnrichmentPlugin extends EnrichmentPlugin {
  constructor(private readonly getContext: () => Properties) {
    super("context-enrichment");
  }

  protected enrich<Event extends AnalyticsEvent>(event: Event): Event {
    // Copies the event and its context instead of changing them. Device facts replace context
    // entries of the same name, and other entries stay.
    return { ...event, context: { ...event.context, ...this.getContext() } };
  }
}

export const createContextEnrichmentPlugin = () => new ContextEnrichmentPlugin(getDeviceContext);

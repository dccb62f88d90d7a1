import type { MavuIconName } from "#/src/design-system/icon";
import type { AudioRouteIcon } from "../../engine/audio-routes";
import type { RelayCallAudioDevice, RelayCallStrings } from "../contract";

export const ROUTE_ICONS: Record<AudioRouteIcon, MavuIconName> = {
  wired: "headphones",
  speaker: "speaker",
  bluetooth: "speaker-bluetooth",
  hearingAid: "hearing-device",
  carAudio: "car",
  earpiece: "phone",
};

const ROUTE_LABELS = {
  wired: "audioRouteHeadphones",
  speaker: "audioRouteSpeaker",
  bluetooth: "audioRouteBluetooth",
  hearingAid: "audioRouteHearingAid",
  carAudio: "audioRouteCar",
  earpiece: "audioRoutePhone",
} as const satisfies Record<AudioRouteIcon, keyof RelayCallStrings>;

export const routeLabel = (route: AudioRouteIcon, strings: RelayCallStrings): string =>
  strings[ROUTE_LABELS[route]];

/** With just the loudspeaker and what is held to the ear, one press changes between them and no list is needed. */
export function isSpeakerSwitch(devices: readonly RelayCallAudioDevice[]): boolean {
  const routes = devices.map(({ routeIcon }) => routeIcon);
  return (
    routes.length === 2 &&
    routes.includes("speaker") &&
    (routes.includes("earpiece") || routes.includes("wired"))
  );
}

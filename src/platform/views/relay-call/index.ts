import { nativeViewOr } from "../native-view-or";
import type { MavuRelayCallViewProps } from "./contract";
import { RelayCallView } from "./relay-call-view";

export const MavuRelayCallView = nativeViewOr<MavuRelayCallViewProps>("MavuRelayCallView", RelayCallView);

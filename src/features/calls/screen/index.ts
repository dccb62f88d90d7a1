import { nativeViewOr } from "#/src/platform/native-view-or";
import type { MavuRelayCallViewProps } from "./contract";
import { RelayCallView } from "./relay-call-view";

/** A native view takes only plain arrays. */
const withMessageList = ({ messages, ...props }: MavuRelayCallViewProps) => ({
  ...props,
  messages: Array.from({ length: messages.size }, (_, place) => messages.at(place)),
});

export const MavuRelayCallView = nativeViewOr<MavuRelayCallViewProps>(
  "MavuRelayCallView",
  RelayCallView,
  withMessageList,
);

import { nativeViewOr } from "#/src/platform/native-view-or";
import { AddParticipantContactsView } from "./add-participant-contacts-view";
import type { MavuAddParticipantContactsViewProps } from "./contract";

export const MavuAddParticipantContactsView = nativeViewOr<MavuAddParticipantContactsViewProps>(
  "MavuAddParticipantContactsView",
  AddParticipantContactsView,
);

// Not from the feature's index: these hosts import features that themselves import that index.
import { IncomingCallHost } from "#/src/features/calls/incoming/incoming-call-host";
import { CallOverlay } from "#/src/features/calls/overlay/call-overlay";
import { CallPreflightBlockerHost } from "#/src/features/calls/overlay/call-preflight-blocker-host";
import { ContactFormHost } from "#/src/platform/contacts/contact-form-host";
import { TextActionMenuHost } from "#/src/platform/native-ui/text-action-menu-host";
import { ShareSheetHost } from "#/src/platform/share-sheet/share-sheet-host";

/** What covers the screens when it is called for, each above the one before. The first screen doesn't wait for it. */
export default function OverlayHosts() {
  return (
    <>
      <CallOverlay />
      <CallPreflightBlockerHost />
      <ContactFormHost />
      <ShareSheetHost />
      <TextActionMenuHost />
      <IncomingCallHost />
    </>
  );
}

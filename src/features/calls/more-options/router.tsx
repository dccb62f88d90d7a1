import { msg } from "@lingui/core/macro";
import { CallMoreOptionsAddParticipantRoute } from "./add-participant/add-participant-route";
import { CallMoreOptionsContactsRoute } from "./add-participant/contacts-route";
import { CallMoreOptionsCallLanguageRoute } from "./call-language/call-language-route";
import { CallMoreOptionsDialerRoute } from "./in-call-dialer/dialer-route";
import { CallMoreOptionsMainRoute } from "./main/main-route";
import type { CallMoreOptionsRouter } from "./routes";

export const CALL_MORE_OPTIONS_ROUTER: CallMoreOptionsRouter = {
  initialRoute: "main",
  routes: {
    main: { render: CallMoreOptionsMainRoute, title: msg`More options` },
    "add-participant": {
      render: CallMoreOptionsAddParticipantRoute,
      title: msg`Add participant`,
      parent: "main",
    },
    contacts: {
      render: CallMoreOptionsContactsRoute,
      title: msg`Add participant`,
      parent: "add-participant",
      prefersExpanded: true,
      sheetGesturesEnabled: false,
    },
    dialer: {
      render: CallMoreOptionsDialerRoute,
      title: msg`Add participant`,
      parent: "add-participant",
    },
    "call-language": {
      render: CallMoreOptionsCallLanguageRoute,
      title: msg`Language`,
      parent: "main",
      prefersExpanded: true,
      sheetGesturesEnabled: false,
    },
  },
};

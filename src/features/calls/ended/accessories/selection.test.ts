import { expect, it } from "vitest";
import { ServiceType } from "#/src/api/enums";
import { CallEndReason, CallError } from "#/src/platform/rtc/contract";
import { type CallEntry, CallKind } from "../../engine/types";
import { endedCall } from "../testing";
import { callEndedAccessoryRegistry, selectCallEndedAccessories } from "./registry";
import type { CallEndedAccessoryContext } from "./types";

const NOW = 1_800_000_000_000;
const DAY = 86_400_000;

interface Changes {
  call?: Partial<CallEntry>;
  flags?: Partial<CallEndedAccessoryContext["flags"]>;
  party?: Partial<CallEndedAccessoryContext["contactsPromotion"]>;
  service?: Partial<CallEndedAccessoryContext["serviceTypeSwitch"]>;
}

/** The selection after a longer call with a saved contact, unless `Changes` says otherwise. */
function select({ call, flags, party, service }: Changes) {
  const activeEntry = endedCall(call);
  return selectCallEndedAccessories(callEndedAccessoryRegistry, {
    activeEntry,
    now: () => NOW,
    flags: {
      hasMadeDemoCall: false,
      postCallFeedbackModalLastShownAt: null,
      referralPromotionLastShownAt: null,
      referralPromotionLastSharedAt: null,
      ...flags,
    },
    contactsPromotion: {
      hasContactContext: true,
      hasContactsPermission: true,
      isFavorite: false,
      isServiceDirectoryContact: false,
      totalCallsToContact: 5,
      isReady: true,
      ...party,
    },
    postCallFeedback: { isEnabled: activeEntry.callResult.callId !== "" },
    serviceTypeSwitch: {
      suggestedServiceType: null,
      currentServiceType: ServiceType.IP_CTS,
      isReady: true,
      ...service,
    },
  } as CallEndedAccessoryContext);
}

const withoutId = { callId: "", error: CallError.None, endReason: CallEndReason.User };
const toRelay = { suggestedServiceType: ServiceType.IP_RELAY };
const askedToday = { postCallFeedbackModalLastShownAt: NOW - DAY + 1 };

it.each<[string, Changes, string | null]>([
  ["asks how a call of two minutes was", { call: { elapsed: 120 } }, "postCallFeedback"],
  ["asks nothing after a shorter one", { call: { elapsed: 119 } }, null],
  ["asks again after a day", { flags: { postCallFeedbackModalLastShownAt: NOW - DAY } }, "postCallFeedback"],
  ["invites friends where it has asked today", { flags: askedToday }, "referralPromotion"],
  [
    "invites again after two weeks",
    { flags: { ...askedToday, referralPromotionLastShownAt: NOW - 14 * DAY } },
    "referralPromotion",
  ],
  ["but not before", { flags: { ...askedToday, referralPromotionLastShownAt: NOW - 14 * DAY + 1 } }, null],
  [
    "nor within sixty days of a share",
    { flags: { ...askedToday, referralPromotionLastSharedAt: NOW - 60 * DAY + 1 } },
    null,
  ],
  ["offers to keep the party of a third call", { party: { totalCallsToContact: 3 } }, "contactsPromotion"],
  ["and of a thirteenth", { party: { totalCallsToContact: 13 } }, "contactsPromotion"],
  ["not of a fourth", { party: { totalCallsToContact: 4 } }, "postCallFeedback"],
  [
    "nor one from the service directory",
    { party: { totalCallsToContact: 3, isServiceDirectoryContact: true } },
    "postCallFeedback",
  ],
  [
    "nor without the address book",
    { party: { totalCallsToContact: 3, hasContactsPermission: false } },
    "postCallFeedback",
  ],
  [
    "suggests another service before all else",
    { service: toRelay, party: { totalCallsToContact: 3 } },
    "serviceTypeSwitch",
  ],
  ["not the one in use", { service: { suggestedServiceType: ServiceType.IP_CTS } }, "postCallFeedback"],
  [
    "nor one that isn't a choice",
    { service: { suggestedServiceType: ServiceType.NOT_CHARGEABLE } },
    "postCallFeedback",
  ],
  ["nor to a user of none", { service: { ...toRelay, currentServiceType: null } }, "postCallFeedback"],
  [
    "has only the invitation for a call without a record",
    { call: { callResult: withoutId }, service: { ...toRelay, isReady: false } },
    "referralPromotion",
  ],
  ["leaves a demo call alone", { call: { callKind: CallKind.Demo }, service: toRelay }, null],
])("%s", (_, changes, exclusiveId) => {
  expect(select(changes)).toEqual({ exclusiveId, independentIds: [], isExclusiveReady: true });
});

it("holds every offer back while one still waits for its data, but tells of a failure at once", () => {
  const callResult = { callId: "call-1", error: CallError.None, endReason: CallEndReason.Network };
  expect(select({ call: { callResult }, service: toRelay, party: { isReady: false } })).toEqual({
    exclusiveId: null,
    independentIds: ["failedNotice"],
    isExclusiveReady: false,
  });
});

it.each([
  [CallError.None, CallEndReason.User, []],
  [CallError.None, CallEndReason.Timeout, ["failedNotice"]],
  [CallError.NetworkError, CallEndReason.User, ["failedNotice"]],
])("a call that ends with error %s and reason %s shows %j", (error, endReason, independentIds) => {
  const call = { callKind: CallKind.Demo, callResult: { callId: "call-1", error, endReason } };
  expect(select({ call }).independentIds).toEqual(independentIds);
});

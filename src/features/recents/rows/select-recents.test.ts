/*
 * Checks how groups of calls become rows, using the real provider lookups and the real label
 * texts. Small builders fill in the fields a case doesn't care about, and select runs the whole
 * path from providers to rows. The cases cover the order of the subtitle sources, the names of
 * tagged callers, the grouping and the merging of directory entries.
 */
import type { MessageDescriptor } from "@lingui/core";
import { expect, it, vi } from "vitest";
import type { RecentCall, RecentCallGroup, ServiceProvider } from "#/src/api/types";
import { getDemoCallNumber } from "#/src/foundation/environment";
import { RECENTS_PHONE_TAG_LABELS, RECENTS_SUBTITLE_LABELS } from "./labels";
import { selectRecents } from "./select-recents";
import { buildServiceProviderLookups } from "./service-provider-lookups";

vi.mock("expo-image", () => ({ Image: {} }));
// The lookups import normalizeUrl from the contacts feature. Pointing that import at one module
// avoids loading the feature's screens.
vi.mock("#/src/features/contacts", () => import("#/src/features/contacts/service-provider-directory"));

/**
 * Calls get their index as call_sid and are not spam unless a case says otherwise, since its own
 * fields are spread last.
 */
const group = (phone_number: string, calls: Partial<RecentCall>[], phone_tag?: string) =>
  ({
    phone_number,
    phone_tag,
    calls: calls.map((call, index) => ({ call_sid: `${index}`, spam: false, ...call })),
  }) as RecentCallGroup;

const BANK = "+12125550101";
/**
 * The fields come last, so a case can replace the name or add a logo.
 */
const provider = (fields: object, number = BANK, location = "New York") =>
  ({ name: "Bank", phone_numbers: [{ number, location }], ...fields }) as ServiceProvider;

/**
 * Takes the source text out of each descriptor, so no translations have to be set up.
 */
const textsOf = <Key extends string>(labels: Readonly<Record<Key, MessageDescriptor>>) =>
  Object.fromEntries(
    Object.entries<MessageDescriptor>(labels).map(([key, { message }]) => [key, message]),
  ) as Record<Key, string>;

const lines = { regular: "Mobile", quendo: "Mavu" };

const select = (groups: RecentCallGroup[], providers: ServiceProvider[] = [], labels?: typeof lines) =>
  selectRecents(
    groups,
    buildServiceProviderLookups(providers),
    labels,
    textsOf(RECENTS_PHONE_TAG_LABELS),
    textsOf(RECENTS_SUBTITLE_LABELS),
  );

// The directory entry for BANK is present in all cases, so the ones with a city or state also show
// that a call's own place beats "New York". The demo line wins over its city, and the emergency
// wins over its spam flag. In "a state alone" the country comes from the number, not from the
// call's "US".
it.each<[string, RecentCallGroup, string]>([
  [
    "a shouted city",
    group(BANK, [{ other_side_city: "WINSTON-SALEM", other_side_state: "NC" }]),
    "Winston-salem, NC",
  ],
  [
    "a city abroad",
    group(BANK, [{ other_side_city: "ST. LOUIS", other_side_country: "US" }]),
    "St. Louis, US",
  ],
  [
    "the place of an earlier call",
    group(BANK, [{}, { other_side_city: "austin", other_side_state: "TX" }]),
    "Austin, TX",
  ],
  [
    "a state alone",
    group("+14165550188", [{ other_side_state: "ON", other_side_country: "US" }]),
    "ON, Canada",
  ],
  ["the directory's place", group("(212) 555-0101", [{}]), "New York"],
  ["the number's country", group("+442079460321", [{}]), "United Kingdom"],
  ["nothing known", group("anonymous", [{}], "ANONYMOUS"), "Unknown country"],
  ["the demo line", group(getDemoCallNumber(), [{ other_side_city: "Reno" }]), "New York, NY"],
  ["spam in any call", group(BANK, [{ other_side_city: "Reno" }, { spam: true }]), "Spam likely"],
  ["an emergency", group("+1911", [{ spam: true }], "EMERGENCY"), "Emergency Call"],
])("says where a call was: %s", (_what, calls, subtitle) => {
  expect(select([calls], [provider({})])[0]?.fallbackSubtitle).toBe(subtitle);
});

// "+1911" loses its "+1" and is shown as "911". From "+1" nothing is left, so the label steps in.
// A tag without a label is shown as it is.
it.each([
  ["+1911", "EMERGENCY", "911"],
  ["+1", "EMERGENCY", "Emergency"],
  ["", "EMPTY", "No Caller ID"],
  [BANK, "HOAX", "HOAX"],
  [BANK, undefined, undefined],
])("names a caller %j with the tag %s", (number, tag, name) => {
  // The provider has the caller's number where there is one, so its name is available and must
  // give way to the tag.
  const [row] = select([group(number, [{}], tag)], [provider({}, number || BANK)]);
  expect(row).toMatchObject({ displayName: name, phoneTag: tag });
  expect(row?.serviceProviderName).toBe(name ? undefined : "Bank");
});

it("lets the first call stand for its group, and leaves a group without calls out", () => {
  // The second call is missed and spam. Spam counts for the whole group, whereas missedCall
  // follows the first call and stays false.
  const calls = [
    { call_sid: "b", direction: "inbound" as const, start_time: "now", valid_forwarding: true },
    { call_sid: "a", missed_call: true, spam: true },
  ];
  const rows = select([group(BANK, []), group(BANK, calls)], [], lines);
  expect(rows).toEqual([
    expect.objectContaining({
      id: "b",
      callSids: ["b", "a"],
      direction: "inbound",
      missedCall: false,
      spam: true,
      startTime: "now",
      count: 2,
      subtitlePrefix: "Mobile",
      preferFallbackSubtitle: true,
    }),
  ]);
  // Without valid_forwarding the other line label is used, and without labels there is no prefix.
  expect(select([group(BANK, [{}])], [], lines)[0]?.subtitlePrefix).toBe("Mavu");
  expect(select([group(BANK, [{}])])[0]?.subtitlePrefix).toBeUndefined();
});

it("takes each detail of a company from the first entry that has it", () => {
  // "First" isn't listed under BANK and gives nothing. "Second" gives the name, but its blank logo
  // address doesn't count, so the logo and its colour come from "Third".
  const providers = [
    provider({ name: "First" }, "", "Nowhere"),
    provider({ name: "Second", logo: { url: " " } }, "212-555-0101"),
    provider({ name: "Third", logo: { url: "//logos.example/3.png" }, logo_background_color: "#123456" }),
  ];
  expect(select([group(BANK, [{}])], providers)[0]).toMatchObject({
    serviceProviderName: "Second",
    serviceProviderLogoUrl: "https://logos.example/3.png",
    serviceProviderLogoBackgroundColor: "#123456",
  });
});

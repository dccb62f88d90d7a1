import type { RoutePath } from "expo-router";

type DeepLinkAction = "call" | "native-call";

interface DeepLinkParam {
  name: string;
  type: "string" | "phone";
  required: true;
  in: "path" | "query";
  description?: string;
}

interface RouteFacts {
  /** A segment that begins with ":" is a parameter. */
  pattern: string;
  auth: "required";
  category: "tab" | "settings" | "feature" | "action";
  description: string;
  params?: readonly DeepLinkParam[];
}

export type DeepLinkRoute = RouteFacts &
  ({ routerPath: RoutePath; action?: undefined } | { action: DeepLinkAction; routerPath?: undefined });

const ID: readonly DeepLinkParam[] = [{ name: "id", type: "string", required: true, in: "path" }];

const screen =
  (category: RouteFacts["category"]) =>
  (
    pattern: string,
    routerPath: RoutePath,
    description: string,
    params?: readonly DeepLinkParam[],
  ): DeepLinkRoute => ({ pattern, routerPath, auth: "required", category, description, params });

const tab = screen("tab");
const settings = screen("settings");
const feature = screen("feature");

/** Everything that a link can open. The first row that matches a path wins. */
export const ROUTES: readonly DeepLinkRoute[] = [
  tab("/dialer", "/(app)/(tabs)/dialer", "Open the dialer tab"),
  tab("/recents", "/(app)/(tabs)/recents", "Open the recents tab"),
  tab("/recents/:id", "/(app)/(tabs)/recents/[id]", "Open a specific recent call", ID),
  tab("/contacts", "/(app)/(tabs)/contacts", "Open the contacts tab"),
  tab("/voicemail", "/(app)/(tabs)/voicemail", "Open the voicemail tab"),
  tab("/voicemail/:id", "/(app)/(tabs)/voicemail/[id]", "Open a specific voicemail", ID),
  tab("/settings", "/(app)/(tabs)/settings", "Open the settings tab"),
  settings("/settings/profile", "/(app)/(tabs)/settings/profile", "Profile settings"),
  settings("/settings/appearance", "/(app)/(tabs)/settings/appearance", "Appearance settings"),
  settings("/settings/call-preferences", "/(app)/(tabs)/settings/call-preferences", "Call preferences"),
  settings("/settings/privacy", "/(app)/(tabs)/settings/privacy", "Privacy settings"),
  settings("/settings/transcripts", "/(app)/(tabs)/settings/transcripts", "Transcripts history"),
  settings("/settings/language-tone", "/(app)/(tabs)/settings/language-tone", "Language & tone settings"),
  settings("/settings/tone", "/(app)/(tabs)/settings/tone", "Tone picker"),
  settings(
    "/settings/phone-number",
    "/(app)/(tabs)/settings/phone-number",
    "Phone number / call-forwarding settings",
  ),
  settings("/settings/live-transcribe", "/(app)/(tabs)/settings/live-transcribe", "Live transcribe settings"),
  settings("/settings/voicemail-greeting", "/(app)/(tabs)/settings/voicemail-greeting", "Voicemail greeting"),
  settings("/settings/support", "/(app)/support", "Support / help center"),
  settings("/settings/faq", "/(app)/(tabs)/settings/faq", "FAQ"),
  feature("/live-transcribe", "/(app)/live-transcribe", "Live transcribe"),
  feature("/delete-account", "/(app)/delete-account/feedback", "Delete account flow"),
  feature(
    "/delete-account/feedback",
    "/(app)/delete-account/feedback",
    "Delete account — feedback step (entry)",
  ),
  feature("/call-forwarding", "/(app)/call-forwarding", "Call forwarding modal flow"),
  feature("/call-forwarding/enable", "/(app)/call-forwarding/enable", "Enable call forwarding directly"),
  feature("/call-forwarding/disable", "/(app)/call-forwarding/disable", "Disable call forwarding directly"),
  feature("/rate-us", "/(app)/rate-us", "In-app rate-us sheet"),
  {
    pattern: "/call",
    action: "call",
    auth: "required",
    category: "action",
    description: "Start an outbound call",
    params: [
      {
        name: "number",
        type: "phone",
        required: true,
        in: "query",
        description: "E.164 phone number, such as +12125550100",
      },
    ],
  },
  {
    pattern: "/native-call/:number",
    action: "native-call",
    auth: "required",
    category: "action",
    description: "Show a call already started by the native dialer integration",
    params: [
      {
        name: "number",
        type: "phone",
        required: true,
        in: "path",
        description: "Phone number from the native system dialer",
      },
    ],
  },
  settings("/support", "/(app)/support", "Open support"),
];

/** Prefixes of a former app's links. The first that fits is replaced, so a longer one stands before its beginning. */
export const LEGACY_REWRITES: readonly (readonly [former: string, replacement: string])[] = [
  ["/screen/call-connecting-rtc", "/native-call"],
  ["/screen/dialer", "/dialer"],
  ["/screen/recents", "/recents"],
  ["/screen/contacts", "/contacts"],
  ["/screen/phonebook", "/contacts"],
  ["/screen/voicemail", "/voicemail"],
  ["/screen/settings/profile", "/settings/profile"],
  ["/screen/settings/appearance", "/settings/appearance"],
  ["/screen/settings/call", "/settings/call-preferences"],
  ["/screen/settings/number/linking", "/call-forwarding"],
  ["/screen/settings/number", "/settings/phone-number"],
  ["/screen/settings/language-tone", "/settings/language-tone"],
  ["/screen/settings/language", "/settings/language-tone"],
  ["/screen/settings/tone", "/settings/tone"],
  ["/screen/settings/quick-replies", "/settings"],
  ["/screen/settings/transcripts", "/settings/transcripts"],
  ["/screen/settings/privacy-consents", "/settings/privacy"],
  ["/screen/settings", "/settings"],
];

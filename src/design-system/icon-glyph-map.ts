/*
 * Describes the icon font to the code: which characters make up an icon, in what colours and how
 * wide. Code points are not written down for the named icons but counted out in list order when
 * the module loads, one for each layer, so the list, the layer colours and the compiled font must
 * change together. Tab icons have fixed code points of their own. The font's digest travels with
 * the map, which lets a test tell whether the two belong together.
 */
import { FONT_DIGEST } from "./icon-font-digest";

/** In the font's code-point order: a new icon goes to the end, or every glyph after it moves. */
const ICON_NAMES = [
  "add-contact",
  "alert-bubble",
  "arrow-down",
  "arrow-from-top-to-left",
  "arrow-left",
  "asterisk",
  "backspace",
  "block",
  "book",
  "call-back",
  "captions-bubble-filled",
  "captions-bubble-outline",
  "captions-disabled",
  "car",
  "check",
  "checklist",
  "chevron-down",
  "chevron-left",
  "chevron-right",
  "chevron-up",
  "circle-questionmark",
  "clear-circle",
  "consent",
  "contacts",
  "content-copy",
  "device",
  "dial",
  "directions",
  "document",
  "ear",
  "ellipsis",
  "empty-contacts",
  "error-circle",
  "fcc-seal",
  "form-seal",
  "headphones",
  "hearing-device",
  "info-filled",
  "keyboard",
  "link",
  "location-pin-solid",
  "location-pin",
  "location",
  "lock",
  "lt-mic",
  "lt-pause",
  "lt-transcribe",
  "microphone",
  "minus",
  "more-vertical",
  "mute",
  "no-connection",
  "no-wifi",
  "onboarding-outcome-general",
  "onboarding-outcome-location",
  "onboarding-outcome-vpn",
  "onboarding-outcome-waitlist",
  "open-in-new",
  "palette",
  "pause-circle",
  "pause",
  "pencil",
  "phone-add",
  "phone-check",
  "phone-filled",
  "phone-hangup",
  "phone",
  "play",
  "plus",
  "pointing-hand",
  "referral-imessage",
  "referral-star-big",
  "referral-star-medium",
  "referral-star-small",
  "referral-wave-hand",
  "reset",
  "rotate-ccw",
  "mavu-logo",
  "search",
  "send",
  "service-provider-facebook",
  "service-provider-instagram",
  "service-provider-website",
  "service-provider-x",
  "settings-accessibility",
  "settings-appearance",
  "settings-demo-call",
  "settings-faq",
  "settings-live-transcribe",
  "settings-log-out",
  "settings-number",
  "settings-privacy",
  "settings-rate",
  "settings-support",
  "settings-tell-a-friend",
  "settings-transcripts",
  "settings-tutorial",
  "settings-voicemail",
  "share",
  "shield-check",
  "shield-keyhole",
  "sort",
  "speaker-2",
  "speaker-3",
  "speaker-bluetooth",
  "speaker",
  "star-filled",
  "star",
  "stickers",
  "thumbs-down",
  "thumbs-up",
  "toast-error",
  "toast-info",
  "toast-success-filled",
  "toast-success",
  "toast-warning",
  "transcribe-mic-icon",
  "translate",
  "trash-2",
  "trash",
  "user-circle",
  "user",
  "users",
  "warning-chat",
  "wave",
  "x",
] as const;

export type MavuIconName = (typeof ICON_NAMES)[number];

/** A colour, "currentColor", or a slot ("#000001", "#000002") that is filled from the list of colours given. */
type IconLayer = readonly [codePoint: number, color: string];
/**
 * The layers of an icon share this one advance width, given in font units.
 */
export type IconGlyph = readonly [advanceWidth: number, layers: readonly IconLayer[]];

/**
 * An icon without an entry in WIDTHS is a full em wide; "chevron-left" at 355 takes 355 / 1024,
 * about 0.35 em.
 */
const UNITS_PER_EM = 1024;
/**
 * Counting starts here and has to stay below 0xea00, where the tab icons begin. The last icon,
 * "x", is at 0xe98b, which leaves 116 code points.
 */
const FIRST_CODE_POINT = 0xe900;

const WIDTHS: Partial<Record<MavuIconName, number>> = {
  "chevron-left": 355,
  "fcc-seal": 1152,
  "location-pin-solid": 805,
  "location-pin": 886,
  palette: 1264,
  "referral-wave-hand": 954,
  reset: 866,
  "mavu-logo": 958,
  stickers: 7569,
  wave: 1097,
};

/** Bottom layer first. */
const LAYER_COLORS: Partial<Record<MavuIconName, readonly string[]>> = {
  backspace: ["#E8E6E5", "#373532"],
  "settings-live-transcribe": ["#000001", "#000002"],
  stickers: [
    "#E9CEFF",
    "white",
    "#FFDD8F",
    "#242549",
    "#B4E2FF",
    "#242549",
    "#A5D2AF",
    "white",
    "#FED0B8",
    "#242549",
  ],
  "toast-success-filled": ["#009A5A", "white"],
  "transcribe-mic-icon": ["#000001", "#000002"],
  wave: ["#FFC78A", "#CA59CC"],
};

/**
 * Gives out code points one after another, as many to an icon as it has layers. The six icons
 * before "backspace" take 0xe900 to 0xe905, its two layers take 0xe906 and 0xe907, and "block"
 * follows at 0xe908. Adding a layer to an icon therefore moves all the icons after it, just as
 * inserting a name would.
 */
function layGlyphs(): Record<MavuIconName, IconGlyph> {
  // Shared by all the calls of glyph below, which makes their order significant: names must be
  // mapped in list order, and layers from the bottom up.
  let codePoint = FIRST_CODE_POINT;
  const glyph = (name: MavuIconName): IconGlyph => [
    WIDTHS[name] ?? UNITS_PER_EM,
    (LAYER_COLORS[name] ?? ["currentColor"]).map((color) => [codePoint++, color] as const),
  ];
  // Object.fromEntries forgets which keys it was given; the cast restores them and holds because
  // every name is mapped.
  return Object.fromEntries(ICON_NAMES.map((name) => [name, glyph(name)])) as Record<MavuIconName, IconGlyph>;
}

/** What the icon font holds: for every icon its advance width and its stacked glyphs. */
export const ICON_GLYPH_MAP = {
  font: { f: "MavuIcons", u: UNITS_PER_EM, z: 1020, s: FIRST_CODE_POINT, h: FONT_DIGEST },
  icons: layGlyphs(),
} as const;

/** The tab bar's drawables, in the same font behind the named icons. */
export const TAB_ICON_CODE_POINTS = {
  ic_tab_recents: 0xea00,
  ic_tab_contacts: 0xea01,
  ic_tab_dialer: 0xea02,
  ic_tab_voicemail: 0xea03,
  ic_tab_settings: 0xea04,
} as const;

export type TabIconName = keyof typeof TAB_ICON_CODE_POINTS;

/** An icon as a character of the icon font, for native text controls that take no element. */
export function iconCharacter(name: MavuIconName): { fontFamily: string; character: string } {
  // Takes the bottom layer alone, since a single character cannot stack: "stickers" yields 0xe96e
  // and loses its other nine layers. Icons with one layer come through whole. The fallback answers
  // the type, which allows an empty list, though layGlyphs gives every icon at least one layer.
  const codePoint = ICON_GLYPH_MAP.icons[name][1][0]?.[0] ?? FIRST_CODE_POINT;
  return { fontFamily: ICON_GLYPH_MAP.font.f, character: String.fromCodePoint(codePoint) };
}

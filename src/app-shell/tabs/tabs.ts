import type { MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import type { SFSymbolIcon } from "expo-router/unstable-native-tabs";
import type { TabIconName } from "#/src/design-system/icon-glyph-map";
import type { TabName } from "#/src/foundation/navigation-memory";

export interface Tab {
  name: TabName;
  label: MessageDescriptor;
  symbol: SFSymbolIcon["sf"];
  drawable: TabIconName;
  background: "beige-weakest" | "neutral-strongest";
  /** The dialer lays its keypad out by itself. */
  disableAutomaticContentInsets?: boolean;
}

export interface TabNavigatorProps {
  badges: Partial<Record<TabName, string>>;
}

export const TABS: readonly Tab[] = [
  {
    name: "recents",
    label: msg`Recents`,
    symbol: { default: "clock", selected: "clock.fill" },
    drawable: "ic_tab_recents",
    background: "beige-weakest",
  },
  {
    name: "contacts",
    label: msg`Contacts`,
    symbol: { default: "person.crop.circle", selected: "person.crop.circle.fill" },
    drawable: "ic_tab_contacts",
    background: "beige-weakest",
  },
  {
    name: "dialer",
    label: msg`Dialer`,
    symbol: { default: "circle.grid.3x3", selected: "circle.grid.3x3.fill" },
    drawable: "ic_tab_dialer",
    background: "beige-weakest",
    disableAutomaticContentInsets: true,
  },
  {
    name: "voicemail",
    label: msg`Voicemail`,
    symbol: "recordingtape",
    drawable: "ic_tab_voicemail",
    background: "beige-weakest",
  },
  {
    name: "settings",
    label: msg`Settings`,
    symbol: { default: "gearshape", selected: "gearshape.fill" },
    drawable: "ic_tab_settings",
    background: "neutral-strongest",
  },
];

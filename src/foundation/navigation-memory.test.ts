/*
 * Checks that the last tab and contacts segment are remembered, replaced by defaults when unknown,
 * and cleared together. The tests share one store that isn't emptied between them, so each writes
 * the values it relies on.
 */
import { expect, it } from "vitest";
import { openKeyValue } from "#/src/platform/key-value";
import {
  clearLastTab,
  getLastContactsSegment,
  getLastTab,
  rememberTab,
  setLastContactsSegment,
} from "./navigation-memory";

/**
 * Opened under the module's own name, to plant values that its typed setters wouldn't take.
 */
const memory = openKeyValue("mavu.navigation");

it("remembers the tab, and no other screen that is called like one", () => {
  rememberTab(["(app)", "(tabs)", "dialer"]);
  rememberTab(["(app)", "live-transcribe", "settings"]);
  rememberTab(["(app)", "settings", "transcripts", "[id]"]);
  // Nothing follows "(tabs)" here, so there is no tab to store and "dialer" stays.
  rememberTab(["(app)", "(tabs)"]);
  expect(getLastTab()).toBe("dialer");
  rememberTab(["(app)", "(tabs)", "contacts", "(details)", "contact", "[phoneNumber]"]);
  expect(getLastTab()).toBe("contacts");
});

it("falls back to the first tab and segment for what it doesn't know", () => {
  memory.set("last-active-tab", "favorites");
  // A valid tab but not a contacts segment, so it must be refused here.
  memory.set("last-contacts-segment", "recents");
  expect([getLastTab(), getLastContactsSegment()]).toEqual(["recents", "contacts"]);
});

it("forgets both at sign-out", () => {
  rememberTab(["(app)", "(tabs)", "voicemail"]);
  setLastContactsSegment("favorites");
  expect([getLastTab(), getLastContactsSegment()]).toEqual(["voicemail", "favorites"]);
  clearLastTab();
  expect([getLastTab(), getLastContactsSegment()]).toEqual(["recents", "contacts"]);
});

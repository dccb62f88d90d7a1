// @vitest-environment jsdom
import { renderHook, waitFor } from "@testing-library/react";
import { expect, it } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { useSettingsBanners } from "./use-settings-banners";

interface Facts {
  signed: number[];
  preference?: string;
  forwarding?: boolean | null;
  country?: string;
  identity?: string;
}

const FORMS = [
  { id: 1, name: "IP CTS" },
  { id: 2, name: "IP Relay" },
];

const CERTIFY = (form: string) => [true, form, false];
const OFFER = [false, null, true];
const NOTHING = [false, null, false];

it.each<[string, Facts, unknown[]]>([
  ["unsigned", { signed: [] }, CERTIFY("IP CTS")],
  ["signed for the other service", { signed: [2] }, CERTIFY("IP CTS")],
  ["typing, unsigned", { signed: [1], preference: "typing" }, CERTIFY("IP Relay")],
  ["signed", { signed: [1] }, OFFER],
  ["signed, forwarding never set up", { signed: [1], forwarding: null }, OFFER],
  ["signed, forwarding not told", { signed: [1], forwarding: undefined }, NOTHING],
  ["signed and forwarded", { signed: [1], forwarding: true }, NOTHING],
  ["abroad, unsigned", { signed: [], country: "CA" }, OFFER],
  ["a demo account", { signed: [], identity: "demo-account" }, NOTHING],
])("asks one thing at most: %s", async (_who, facts, banners) => {
  const { signed, preference = "speaking", country = "US", identity = "deaf" } = facts;
  const forwarding = "forwarding" in facts ? facts.forwarding : false;
  const { wrapper, queryClient } = createTestBackend({
    "GET /users/me": { country_code: country, settings: { identity } },
    "GET /settings": { communication_preference: preference, call_forwarding_enabled: forwarding },
    "GET /compliance/forms": { forms: FORMS },
    "GET /compliance/consents": {
      consents: signed.map((form_id) => ({ form_id, created_at: "2026-01-01T00:00:00Z" })),
    },
  });
  const { result } = renderHook(() => useSettingsBanners(), { wrapper });
  expect(Object.values(result.current)).toEqual(NOTHING);
  await waitFor(() => {
    expect(queryClient.isFetching()).toBe(0);
    expect(Object.values(result.current)).toEqual(banners);
  });
});

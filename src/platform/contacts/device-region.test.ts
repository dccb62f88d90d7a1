import { expect, it, vi } from "vitest";
import { deviceRegion } from "./device-region.ts";

const phone = vi.hoisted(() => ({ getLocales: vi.fn(() => [{ regionCode: "US" }]) }));
vi.mock("expo-localization", () => phone);

it("asks the phone once, and again when its user comes back", () => {
  for (let number = 0; number < 500; number++) expect(deviceRegion()).toBe("US");
  expect(phone.getLocales).toHaveBeenCalledOnce();
  phone.getLocales.mockReturnValue([{ regionCode: "MX" }]);
  globalThis.__phone.appState.set("background");
  globalThis.__phone.appState.set("active");
  expect(deviceRegion()).toBe("MX");
});

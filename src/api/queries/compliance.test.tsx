// @vitest-environment jsdom
import { act, renderHook, waitFor } from "@testing-library/react";
import { describe, expect, it, vi } from "vitest";
import { createTestBackend } from "../testing";
import type { ComplianceConsent, ComplianceConsentBody } from "../types";
import {
  ensureFirstUnsignedConsent,
  ensureUnsignedRequiredConsent,
  FormName,
  getComplianceSignaturesFromCache,
  getFirstUnsignedConsent,
  getUnsignedRequiredConsentForService,
  isE911Country,
  isFccCountry,
  isSupportedServiceCountry,
  transformConsentsToSignatures,
  useSignConsent,
  useUnsignedRequiredConsentForService,
  useWithdrawConsent,
} from "./compliance";
import { refetchUser } from "./user";

const FORM_IDS = { "IP CTS": 1, "IP Relay": 2 };
const record = (form_id: number, day: number, more?: Partial<ComplianceConsent>): ComplianceConsent => ({
  form_id,
  created_at: `2026-01-0${day}T00:00:00Z`,
  ...more,
});

describe("the signed forms", () => {
  it.each<[string, ComplianceConsent[], string[]]>([
    ["an acceptance without a name", [record(2, 1, { signature_name: null })], ["IP Relay"]],
    ["an unknown form", [record(9, 1)], []],
    ["only a withdrawal", [record(1, 1, { withdrew: true })], []],
    ["a withdrawal after the signature", [record(1, 1), record(1, 2, { withdrew: true })], []],
    ["the same, newest first", [record(1, 2, { withdrew: true }), record(1, 1)], []],
    ["a signature after a withdrawal", [record(1, 3), record(1, 2, { withdrew: true })], ["IP CTS"]],
  ])("%s", (_what, consents, signed) => {
    expect(Object.keys(transformConsentsToSignatures(consents, FORM_IDS))).toEqual(signed);
  });

  it("carries the name and the date", () => {
    const signatures = transformConsentsToSignatures([record(1, 1, { signature_name: "Ann" })], FORM_IDS);
    expect(signatures["IP CTS"]).toEqual({
      signed: true,
      signatureName: "Ann",
      signDate: new Date("2026-01-01T00:00:00Z"),
    });
  });
});

it("knows where which rules hold", () => {
  const rules = (code?: string) => [isFccCountry(code), isE911Country(code), isSupportedServiceCountry(code)];
  expect([" pr ", "CA", "IL", "FR", undefined].map(rules)).toEqual([
    [true, true, true],
    [false, true, true],
    [false, false, true],
    [false, false, false],
    [false, false, false],
  ]);
});

it("asks for the consent of the service where the country's rules do", () => {
  const facts = {
    countryCode: "US",
    identity: "deaf",
    requiredConsents: ["IP CTS"],
    serviceType: "ip_cts",
    signatures: {},
  };
  const ask = (changes: Partial<typeof facts>) =>
    getUnsignedRequiredConsentForService({ ...facts, ...changes });
  expect(ask({})).toBe("IP CTS");
  for (const changes of [
    { countryCode: "CA" },
    { identity: "demo-account" },
    { requiredConsents: [] },
    { serviceType: "not_chargeable" },
    { signatures: { "IP CTS": { signed: true, signDate: new Date() } } },
  ]) {
    expect(ask(changes)).toBeNull();
  }
  expect(getFirstUnsignedConsent(["IP Relay Porting Request", "IP Relay"], {})).toBe("IP Relay");
});

describe("signing and withdrawing", () => {
  function setUp() {
    const consents: ComplianceConsent[] = [];
    let isReadable = true;
    let losesAnswers = false;
    const backend = createTestBackend({
      "GET /users/me": () => {
        if (!isReadable) throw new TypeError("Failed to fetch");
        return {
          id: "u",
          country_code: "US",
          service_type: "ip_cts",
          required_consents: consents.at(-1)?.withdrew === false ? [] : ["IP CTS"],
          settings: { identity: "deaf" },
        };
      },
      "GET /compliance/forms": { forms: Object.entries(FORM_IDS).map(([name, id]) => ({ name, id })) },
      "GET /compliance/consents": () => {
        if (!isReadable) throw new TypeError("Failed to fetch");
        return { consents };
      },
      "POST /compliance/consent": async (request: Request) => {
        const { form_id, withdrew, signature_name }: ComplianceConsentBody = await request.json();
        consents.push(record(Number(form_id), consents.length + 1, { withdrew, signature_name }));
        if (losesAnswers) throw new TypeError("Failed to fetch");
      },
    });
    const { result } = renderHook(
      () => ({
        missing: useUnsignedRequiredConsentForService(),
        sign: useSignConsent(),
        withdrawal: useWithdrawConsent(),
      }),
      { wrapper: backend.wrapper },
    );
    const breakReading = () => {
      isReadable = false;
    };
    const loseAnswers = () => {
      losesAnswers = true;
    };
    return { ...backend, result, breakReading, loseAnswers };
  }

  it("lets calls through once signed, and no longer once withdrawn", async () => {
    const { result, sent, breakReading } = setUp();
    expect(result.current.missing).toEqual({ data: null, isLoading: true });
    await waitFor(() => expect(result.current.missing).toEqual({ data: "IP CTS", isLoading: false }));
    expect(await ensureFirstUnsignedConsent()).toBe("IP CTS");

    await act(() =>
      result.current.sign.mutateAsync({ body: { form_id: 1, signature_name: "Ann", withdrew: false } }),
    );
    expect(getComplianceSignaturesFromCache()).toMatchObject({ "IP CTS": { signatureName: "Ann" } });
    expect(await ensureUnsignedRequiredConsent(FormName.IP_CTS)).toBeNull();
    await waitFor(() => expect(result.current.missing.data).toBeNull());
    await act(refetchUser);

    breakReading();
    act(() => result.current.withdrawal.withdraw(FormName.IP_CTS));
    await waitFor(() => expect(result.current.missing.data).toBe("IP CTS"));
    expect(getComplianceSignaturesFromCache()).toEqual({});
    expect(await ensureUnsignedRequiredConsent(FormName.IP_CTS)).toBe("IP CTS");
    expect(sent.findLast(({ line }) => line.startsWith("POST"))?.body).toEqual({
      form_id: 1,
      signature_name: "Ann",
      withdrew: true,
    });
  });

  it("counts what the service has taken, though its answer was lost", async () => {
    const { result, loseAnswers } = setUp();
    loseAnswers();
    await waitFor(() => expect(result.current.missing).toEqual({ data: "IP CTS", isLoading: false }));
    result.current.sign.mutate({ body: { form_id: 1, signature_name: "Ann", withdrew: false } });
    await waitFor(() => expect(result.current.missing.data).toBeNull());
    await act(refetchUser);
    act(() => result.current.withdrawal.withdraw(FormName.IP_CTS));
    await waitFor(() => expect(result.current.missing.data).toBe("IP CTS"));
    expect(getComplianceSignaturesFromCache()).toEqual({});
  });

  it("withdraws nothing before the forms are known", () => {
    const { result, lines } = setUp();
    const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
    expect(result.current.withdrawal.canWithdraw("")).toBe(false);
    result.current.withdrawal.withdraw(FormName.IP_CTS);
    expect(warn).toHaveBeenCalledOnce();
    expect(lines()).not.toContain("POST /compliance/consent");
  });
});

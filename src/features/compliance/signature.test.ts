import { expect, it } from "vitest";
import { FormName } from "#/src/api/compliance-rules";
import { getConsentStatement } from "./consent-statements";
import { getSignatureValidationError, normalizeSignature } from "./signature";

const name = (length: number) => `Ada ${"b".repeat(length - 4)}`;

it.each([
  [" \t\n\u00a0", "Sign using your full name."],
  ["  Ada ", "Sign using your first and last name."],
  ["Ada9", "Signature can't include numbers."],
  [`${name(60)} 9`, "Signature can't include numbers."],
  [name(50), "Signature must be under 50 characters."],
  [`  Ada   ${"b".repeat(45)} `, undefined],
  ["A\tB", undefined],
  ["Zoë O'Neill-Łuk", undefined],
])("judges the signature %j", (text, error) => {
  expect(getSignatureValidationError(text)).toBe(error);
});

it("sends a signature without surplus white space", () => {
  expect(normalizeSignature("\u3000Ada \n\t Moreno\u2028")).toBe("Ada Moreno");
});

it("shows the certification for captioned calls alone", () => {
  const shape = (form: string) => {
    const { heading, items, listStyle } = getConsentStatement(form);
    return [heading?.message, listStyle, items[0]?.key, items.length];
  };
  expect(shape(FormName.IP_CTS)).toEqual([
    "I certify under penalty of perjury that:",
    "numbered",
    "hearing-loss",
    4,
  ]);
  expect(shape(FormName.IP_RELAY)).toEqual([undefined, "bullet", "disability-requirement", 4]);
});

// @vitest-environment jsdom
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { render } from "@testing-library/react";
import { expect, it } from "vitest";
import { ContactRow } from "./contact-row";

it.each([
  ["Ann", "Lee", "Ann Lee"],
  ["", "", "Corner Pharmacy"],
])("names a contact with the names '%s' and '%s'", (firstName, lastName, name) => {
  const contact = { id: "1", name, firstName, lastName, initials: "", phoneNumber: "+12125550123" };
  const { container } = render(
    <I18nProvider i18n={i18n}>
      <ContactRow contact={contact} onCall={() => {}} />
    </I18nProvider>,
  );
  expect(container.textContent).toContain(name);
});

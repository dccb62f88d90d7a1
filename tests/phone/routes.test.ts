import { readdirSync } from "node:fs";
import { expect, test } from "vitest";
import { createUser } from "../journeys/session";
import { phoneForEachTest } from "./phone";

const startPhone = phoneForEachTest();

/** The address of every screen, with something in the place of its parameters. */
const addresses = readdirSync("routes", { recursive: true, encoding: "utf8" })
  .filter((file) => file.endsWith(".tsx") && !/_layout|\+/.test(file))
  .map(
    (file) =>
      `/${file
        .replace(/\.tsx$/, "")
        .replace(/\([^)]*\)\/?/g, "")
        .replace(/\/?index$/, "")}`,
  )
  .map((address) => address.replace("[phoneNumber]", "+19175550142").replace(/\[\w+\]/, "1"));

test("every screen opens", async () => {
  const phone = await startPhone({ user: await createUser() });
  await phone.see("Lakeside Clinic");
  for (const address of new Set(addresses)) {
    await phone.go(address);
    expect(phone.texts(), address).not.toContain("Something went wrong");
  }
});

/**
 * A picture of one page of the running app:
 *   npm run look -- /dialer [--dark] [--scale 2] [--out picture.png] [--wait 500] [--as +12125550123] [--base http://localhost:8081]
 * `--as` signs in at SERVICE_URL, http://localhost:8787.
 */
import { parseArgs } from "node:util";
import { launchBrowser, PHONE } from "../harness/browser.ts";
import { signIn } from "../harness/session.ts";

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    dark: { type: "boolean" },
    scale: { type: "string" },
    out: { type: "string", default: ".local/look.png" },
    wait: { type: "string", default: "800" },
    base: { type: "string", default: "http://localhost:8081" },
    full: { type: "boolean" },
    /** Signs this phone number in first. */
    as: { type: "string" },
  },
});

const browser = await launchBrowser();
const context = await browser.newContext({ ...PHONE, colorScheme: values.dark ? "dark" : "light" });
if (values.scale) await context.addInitScript(`globalThis.__fontScale = ${Number(values.scale)}`);
if (values.as) await signIn(context, values.as);
const page = await context.newPage();
page.on("console", (message) => {
  if (message.type() === "error") console.error(message.text().slice(0, 600));
});
page.on("pageerror", (error) => console.error(error.message.slice(0, 600)));
await page.goto(new URL(positionals[0] ?? "/", values.base).href, { waitUntil: "load", timeout: 120_000 });
await page.waitForTimeout(Number(values.wait));
await page.screenshot({ path: values.out, fullPage: values.full });
await browser.close();
console.log(values.out);

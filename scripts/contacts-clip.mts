/**
 * Draws the clip that shows how the contacts are allowed, and the phones around it, into assets: `npx tsx
 * scripts/contacts-clip.mts` after a change here. Needs ffmpeg.
 */
import { mkdirSync } from "node:fs";
import { join } from "node:path";
import { launchBrowser } from "../harness/browser.ts";
import { drawing, FONT_FACES, recordClip } from "./record-clip.mts";

const root = join(import.meta.dirname, "..");

/**
 * The order sets the timing: each row appears 0.13 s after the one above. The tenth is complete at
 * 3.3 + 9 × 0.13 = 4.47 s, well before all fade at 5.7 s. Beyond 19 people the last would still be
 * appearing when the fading begins.
 */
const PEOPLE = [
  ["Amara Diallo", "#fbcfe8"],
  ["Ben Castillo", "#d1dfff"],
  ["Dr. Okafor", "#fad8c8"],
  ["Grandma Rose", "#ffebd4"],
  ["Jonah Whitfield", "#d4edda"],
  ["Leila Haddad", "#e9e1ff"],
  ["Mei Tanaka", "#ffefb3"],
  ["Noah Lindqvist", "#e8e6e5"],
  ["Priya Raman", "#fbcfe8"],
  ["Tessa Vega", "#d1dfff"],
];

/**
 * "Amara Diallo" becomes "AD", and "Dr. Okafor" just "O". `\w` knows only unaccented letters, so
 * an accented one would stay in the circle as it is.
 */
const initials = (name: string) => name.replace(/^Dr\. /, "").replace(/(\w)\w* ?/g, "$1");

/**
 * `draw(t)` sets all that moves from the second `t` alone, so a frame doesn't depend on those
 * before it. The prompt appears from 0.4 to 0.8, the finger rises until 2.1 and presses around
 * 2.4, the prompt is gone at 2.9, and then names replace the grey placeholders. At 0 and at 6 the
 * picture is the same, with no prompt, placeholders only and the finger 40 px below the edge, so
 * the clip can repeat without a jump. `target` is measured once, before `draw` first scales the
 * prompt, and so at full size.
 */
const contactsPage = `
<style>
  ${FONT_FACES}
  * { box-sizing: border-box; margin: 0 }
  body { background: #faf5f2; color: #1c1a19; font: 17px Inter, sans-serif; overflow: hidden }
  header { display: flex; align-items: center; padding: 62px 22px 18px; font-size: 29px; font-weight: 600 }
  .camera { position: absolute; top: 16px; left: 50%; width: 16px; height: 16px; margin-left: -8px;
    border-radius: 50%; background: #1c1a19 }
  .person { display: flex; align-items: center; gap: 15px; height: 70px; padding: 0 22px; position: relative }
  .person i { width: 44px; height: 44px; border-radius: 50%; flex: none; display: flex; align-items: center;
    justify-content: center; font: 600 15px Inter; color: #373532 }
  .person b { font-weight: 400 }
  .person svg { width: 22px; height: 22px; margin-left: auto }
  .person svg path { fill: #f36d00 }
  .waiting { position: absolute; inset: 0 22px; display: flex; align-items: center; gap: 15px }
  .waiting::before { content: ""; width: 44px; height: 44px; border-radius: 50%; background: #eee7e1 }
  .waiting::after { content: ""; width: 130px; height: 13px; border-radius: 7px; background: #eee7e1 }
  #veil { position: absolute; inset: 0; background: #0006; display: flex; align-items: center; padding: 26px }
  #prompt { width: 100%; background: #fff; border-radius: 30px; padding: 26px 22px 22px; text-align: center;
    font-size: 19px; line-height: 27px }
  #prompt svg { width: 32px; height: 32px; margin-bottom: 12px }
  #prompt svg path { fill: #1f5cff }
  #prompt div { margin-top: 7px; background: #f3f2f2; border-radius: 16px; font: 600 17px/50px Inter }
  #prompt p { margin-bottom: 20px }
  #finger { position: absolute; left: 50%; width: 54px; height: 54px; margin: -27px; border-radius: 50%;
    background: #1f5cff; opacity: .4 }
</style>
<div class="camera"></div>
<header>Contacts</header>
${PEOPLE.map(
  ([
    name = "",
    color,
  ]) => `<div class="person"><i style="background: ${color}">${initials(name)}</i><b>${name}</b>
  ${drawing("phone")}<span class="waiting"></span></div>`,
).join("")}
<div id="veil"><div id="prompt">${drawing("contacts")}
  <p>Allow <b>Mavu</b> to access your contacts?</p><div id="allow">Allow</div><div>Don’t allow</div></div></div>
<div id="finger"></div>
<script>
  const byId = (id) => document.getElementById(id);
  const ease = (from, to, t) => { const x = Math.min(1, Math.max(0, (t - from) / (to - from))); return x * x * (3 - 2 * x) };
  const people = [...document.querySelectorAll(".person")];
  const target = byId("allow").getBoundingClientRect();
  function draw(t) {
    const asked = ease(0.4, 0.8, t) - ease(2.6, 2.9, t);
    byId("veil").style.opacity = asked;
    byId("prompt").style.transform = "scale(" + (0.94 + 0.06 * asked) + ")";
    people.forEach((person, index) => {
      const known = ease(2.9 + index * 0.13, 3.3 + index * 0.13, t) - ease(5.7, 6, t);
      for (const part of person.children) part.style.opacity = part.className === "waiting" ? 1 - known : known;
    });
    const press = Math.max(1 - Math.abs(t - 2.4) / 0.2, 0);
    byId("allow").style.background = press > 0 ? "#dcdad8" : "";
    const y = innerHeight + 40 + (target.top + target.height / 2 - innerHeight - 40) * (ease(1.2, 2.1, t) - ease(2.7, 3.4, t));
    Object.assign(byId("finger").style, { top: y + "px", transform: "scale(" + (1 - press * 0.3) + ")" });
  }
</script>`;

/** `bezel` is measured from each edge of the picture to the phone's screen: top, right, bottom, left. */
const PHONES = {
  android: { width: 534, height: 1136, bezel: [17, 20, 17, 17], corner: 30, buttons: 3 },
  ios: { width: 548, height: 1136, bezel: [14, 18, 16, 19], corner: 61, buttons: 2 },
};

/** The phone with its screen cut out. */
const framePage = ({ bezel, corner, buttons }: (typeof PHONES)["android"]) => {
  const [top = 0, right = 0, bottom = 0, left = 0] = bezel;
  // The rim is part of the measured bezel, so the inner border is thinner by it, and on the right
  // by the buttons too. On Android the right side is 3 of buttons, 3 of rim and 14 of border, the
  // 20 in `bezel`. The corners shrink likewise: 47 outside, 44 within the rim, and 30 at the
  // screen, which is `corner`.
  const rim = 3;
  // The buttons come before the rim, which is painted over them. They are one pixel wider than the
  // strip left free for them, so no gap shows between button and rim.
  return `
<style>
  * { box-sizing: border-box; margin: 0 }
  body { height: 100vh; position: relative }
  div { position: absolute }
  #rim { inset: 0 ${buttons}px 0 0; border: ${rim}px solid #6e6a65; border-radius: ${corner + top}px }
  #bezel { inset: 0; border: solid #1c1a19; border-radius: ${corner + top - rim}px;
    border-width: ${top - rim}px ${right - rim - buttons}px ${bottom - rim}px ${left - rim}px }
  .button { right: 0; width: ${buttons + 1}px; border-radius: 0 3px 3px 0; background: #534f4c }
</style>
<div class="button" style="top: 22%; height: 10%"></div><div class="button" style="top: 36%; height: 6%"></div>
<div id="rim"><div id="bezel"></div></div>`;
};

/**
 * One browser serves both the frames and the clip, and is closed only after the last of them.
 */
const browser = await launchBrowser();
const frames = join(root, "assets/images/frames");
mkdirSync(frames, { recursive: true });
for (const [platform, phone] of Object.entries(PHONES)) {
  // The viewport has the size of the picture, as `framePage` fills the whole height and width of
  // its page.
  const page = await browser.newPage({ viewport: { width: phone.width, height: phone.height } });
  await page.setContent(framePage(phone));
  // Nothing is painted in the screen's opening or outside the round corners; `omitBackground`
  // keeps those parts transparent, where the page would otherwise be white.
  await page.screenshot({ path: join(frames, `${platform}.png`), omitBackground: true });
  await page.close();
}
// `seconds` belongs to the times in `draw`: a shorter clip would cut off the fading that ends at
// 6. The size has nearly the proportions of the Android frame's opening, which is 497 by 1102.
await recordClip(browser, {
  name: "contact_sync_android",
  width: 360,
  height: 800,
  seconds: 6,
  page: contactsPage,
});
await browser.close();

/**
 * Draws the clips that show how a permission is allowed in the phone's settings, into assets/videos: `npx tsx
 * scripts/permission-clips.mts` after a change here. Needs ffmpeg.
 */
import { launchBrowser } from "../harness/browser.ts";
import { drawing, FONT_FACES, recordClip } from "./record-clip.mts";

const SCHEMES = {
  light: { page: "#f3f2f2", card: "#ffffff", text: "#1c1a19", faint: "#8a847e", accent: "#1f5cff" },
  dark: { page: "#0e0d0d", card: "#2f2d2b", text: "#f3f2f2", faint: "#a19d98", accent: "#7ea1ff" },
};

/** `top` is the height left empty above the drawing: screens may cut off the upper part of a portrait clip. */
const CLIPS = [
  { permission: "Microphone", icon: "microphone", width: 480, height: 480, top: 34 },
  { permission: "Location", icon: "location-pin", width: 432, height: 768, top: 230 },
];

type Clip = (typeof CLIPS)[number];

const pageOf = ({ permission, icon, top }: Clip, look: (typeof SCHEMES)["light"]) => `
<style>
  ${FONT_FACES}
  * { box-sizing: border-box; margin: 0 }
  body { background: ${look.page}; color: ${look.text}; font: 20px Inter, sans-serif; overflow: hidden }
  section { position: absolute; inset: 0; padding: ${top}px 26px 0; background: ${look.page} }
  h1 { font-size: 28px; font-weight: 600; margin-bottom: 20px }
  h2 { font-size: 17px; font-weight: 400; color: ${look.faint}; margin: 0 0 14px 4px }
  .row { display: flex; align-items: center; gap: 18px; background: ${look.card}; border-radius: 20px;
    padding: 20px; margin-bottom: 8px; min-height: 76px }
  .row svg { width: 30px; height: 30px; flex: none }
  .row path { fill: ${look.accent} }
  .row small { display: block; font-size: 16px; color: ${look.faint}; margin-top: 2px }
  .dot { width: 26px; height: 26px; border-radius: 50%; border: 3px solid ${look.faint}; flex: none }
  .on { border: 8px solid ${look.accent} }
  #finger { position: absolute; width: 56px; height: 56px; margin: -28px; border-radius: 50%;
    background: ${look.accent}; opacity: .4 }
</style>
<section><h1>App permissions</h1><h2>Not allowed</h2>
  <div class="row" id="permission">${drawing(icon)}<div>${permission}<small>Tap to change</small></div></div></section>
<section id="choice"><h1>${permission}</h1><h2>${permission} access for this app</h2>
  <div class="row" id="allow"><i class="dot"></i>Allow while using the app</div>
  <div class="row"><i class="dot"></i>Ask every time</div>
  <div class="row"><i class="dot on" id="refuse"></i>Don't allow</div></section>
<div id="finger"></div>
<script>
  const byId = (id) => document.getElementById(id);
  const ease = (from, to, t) => { const x = Math.min(1, Math.max(0, (t - from) / (to - from))); return x * x * (3 - 2 * x) };
  const middle = (element) => element.offsetTop + element.offsetHeight / 2;
  const allowed = byId("allow").firstChild;
  function draw(t) {
    const next = ease(1.6, 2, t) - ease(5.6, 6, t);
    byId("choice").style.transform = "translateX(" + (1 - next) * 100 + "%)";
    const isAllowed = t > 3.4 && t < 5.9;
    allowed.className = isAllowed ? "dot on" : "dot";
    byId("refuse").className = isAllowed ? "dot" : "dot on";
    const press = Math.max(1 - Math.abs(t - 1.5) / 0.2, 1 - Math.abs(t - 3.4) / 0.2, 0);
    const rest = innerHeight - 40, first = middle(byId("permission")), second = middle(byId("allow"));
    const y = rest + (first - rest) * ease(0.4, 1.2, t) + (second - first) * ease(2.2, 3.1, t)
      + (rest - second) * ease(4, 4.9, t);
    Object.assign(byId("finger").style, { left: "72%", top: y + "px", transform: "scale(" + (1 - press * 0.3) + ")" });
  }
</script>`;

const browser = await launchBrowser();
for (const clip of CLIPS) {
  const { width, height, permission } = clip;
  for (const [scheme, look] of Object.entries(SCHEMES)) {
    const name = `${permission.toLowerCase()}_permission_android_${scheme}`;
    await recordClip(browser, { name, width, height, seconds: 6, page: pageOf(clip, look) });
  }
}
await browser.close();

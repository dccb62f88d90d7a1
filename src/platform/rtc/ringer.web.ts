export interface IncomingCall {
  caller: string;
  answer(): void;
  reject(): void;
}

const BANNER = `position:fixed;z-index:2147483647;top:12px;left:12px;right:12px;max-width:420px;margin:0 auto;
padding:16px;border-radius:24px;display:flex;align-items:center;gap:12px;background:#1f2430;color:#fff;
box-shadow:0 12px 40px rgb(0 0 0/.35);font:500 16px/1.3 system-ui,sans-serif`;
const ROUND = `border:0;border-radius:24px;min-width:48px;height:48px;padding:0 18px;color:#fff;cursor:pointer;
font:600 15px system-ui,sans-serif;background:`;

function button(label: string, color: string, press: () => void): HTMLButtonElement {
  const element = document.createElement("button");
  element.textContent = label;
  element.style.cssText = ROUND + color;
  element.onclick = press;
  return element;
}

/** The phone's own incoming-call banner: it lies over the app and belongs to the system, so it has no app styles. */
export function ring({ caller, answer, reject }: IncomingCall): () => void {
  const banner = document.createElement("div");
  banner.setAttribute("role", "alertdialog");
  banner.setAttribute("aria-label", `Incoming call from ${caller}`);
  banner.style.cssText = BANNER;
  const text = document.createElement("div");
  text.style.cssText = "flex:1;min-width:0;overflow-wrap:anywhere";
  const title = document.createElement("div");
  title.textContent = caller;
  const note = document.createElement("div");
  note.textContent = "Incoming call";
  note.style.cssText = "font-size:13px;font-weight:400;opacity:.75";
  text.append(title, note);
  banner.append(text, button("Decline", "#c8342b", reject), button("Answer", "#1d7f45", answer));
  document.body.append(banner);
  return () => banner.remove();
}

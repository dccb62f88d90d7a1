interface SupportPage {
  mode: string;
  text: string;
  ticket: string;
  action: string;
  agent: string;
}

/** The messenger that the app shows in a web view; it tells the app when it is ready. */
export function supportPage(page: SupportPage): string {
  const data = JSON.stringify(page).replaceAll("<", "\\u003c");
  return `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Support</title>
<style>
  :root { color-scheme: light dark; --own: #1d5fd1; --their: light-dark(#eceef2, #2a2d34); --ink: light-dark(#16181d, #f1f2f4); --paper: light-dark(#fff, #14161a); --line: light-dark(#d7dae0, #3a3e47) }
  * { box-sizing: border-box }
  body { margin: 0; height: 100dvh; display: flex; flex-direction: column; background: var(--paper); color: var(--ink); font: 17px/1.45 system-ui, sans-serif }
  main { flex: 1; overflow: auto; padding: 20px 16px; display: flex; flex-direction: column; gap: 10px }
  h1 { font-size: 24px; margin: 0 0 4px } p { margin: 0 }
  .message { max-width: 82%; padding: 10px 14px; border-radius: 18px; background: var(--their); overflow-wrap: anywhere; white-space: pre-wrap }
  .user { align-self: flex-end; background: var(--own); color: #fff }
  .note { font-size: 14px; opacity: .75 }
  [role=alert]:not(:empty) { padding: 8px 16px; font-size: 14px; color: #c4320a }
  form { display: flex; align-items: flex-end; gap: 8px; padding: 12px 16px; border-top: 1px solid var(--line) }
  textarea { field-sizing: content; flex: 1; min-height: 48px; max-height: 160px; padding: 12px 14px; border: 1px solid var(--line); border-radius: 24px; background: transparent; color: inherit; font: inherit; resize: none }
  button { min-width: 72px; height: 48px; border: 0; border-radius: 24px; background: var(--own); color: #fff; font: 600 16px system-ui, sans-serif }
</style>
<main aria-live="polite"><h1>How can we help?</h1><p class="note">We usually answer within a few minutes.</p></main>
<p role="alert"></p>
<form><textarea aria-label="Message" placeholder="Write a message" rows="1"></textarea><button>Send</button></form>
<script>
  const page = ${data};
  const main = document.querySelector("main"), field = document.querySelector("textarea"), note = document.querySelector("[role=alert]");
  const tell = (message) => window.ReactNativeWebView ? window.ReactNativeWebView.postMessage(message) : window.parent.postMessage(message, "*");
  const writing = document.createElement("p");
  writing.className = "message agent note";
  writing.textContent = page.agent + " is writing…";
  const show = (author, text) => {
    const bubble = document.createElement("p");
    bubble.className = "message " + author;
    bubble.textContent = text;
    main.append(bubble);
    main.scrollTop = main.scrollHeight;
    return bubble;
  };
  // The app may show a page that it was given a while ago, so the page asks for what was said since.
  let sending = 0, latest = 0;
  const own = new Set();
  const read = (answer) => answer.ok ? answer.json() : undefined;
  const refresh = async () => {
    const address = page.action + "?ticket=" + page.ticket + "&after=" + latest;
    const messages = await fetch(address).then(read).catch(() => undefined);
    if (!messages || sending) return;
    for (const { id, author, text } of messages.filter(({ id }) => id > latest)) {
      if (!own.has(id)) show(author, text);
      latest = id;
    }
  };
  const send = async (text) => {
    sending += 1;
    const bubble = show("user", text);
    main.append(writing);
    main.scrollTop = main.scrollHeight;
    const body = JSON.stringify({ ticket: page.ticket, text });
    const sent = await fetch(page.action, { method: "POST", body }).then(read).catch(() => undefined);
    sending -= 1;
    writing.remove();
    if (sent) {
      own.add(sent.id);
      return refresh();
    }
    bubble.remove();
    if (!field.value) field.value = text;
    note.textContent = "Your message wasn't sent. Please try again.";
  };
  const polling = setInterval(refresh, 3000);
  window.Intercom = (command) => command === "shutdown" && clearInterval(polling);
  document.querySelector("form").addEventListener("submit", (event) => {
    event.preventDefault();
    const text = field.value.trim();
    field.value = note.textContent = "";
    if (text) send(text);
  });
  refresh().then(() => {
    if (page.mode === "startConversation" && page.text) send(page.text);
    else if (!field.value) field.value = page.text;
  });
  tell("intercom-ready");
</script>
</html>`;
}

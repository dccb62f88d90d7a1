interface SupportPage {
  mode: string;
  text: string;
  ticket: string;
  action: string;
  agent: string;
  messages: { author: "user" | "agent"; text: string }[];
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
  :root { color-scheme: light dark; --own: #1d5fd1; --their: #eceef2; --ink: #16181d; --paper: #fff; --line: #d7dae0 }
  @media (prefers-color-scheme: dark) { :root { --their: #2a2d34; --ink: #f1f2f4; --paper: #14161a; --line: #3a3e47 } }
  * { box-sizing: border-box }
  body { margin: 0; height: 100dvh; display: flex; flex-direction: column; background: var(--paper); color: var(--ink); font: 17px/1.45 system-ui, sans-serif }
  main { flex: 1; overflow: auto; padding: 20px 16px; display: flex; flex-direction: column; gap: 10px }
  h1 { font-size: 24px; margin: 0 0 4px } p { margin: 0 }
  .message { max-width: 82%; padding: 10px 14px; border-radius: 18px; background: var(--their); overflow-wrap: anywhere; white-space: pre-wrap }
  .user { align-self: flex-end; background: var(--own); color: #fff }
  .note { font-size: 14px; opacity: .75 }
  form { display: flex; gap: 8px; padding: 12px 16px; border-top: 1px solid var(--line) }
  textarea { flex: 1; min-height: 48px; max-height: 160px; padding: 12px 14px; border: 1px solid var(--line); border-radius: 24px; background: transparent; color: inherit; font: inherit; resize: none }
  button { min-width: 72px; height: 48px; border: 0; border-radius: 24px; background: var(--own); color: #fff; font: 600 16px system-ui, sans-serif }
</style>
<main aria-live="polite"><h1>How can we help?</h1><p class="note">We usually answer within a few minutes.</p></main>
<form><textarea aria-label="Message" placeholder="Write a message" rows="1"></textarea><button>Send</button></form>
<script>
  const page = ${data};
  const main = document.querySelector("main"), field = document.querySelector("textarea");
  const tell = (message) => window.ReactNativeWebView ? window.ReactNativeWebView.postMessage(message) : window.parent.postMessage(message, "*");
  const show = (author, text) => {
    const bubble = document.createElement("p");
    bubble.className = "message " + author;
    bubble.textContent = text;
    main.append(bubble);
    main.scrollTop = main.scrollHeight;
    return bubble;
  };
  const send = async (text) => {
    show("user", text);
    const writing = show("agent", page.agent + " is writing…");
    try {
      const answer = await fetch(page.action, { method: "POST", body: JSON.stringify({ ticket: page.ticket, text }) });
      writing.textContent = answer.ok ? (await answer.json()).reply : "Your message wasn't sent. Please try again.";
    } catch {
      writing.textContent = "Your message wasn't sent. Please try again.";
    }
  };
  window.Intercom = () => {};
  for (const { author, text } of page.messages) show(author, text);
  document.querySelector("form").addEventListener("submit", (event) => {
    event.preventDefault();
    const text = field.value.trim();
    field.value = "";
    if (text) send(text);
  });
  if (page.mode === "startConversation" && page.text) send(page.text); else field.value = page.text;
  tell("intercom-ready");
</script>
</html>`;
}

import { Hono } from "hono";

interface Page {
  title: string;
  paragraphs: string[];
}

const WEBSITE: Record<string, Page> = {
  terms: {
    title: "Terms of Service",
    paragraphs: [
      "Mavu is a relay service for people who are deaf or hard of hearing. You may use it for your own calls, at no cost to you, once you are registered and have agreed to the service's consent form.",
      "Captions and synthetic speech are made by machines and can be wrong. Don't rely on them alone where a mistake could harm somebody.",
      "Keep your emergency address up to date: a call to 911 sends help to the address on file.",
      "You can stop at any time and delete your account in the app, under Settings and Profile.",
    ],
  },
  privacy: {
    title: "Privacy Policy",
    paragraphs: [
      "What is said and typed on your calls is never stored by the service. Transcripts are kept on your phone alone, until you delete them.",
      "We keep what the regulator requires to prove who may use a relay service: your name, address, date of birth and the last four digits of your social security number.",
      "We never sell what we know about you.",
    ],
  },
  "blog/quendo-is-becoming-mavu": {
    title: "Quendo is becoming Mavu",
    paragraphs: [
      "Same people, same service, new name. The app looks fresher and calls work the way you know them.",
      "Your number, your contacts and your settings stay as they are. There is nothing for you to do.",
    ],
  },
};

const HELP: Record<string, Page> = {
  "articles/why-we-need-your-address": {
    title: "Why we need your address",
    paragraphs: [
      "Relay services are offered to residents only, so we have to check where you live.",
      "The same address is sent to the emergency services when you call 911. You can change it in the app at any time.",
    ],
  },
  "articles/why-we-need-personal-information": {
    title: "Why we need personal information",
    paragraphs: [
      "The Federal Communications Commission pays for relay calls and asks us to make sure that every user is a real person with one account.",
      "Your date of birth and the last four digits of your social security number are compared with public records, and used for nothing else.",
    ],
  },
  "articles/ip-cts-and-ip-relay": {
    title: "IP CTS and IP Relay",
    paragraphs: [
      "With IP CTS you speak for yourself and read what the other side says.",
      "With IP Relay you type, your words are spoken by a voice of your choice, and you read the answer.",
      "You can change from one to the other in the app. Each has a consent form of its own.",
    ],
  },
  "articles/what-is-ip-relay": {
    title: "What is IP Relay?",
    paragraphs: [
      "You type, and a voice speaks your words on the phone. What the other side says comes back as text.",
    ],
  },
};

const STYLE = `:root{color-scheme:light dark}body{margin:0 auto;max-width:40rem;padding:24px 20px 48px;font:17px/1.55 system-ui,sans-serif;background:light-dark(#fff,#110d09);color:light-dark(#000,#f4f1ee)}
h1{font-size:28px;line-height:1.2;margin:0 0 16px}p{margin:0 0 16px}li{margin:0 0 12px}ul{padding:0;list-style:none}a{color:light-dark(#1f5cff,#8fb0ff)}`;

const layout = (title: string, body: string) => `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title><style>${STYLE}</style><main><h1>${title}</h1>${body}</main></html>`;

const show = ({ title, paragraphs }: Page) =>
  layout(title, paragraphs.map((paragraph) => `<p>${paragraph}</p>`).join(""));

const helpCenter = layout(
  "Help Center",
  `<ul>${Object.entries(HELP)
    .map(([path, { title }]) => `<li><a href="/help/${path}">${title}</a></li>`)
    .join("")}</ul>`,
);

/** The maker's website and help center, as far as the app shows them. */
export function website() {
  const app = new Hono().get("/help", (c) => c.html(helpCenter));
  for (const [path, page] of Object.entries(WEBSITE)) app.get(`/website/${path}`, (c) => c.html(show(page)));
  for (const [path, page] of Object.entries(HELP)) app.get(`/help/${path}`, (c) => c.html(show(page)));
  return app;
}

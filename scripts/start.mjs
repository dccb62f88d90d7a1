// `npm start`: everything a visitor needs, from a fresh checkout to a working telephone in the browser.
import { installPackages, run, start, untilAnswers } from "./machine.mjs";

installPackages();
run("tsx", ["scripts/catalog.mts"]);

const SERVICE_PORT = process.env.PORT ?? "8787";
const APP_PORT = process.env.APP_PORT ?? "8081";

start("tsx", ["watch", "server/main.mts"], { PORT: SERVICE_PORT });
await untilAnswers(`http://localhost:${SERVICE_PORT}/`);
start("expo", ["start", "--web", "--port", APP_PORT], {
  EXPO_PUBLIC_SERVICE_URL: `http://localhost:${SERVICE_PORT}`,
  BROWSER: "none",
});
await untilAnswers(`http://localhost:${APP_PORT}/`);

console.log(`
  Mavu is ready:  http://localhost:${APP_PORT}
  Open it in a window as wide as a phone (in the browser's tools: the device toolbar).
  The phone numbers and the code to sign in with stand above.
`);

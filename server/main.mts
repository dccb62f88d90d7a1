import { SEED } from "./seed.ts";
import { startService } from "./service.ts";

// A setting left empty counts as none.
const {
  PORT = "8787",
  DATA = ".local/service",
  WEB,
  PUBLIC_URL,
  AUTH_SECRET,
  SIGN_IN_CODE,
  PUSH_ACCOUNT,
  TRUSTED_PROXIES,
  NODE_ENV,
} = Object.fromEntries(Object.entries(process.env).filter(([, value]) => value));
const development = NODE_ENV !== "production";

// An error while writing the log must not end the service.
for (const output of [process.stdout, process.stderr]) output.on("error", () => {});

const service = await startService({
  port: Number(PORT),
  folder: DATA,
  web: WEB,
  url: PUBLIC_URL,
  secret: AUTH_SECRET,
  code: SIGN_IN_CODE ?? (development ? SEED.code : undefined),
  proxies: TRUSTED_PROXIES?.trim().split(/[\s,]+/),
  pushAccount: PUSH_ACCOUNT,
  development,
}).catch((error: Error) => {
  console.error(`The service doesn't start: ${error.message}`);
  process.exit(1);
});
// An error in one call must not end all others.
process.on("uncaughtException", (error) => console.error(error));

console.log(`\nThe service listens at ${PUBLIC_URL ?? `http://localhost:${PORT}`}`);
if (development) {
  console.log(`  Sign in with   ${SEED.user.phoneNumber}   (${SEED.user.name}, registered)`);
  console.log(`  or register    ${SEED.newPhoneNumber}   (a new number)`);
  console.log(`  Code           ${SIGN_IN_CODE ?? SEED.code}\n`);
}

for (const signal of ["SIGINT", "SIGTERM"] as const) {
  process.once(signal, () => void service.close().then(() => process.exit(0)));
}

import { configureDebugger } from "#/src/foundation/debug";
import { APP_ENV } from "#/src/foundation/environment";

configureDebugger(APP_ENV !== "production");

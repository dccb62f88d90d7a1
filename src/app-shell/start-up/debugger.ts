import { configureDebugger } from "../debug";
import { APP_ENV } from "../environment";

configureDebugger(APP_ENV !== "production");

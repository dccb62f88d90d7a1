import { mergeConfig } from "vitest/config";
import phone from "../../../tests/phone/vitest.config.mts";

/** A phone's engine interprets; it compiles nothing while it runs. */
const INTERPRETED = ["--no-opt", "--no-sparkplug", "--single-threaded"];

const config = mergeConfig(phone, { test: { pool: "forks", execArgv: INTERPRETED, retry: 0 } });
config.test.include = ["scripts/bench/phone/starts.ts"];
export default config;

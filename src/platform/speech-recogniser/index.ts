export type * from "./contract";
export { systemRecogniser as speechRecogniser } from "./system-recogniser";

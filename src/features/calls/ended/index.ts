export { CallEnded } from "./call-ended";

export { CallEnded } from "./call-ended";
export { dismissEndedCall } from "./dismiss-call";

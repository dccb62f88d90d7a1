export { RelayCallDemo as default } from "#/src/features/calls/screen/demo/relay-call-demo";

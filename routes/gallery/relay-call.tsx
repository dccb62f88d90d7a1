export { RelayCallDemo as default } from "#/src/platform/views/relay-call/demo/relay-call-demo";

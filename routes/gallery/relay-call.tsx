export { RelayCallDemo as default } from "#/src/features/calls/relay-view/demo/relay-call-demo";

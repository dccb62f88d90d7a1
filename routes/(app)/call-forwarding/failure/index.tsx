export { FailureScreen as default } from "#/src/features/call-forwarding/results/failure-screens";

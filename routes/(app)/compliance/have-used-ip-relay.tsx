export { HaveUsedIpRelayScreen as default } from "#/src/features/compliance/steps/have-used-ip-relay-screen";

export { DialerScreen as default } from "#/src/features/dialer/dialer-screen";

export { RateUsScreen as default } from "#/src/features/account/rate-us/rate-us-screen";

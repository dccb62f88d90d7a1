export { UnlinkNumberScreen as default } from "#/src/features/account/delete-account/unlink-number-screen";

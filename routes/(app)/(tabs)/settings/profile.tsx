export { ProfileScreen as default } from "#/src/features/settings/profile/profile-screen";

export { InputDrawerScreen as default } from "#/src/features/live-transcribe/drawers/input-drawer-screen";

export { MicrophonePermissionSheet as default } from "#/src/features/calls/overlay/microphone-permission-sheet";

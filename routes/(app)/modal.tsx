export { ModalScreen as default } from "#/src/app-shell/modal-screen";

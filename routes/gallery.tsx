export { Gallery as default } from "#/src/design-system/gallery";

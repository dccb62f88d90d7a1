export { default } from "#/routes/(app)/support";

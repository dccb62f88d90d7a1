export { default } from "#/routes/(app)/(tabs)/contacts/(details)/_layout";

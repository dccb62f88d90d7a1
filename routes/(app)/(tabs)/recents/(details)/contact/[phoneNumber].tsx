export { default } from "#/routes/(app)/(tabs)/contacts/(details)/contact/[phoneNumber]";

export { default } from "#/routes/(app)/(tabs)/contacts/(details)/call-history/[phoneNumber]";

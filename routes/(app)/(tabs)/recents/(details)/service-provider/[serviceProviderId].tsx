export { default } from "#/routes/(app)/(tabs)/contacts/(details)/service-provider/[serviceProviderId]";

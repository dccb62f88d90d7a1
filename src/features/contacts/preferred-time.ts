export { formatPreferredTime } from "#/packages/core/time-labels";

export { ChangeServiceTypeScreen as default } from "#/src/features/compliance/steps/change-service-type-screen";

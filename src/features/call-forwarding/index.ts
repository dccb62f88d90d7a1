export * from "./flow/debug-mocks";

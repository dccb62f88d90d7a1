import { configureFlowStorage } from "#/src/features/onboarding/flow-storage";
import { configureStoreStorage, storeStorageAdapter } from "../store-storage";

configureStoreStorage(storeStorageAdapter);
configureFlowStorage(storeStorageAdapter);

import { configureFlowStorage } from "#/src/features/onboarding/flow/storage";
import { configureStoreStorage, storeStorageAdapter } from "#/src/foundation/storage/store-storage";

configureStoreStorage(storeStorageAdapter);
configureFlowStorage(storeStorageAdapter);

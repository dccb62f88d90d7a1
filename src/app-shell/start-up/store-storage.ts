import { configureFlowStorage } from "#/src/flow/storage";
import { configureStoreStorage, storeStorageAdapter } from "../store-storage";

configureStoreStorage(storeStorageAdapter);
configureFlowStorage(storeStorageAdapter);

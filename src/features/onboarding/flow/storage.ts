/** Where flows keep what outlives the app's process. */
interface FlowStorageAdapter {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
}

let installed: FlowStorageAdapter | undefined;

const forwarding: FlowStorageAdapter = {
  getItem: (key) => installed?.getItem(key) ?? null,
  setItem: (key, value) => installed?.setItem(key, value),
  removeItem: (key) => installed?.removeItem(key),
};

export function configureFlowStorage(adapter: FlowStorageAdapter): void {
  installed = adapter;
}

/** Always the same adapter. Until one is installed it finds nothing and forgets what it is given. */
export const getFlowStorage = (): FlowStorageAdapter => forwarding;

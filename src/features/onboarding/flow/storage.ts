/** Where flows store their progress. */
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

/** Passes all calls on to the installed adapter. Until there is one, it finds and stores nothing. */
export const getFlowStorage = (): FlowStorageAdapter => forwarding;

/** No native module exists in a browser, nor in tests. */
export function nativeModuleOr<Contract extends object>(_name: string, own: () => Contract): Contract {
  return own();
}

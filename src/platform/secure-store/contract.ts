/** The phone's secure store; the app only reads what a former install left there. */
export interface SecureStore {
  getItem(key: string): Promise<string | null>;
}

export interface Subscription {
  remove(): void;
}

export interface Listeners<Event> {
  add(listener: (event: Event) => void): Subscription;
  emit(event: Event): void;
}

export function createListeners<Event = void>(): Listeners<Event> {
  const listeners = new Set<{ call: (event: Event) => void }>();
  return {
    add(call) {
      const entry = { call };
      listeners.add(entry);
      return { remove: () => void listeners.delete(entry) };
    },
    emit(event) {
      for (const { call } of [...listeners]) call(event);
    },
  };
}

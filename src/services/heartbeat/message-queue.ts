/** First in, first out; when full, the oldest item makes room. */
export function createMessageQueue<Item>(maxSize: number) {
  let items: Item[] = [];
  return {
    enqueue(item: Item): void {
      if (items.length >= maxSize) items.shift();
      items.push(item);
    },
    drain(): Item[] {
      const drained = items;
      items = [];
      return drained;
    },
    size: () => items.length,
    clear(): void {
      items = [];
    },
  };
}

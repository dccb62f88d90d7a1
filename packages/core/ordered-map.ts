const CHUNK = 128;

/**
 * An immutable map that keeps the order of insertion and shares its parts with the map it was made from, so that
 * changing one entry costs the same at the ten-thousandth as at the hundredth.
 */
export class OrderedMap<Value> implements Iterable<[string, Value]> {
  private constructor(
    private readonly chunks: readonly (readonly [string, Value][])[],
    /** Where each key stands. Shared with younger maps, which only ever add to it: a place beyond `size` isn't ours. */
    private readonly places: Map<string, number>,
    readonly size: number,
  ) {}

  static empty<Value>(): OrderedMap<Value> {
    return new OrderedMap<Value>([], new Map(), 0);
  }

  static from<Value>(entries: Iterable<readonly [string, Value]>): OrderedMap<Value> {
    const unique = [...new Map(entries)];
    const chunks: [string, Value][][] = [];
    for (let start = 0; start < unique.length; start += CHUNK)
      chunks.push(unique.slice(start, start + CHUNK));
    return new OrderedMap(chunks, new Map(unique.map(([key], place) => [key, place])), unique.length);
  }

  private placeOf(key: string): number | undefined {
    const place = this.places.get(key);
    return place !== undefined && place < this.size ? place : undefined;
  }

  has(key: string): boolean {
    return this.placeOf(key) !== undefined;
  }

  get(key: string): Value | undefined {
    const place = this.placeOf(key);
    return place === undefined ? undefined : this.at(place);
  }

  at(place: number): Value | undefined {
    return this.chunks[Math.floor(place / CHUNK)]?.[place % CHUNK]?.[1];
  }

  get last(): Value | undefined {
    return this.at(this.size - 1);
  }

  /** A new key goes last, a known one keeps its place. */
  set(key: string, value: Value): OrderedMap<Value> {
    const known = this.placeOf(key);
    const place = known ?? this.size;
    const chunkIndex = Math.floor(place / CHUNK);
    const chunk = [...(this.chunks[chunkIndex] ?? [])];
    chunk[place % CHUNK] = [key, value];
    const chunks = [...this.chunks];
    chunks[chunkIndex] = chunk;
    if (known !== undefined) return new OrderedMap(chunks, this.places, this.size);
    // A younger map has already added keys of its own: this one branches off.
    const places =
      this.places.size === this.size ? this.places : new Map([...this.keys()].map((k, i) => [k, i]));
    places.set(key, place);
    return new OrderedMap(chunks, places, this.size + 1);
  }

  delete(key: string): OrderedMap<Value> {
    return this.has(key) ? OrderedMap.from([...this].filter(([other]) => other !== key)) : this;
  }

  filter(keep: (value: Value, key: string) => boolean): OrderedMap<Value> {
    return OrderedMap.from([...this].filter(([key, value]) => keep(value, key)));
  }

  *[Symbol.iterator](): IterableIterator<[string, Value]> {
    for (const chunk of this.chunks) yield* chunk;
  }

  *keys(): IterableIterator<string> {
    for (const [key] of this) yield key;
  }

  *values(): IterableIterator<Value> {
    for (const [, value] of this) yield value;
  }
}

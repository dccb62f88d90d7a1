const CHUNK = 128;

type Chunk<Value> = readonly (readonly [string, Value])[];

/** Values that are read by their place: all of a map's, or a selection. */
export interface PlacedValues<Value> {
  readonly size: number;
  at(place: number): Value | undefined;
}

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

  /** The entries whose value or place differs from another map's. Parts that both maps share are skipped. */
  differencesFrom(other: OrderedMap<Value>): { key: string; value: Value; place: number }[] {
    return this.chunks.flatMap((chunk, index) => {
      const known = other.chunks[index];
      if (chunk === known) return [];
      return chunk.flatMap(([key, value], offset) => {
        const [knownKey, knownValue] = known?.[offset] ?? [];
        return key === knownKey && value === knownValue
          ? []
          : [{ key, value, place: index * CHUNK + offset }];
      });
    });
  }

  /**
   * Makes a selection of the values that pass. Kept for as long as the maps follow one another, it looks only at the
   * parts that have changed.
   */
  static selection<Value>(keep: (value: Value) => boolean): (map: OrderedMap<Value>) => PlacedValues<Value> {
    const known = new WeakMap<Chunk<Value>, Value[]>();
    const select = (chunk: Chunk<Value>) => {
      const values = known.get(chunk) ?? chunk.flatMap(([, value]) => (keep(value) ? [value] : []));
      known.set(chunk, values);
      return values;
    };
    return (map) => {
      const parts: { start: number; values: Value[] }[] = [];
      let size = 0;
      for (const chunk of map.chunks) {
        const values = select(chunk);
        parts.push({ start: size, values });
        size += values.length;
      }
      return {
        size,
        at(place) {
          const part = parts.findLast(({ start }) => start <= place);
          return part?.values[place - part.start];
        },
      };
    };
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

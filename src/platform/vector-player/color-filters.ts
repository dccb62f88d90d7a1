import type { AnimationDocument, ColorFilter } from "./contract";

interface Item {
  nm?: string;
  ty?: string | number;
  c?: { a: number; k: unknown };
  /** A group's items; a layer holds its shapes beside them. */
  it?: Item[];
  shapes?: Item[];
}

const channelsOf = (color: string): number[] => {
  const hex = /^#(..)(..)(..)/
    .exec(color)
    ?.slice(1)
    .map((pair) => Number.parseInt(pair, 16));
  const [red = 0, green = 0, blue = 0] = hex ?? color.match(/[\d.]+/g)?.map(Number) ?? [];
  return [red / 255, green / 255, blue / 255, 1];
};

const childrenOf = (item: Item): Item[] => [...(item.shapes ?? []), ...(item.it ?? [])];

function paint(item: Item, color: number[]): void {
  // Only fills and strokes have a colour of their own.
  if (item.ty === "fl" || item.ty === "st") item.c = { a: 0, k: color };
  for (const child of childrenOf(item)) paint(child, color);
}

/** The page's player knows no filters, so it is given a document in the wanted colours. */
export function applyColorFilters(source: AnimationDocument, filters: ColorFilter[] = []): AnimationDocument {
  const document = structuredClone(source);
  for (const { keypath, color } of filters) {
    let items = (document.layers ?? []) as Item[];
    const names = keypath.split(".");
    names.forEach((name, depth) => {
      const named = items.filter(({ nm }) => nm === name);
      items = depth === names.length - 1 ? named : named.flatMap(childrenOf);
    });
    for (const item of items) paint(item, channelsOf(color));
  }
  return document;
}

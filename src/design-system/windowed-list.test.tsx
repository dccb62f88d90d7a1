// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { WindowedList } from "./windowed-list";

const HEIGHT = 50;
const numbers = (count: number) => Array.from({ length: count }, (_, index) => index);

afterEach(cleanup);

it("keeps the rows in sight where they are when others come in above them, and shows those at the top", () => {
  const scrollTo = vi.fn();
  Element.prototype.scroll = scrollTo;
  const list = (items: number[]) => (
    <WindowedList
      testID="calls"
      items={items}
      itemHeight={HEIGHT}
      keyOf={String}
      renderItem={(item) => <i>{item}</i>}
    />
  );
  const { rerender } = render(list(numbers(100)));
  rerender(list([-1, ...numbers(100)]));
  expect(scrollTo).not.toHaveBeenCalled();
  fireEvent.scroll(screen.getByTestId("calls"), { target: { scrollTop: 1000 } });
  rerender(list([-3, -2, -1, ...numbers(100)]));
  expect(scrollTo).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ top: 1100 }));
});

it("draws every row in sight wherever the list is scrolled, few others, and the end of a list grown shorter", () => {
  const list = (count: number) => (
    <WindowedList
      testID="list"
      items={numbers(count)}
      itemHeight={HEIGHT}
      keyOf={String}
      renderItem={(item) => <i>{item}</i>}
    />
  );
  const { rerender } = render(list(1000));
  const drawn = () => screen.getAllByRole("listitem").map(({ textContent }) => Number(textContent));
  const inSight = (offset: number) => {
    const first = Math.floor(offset / HEIGHT);
    return numbers(Math.ceil((offset + window.innerHeight) / HEIGHT) - first).map((index) => first + index);
  };
  for (const offset of [0, 40, 3_333, 31_000, 50_000 - window.innerHeight, 120]) {
    fireEvent.scroll(screen.getByTestId("list"), { target: { scrollTop: offset } });
    expect(drawn()).toEqual(expect.arrayContaining(inSight(offset)));
    expect(drawn().length).toBeLessThan((5 * window.innerHeight) / HEIGHT);
    expect(screen.getByRole("list").style.paddingTop).toBe(`${(drawn()[0] ?? 0) * HEIGHT}px`);
  }
  fireEvent.scroll(screen.getByTestId("list"), { target: { scrollTop: 31_000 } });
  rerender(list(30));
  expect(drawn()).toEqual(expect.arrayContaining(inSight(30 * HEIGHT - window.innerHeight)));
});

it("draws each row once, however the list is scrolled", () => {
  const renderItem = vi.fn((item: number) => <i>{item}</i>);
  render(
    <WindowedList
      testID="list"
      items={numbers(100)}
      itemHeight={HEIGHT}
      keyOf={String}
      renderItem={renderItem}
    />,
  );
  for (const scrollTop of [400, 800, 0])
    fireEvent.scroll(screen.getByTestId("list"), { target: { scrollTop } });
  const drawn = renderItem.mock.calls.map(([item]) => item);
  expect(drawn.length).toBeGreaterThan(screen.getAllByRole("listitem").length);
  expect(new Set(drawn).size).toBe(drawn.length);
});

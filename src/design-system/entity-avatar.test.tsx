// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { getInitials } from "./avatar";
import { EntityAvatar } from "./entity-avatar";

// A plain `img` takes the place of the native picture, so the test itself decides when loading
// succeeds or fails.
vi.mock("expo-image", () => ({
  Image: ({
    source,
    onLoad,
    onError,
  }: {
    source: { uri: string };
    onLoad: () => void;
    onError: () => void;
  }) => <img alt="" src={source.uri} onLoad={onLoad} onError={onError} />,
}));

afterEach(cleanup);

// The first and the last word count, so "star" is passed over. Digits and signs are skipped: "4x4"
// gives X, and a phone number gives nothing. Uppercasing can lengthen a letter (ß becomes SS), and
// 𝒳 takes two UTF-16 units that must not be split.
it.each([
  ["north star bakery", "NB"],
  [" river ", "R"],
  ["4x4 garage", "XG"],
  ["(212) 555-0123", ""],
  ["", ""],
  ["ßarah 𝒳eno", "SS𝒳"],
  ["明 李", "明李"],
])("the initials of %j are %j", (name, initials) => {
  expect(getInitials(name)).toBe(initials);
});

/**
 * Gives null instead of throwing when no picture is drawn, so its absence can be checked too.
 */
const picture = () => screen.queryByAltText("");

it("shows the initials until the picture is there, and again for the next one", () => {
  const avatar = (entity: object) => (
    <EntityAvatar entity={entity}>
      <EntityAvatar.Image />
      <EntityAvatar.Name />
    </EntityAvatar>
  );
  const ann = { displayName: "Ann Lee", imageUri: "ann.png", thumbnailUri: "small.png" };
  const { rerender } = render(avatar(ann));
  expect(picture()?.getAttribute("src")).toBe("ann.png");
  screen.getByText("AL");
  fireEvent.load(picture() as Element);
  expect(screen.queryByText("AL")).toBeNull();

  // The first picture has loaded by now; that state must not carry over to the next entity, whose
  // initials have to show until its own picture arrives, and stay when it fails.
  rerender(avatar({ name: "Lakeside Clinic", logo: { url: "clinic.png" } }));
  screen.getByText("LC");
  fireEvent.error(picture() as Element);
  expect(picture()).toBeNull();
  screen.getByText("LC");
  screen.getByText("Lakeside Clinic");
});

it("needs its provider", () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  expect(() => render(<EntityAvatar.Name />)).toThrow("Must be used inside <EntityAvatar>");
});

// @vitest-environment jsdom
import { msg } from "@lingui/core/macro";
import { act, cleanup, renderHook } from "@testing-library/react";
import { type ReactNode, useState } from "react";
import { afterEach, describe, expect, it, vi } from "vitest";
import { ignoreKnownPartialExpandRejection } from "./request-partial-expand";
import type { CallMoreOptionsRouter } from "./routes";
import { useCallMoreOptionsSheet } from "./sheet-context";
import { CallMoreOptionsSheetRoot } from "./sheet-root";

const Page = () => null;
const router: CallMoreOptionsRouter = {
  initialRoute: "main",
  routes: {
    main: { render: Page, title: msg`More options` },
    contacts: { render: Page, title: msg`Add participant`, parent: "main", prefersExpanded: true },
  },
};

const onDismissStart = vi.fn();

function Screen({ children }: { children: ReactNode }) {
  const [isOpen, setOpen] = useState(true);
  return (
    <CallMoreOptionsSheetRoot
      router={router}
      isOpen={isOpen}
      onOpenChange={setOpen}
      onDismissStart={onDismissStart}
    >
      {children}
    </CallMoreOptionsSheetRoot>
  );
}

const show = () => renderHook(useCallMoreOptionsSheet, { wrapper: Screen }).result;

afterEach(cleanup);

it("gives each page its own height, however high the last one stood", () => {
  const sheet = show();
  act(() => sheet.current.navigate("contacts"));
  expect(sheet.current).toMatchObject({ route: "contacts", sheetLayoutIntent: "expanded" });
  act(() => sheet.current.navigate("main"));
  expect(sheet.current.sheetLayoutIntent).toBe("partial");
});

it("starts anew after it was closed, and hears no late answers meanwhile", () => {
  const sheet = show();
  act(() => sheet.current.navigate("contacts"));
  act(() => {
    sheet.current.dismiss();
    sheet.current.navigate("contacts");
  });
  expect(onDismissStart).toHaveBeenCalledOnce();
  expect(sheet.current).toMatchObject({ isOpen: false, route: "main", sheetLayoutIntent: "partial" });
  act(() => sheet.current.navigate("contacts"));
  expect(sheet.current.route).toBe("main");
});

it("shows the first page for a name it doesn't know", () => {
  const sheet = show();
  act(() => sheet.current.navigate("dialer"));
  expect(sheet.current.activeRouteConfig).toBe(router.routes.main);
});

describe("a sheet that refuses to stand half open", () => {
  it.each([
    new Error("No handler is registered for the async function 'partialExpand'"),
    "Calling 'partialExpand' failed: Unable to find the view with tag 42",
  ])("is left alone while it is coming or gone: %s", (error) => {
    expect(() => ignoreKnownPartialExpandRejection(error)).not.toThrow();
  });

  it.each([
    new Error("partialExpand: out of memory"),
    new Error("No handler is registered for the async function 'expand'"),
    undefined,
  ])("is an error otherwise: %s", (error) => {
    expect(() => ignoreKnownPartialExpandRejection(error)).toThrow();
  });
});

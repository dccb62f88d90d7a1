/**
 * The app's Android bundle, run on a phone played in Node: what a phone lacks fails here as it would there.
 * A capability gets a file for its road:
 *
 *     const startPhone = phoneForEachTest();
 *
 *     test("a user answers", async () => {
 *       const phone = await startPhone({ user: await createUser() }); // signed in; without `user` a new phone
 *       await phone.tab("Dialer");
 *       await phone.press("Call"); // by test id, label or text, as soon as it is there
 *       await phone.type("Message input", "Hello");
 *       await phone.see("Hello"); // waits for it; phone.texts() is all that can be read now
 *       await phone.go("/settings"); // phone.back() is the phone's own key
 *       await phone.restart(); // killed and opened again, with all that it has kept
 *     });
 *
 * An error that the app reports fails the test by itself. `npm run build:phone`, then `npm run phone -- <file>`.
 */
import { afterEach, expect } from "vitest";
import type {} from "#/src/platform/rtc/controls";
import { openSession } from "../journeys/session";
import { createStorage, launch } from "./launch.mjs";
import { findView, textsOf, type ViewFamily, type ViewNode, viewsOf } from "./screen";

interface Options {
  /** The phone number of a user who has signed in before. */
  user?: string;
  /** What is said to Android's prompts, by permission; "granted" where none is named. */
  answers?: Record<string, "granted" | "denied" | "never_ask_again">;
  /** The link that opens the app. */
  link?: string;
}

export type Phone = Awaited<ReturnType<typeof openPhone>>;

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
/** While a step still moves in, it takes no press. */
const REST_MS = 350;

async function openPhone({ user, answers, link }: Options) {
  const storage = createStorage();
  if (user) {
    const values = new Map(Object.entries(await openSession(user)));
    storage.keyValue.set("mavu.auth.session", { values });
  }
  const start = (opened?: string) => launch({ storage, answers, link: opened });
  let app = await start(link);
  const formerFaults: string[] = [];

  const views = (): ViewNode[] => app.views();
  const send = (family: ViewFamily, event: string, payload: object) => app.send(family, event, payload);

  /** Waits until something is there. */
  async function until<T>(look: () => T | undefined, what: string, seconds = 15): Promise<T> {
    for (const end = Date.now() + seconds * 1000; Date.now() < end; await pause(50)) {
      const found = look();
      if (found !== undefined) return found;
    }
    throw new Error(
      `Not on the screen: ${what}\n${textsOf(views()).join(" | ")}\n${app.faults().join("\n")}`,
    );
  }
  const see = (what: string, seconds?: number) => until(() => findView(views(), what), what, seconds);
  async function resting(what: string, seconds?: number): Promise<ViewFamily> {
    await see(what, seconds);
    await pause(REST_MS);
    return (await see(what)).family;
  }

  return {
    see: async (what: string, seconds?: number): Promise<void> => void (await see(what, seconds)),
    sees: (what: string): boolean => findView(views(), what) !== undefined,
    texts: () => textsOf(views()),

    /** A finger on the middle of the view, and off again. */
    async press(what: string, { seconds, hold = 60 }: { seconds?: number; hold?: number } = {}) {
      const family = await resting(what, seconds);
      const { pageX = 0, pageY = 0, width = 0, height = 0 } = family.frame ?? {};
      const [x, y] = [width / 2, height / 2];
      const finger = () => ({
        identifier: 0,
        target: family.tag,
        pageX: pageX + x,
        pageY: pageY + y,
        locationX: x,
        locationY: y,
        force: 1,
        timestamp: app.now(),
      });
      send(family, "topTouchStart", { ...finger(), touches: [finger()], changedTouches: [finger()] });
      await pause(hold);
      send(family, "topTouchEnd", { ...finger(), touches: [], changedTouches: [finger()] });
      await pause(100);
    },

    /** The tab bar is the phone's own; it only tells what was chosen. */
    async tab(title: string) {
      const [bar, chosen] = await until(() => {
        for (const view of viewsOf(views())) {
          const tab =
            view.view === "RNSTabsHostAndroid" && view.children.find(({ props }) => props.title === title);
          if (tab) return [view.family, tab] as const;
        }
      }, `the tab ${title}`);
      send(bar, "topTabSelected", {
        selectedScreenKey: chosen.props.screenKey,
        provenance: 1,
        isRepeated: false,
        hasTriggeredSpecialEffect: false,
        actionOrigin: "user",
      });
      await pause(REST_MS);
    },

    /** Letter by letter, behind what the field holds. */
    async type(what: string, text: string) {
      const family = await resting(what);
      send(family, "topFocus", {});
      let value = String(family.current?.props.text ?? "");
      for (const key of text) {
        value += key;
        send(family, "topKeyPress", { key });
        send(family, "topChange", { text: value, eventCount: app.countChange(family) });
        await pause(15);
      }
    },

    async go(address: string) {
      app.router().navigate(address);
      await pause(REST_MS);
    },
    async back() {
      app.emit("hardwareBackPress");
      await pause(REST_MS);
    },

    /** The phone's own dialogs, the newest last. */
    dialogs: () => app.dialogs(),
    pressInDialog: (button: string) => app.pressInDialog(button),

    async restart(opened?: string) {
      app.stop();
      formerFaults.push(...app.faults());
      app = await start(opened);
    },

    /** The far end of the line, as in the browser's journeys. */
    get line() {
      return app.controls().line;
    },

    /** What the app has reported as wrong. */
    faults: () => [...formerFaults, ...app.faults()],
    stop: () => app.stop(),
  };
}

/** Gives each test of a file a phone of its own. */
export function phoneForEachTest(): (options?: Options) => Promise<Phone> {
  let phone: Phone | undefined;
  afterEach(() => {
    phone?.stop();
    const faults = phone?.faults() ?? [];
    phone = undefined;
    expect(faults).toEqual([]);
  });
  return async (options = {}) => {
    phone = await openPhone(options);
    return phone;
  };
}

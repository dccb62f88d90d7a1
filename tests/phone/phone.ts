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
import { readdirSync, readFileSync, rmSync } from "node:fs";
import path from "node:path";
import { afterEach, expect } from "vitest";
import { openSession } from "#/harness/session";
import { wait } from "#/packages/core/wait";
import type { CallPush } from "#/src/platform/notifications/call-push";
import type {} from "#/src/platform/rtc/controls";
import { launch, linkOnReturn, type PermissionAnswer } from "./launch";
import type { Payload, Ringer } from "./native/host";
import {
  centreOf,
  chosenTab,
  findShield,
  findView,
  textsOf,
  type ViewFamily,
  type ViewNode,
  viewsOf,
} from "./screen";
import { createStorage } from "./storage";
import { fromPush, type Response, respond } from "./tray";

interface Options {
  /** The phone number of a user who has signed in before. */
  user?: string;
  /** What the phone kept before, by store. */
  stored?: Record<string, Record<string, string>>;
  /**
   * What the user says to Android's prompts, as { RECORD_AUDIO: "denied" }; "granted" where none is named.
   * { ACCESS_FINE_LOCATION: "denied" } is "Approximate": the app gets a point some way off.
   */
  answers?: Record<string, PermissionAnswer>;
  /** The link that opens the app. */
  link?: string;
  /** How large the phone's letters are. */
  fontScale?: number;
  colorScheme?: "light" | "dark";
  /** A maker's Android that lets no timer run behind other apps. */
  stopsFrames?: boolean;
}

interface Finger {
  identifier: number;
  /** None for the app's own. */
  window?: ViewFamily;
  /** What hears of it. */
  target: ViewFamily;
  touch: Payload;
}

/** While a screen still moves in, it takes no press. */
const REST_MS = 350;
/** For this long, the app takes a press at the place of the last one for its repetition. */
const GLANCE_MS = 600;

const isNear = (one: { x: number; y: number }, other: typeof one) =>
  Math.hypot(one.x - other.x, one.y - other.y) < 60;

export type Phone = Awaited<ReturnType<typeof openPhone>>;

async function openPhone({ user, stored = {}, link, ...settings }: Options) {
  const storage = createStorage();
  for (const [store, values] of Object.entries(stored))
    storage.keyValue.set(store, { values: new Map(Object.entries(values)) });
  if (user) {
    const values = new Map(Object.entries(await openSession(user)));
    storage.keyValue.set("mavu.auth.session", { values });
  }
  const ringer: Ringer = { isSilent: false, isBuzzing: false };
  let app = await launch({ storage, ringer, link, ...settings });
  let isRunning = true;
  const faults: string[] = [];
  /** Where the finger came down last. */
  let place = { x: -100, y: -100 };
  const fingers: Finger[] = [];
  /** React leaves a field's text alone until it has seen the newest change. */
  const changes = new WeakMap<ViewFamily, number>();

  // The limit is for what hangs: a busy machine takes its time.
  async function until<T>(look: () => T | undefined, what: string, seconds = 60): Promise<T> {
    for (const end = Date.now() + seconds * 1000; Date.now() < end; await wait(50)) {
      const found = look();
      if (found !== undefined) return found;
    }
    throw new Error(
      [`Not on the screen: ${what}`, textsOf(app.views()).join(" | "), ...app.faults].join("\n\n"),
    );
  }
  const see = (what: string, seconds?: number) => until(() => findView(app.views(), what), what, seconds);
  async function resting(what: string, seconds?: number): Promise<ViewFamily> {
    const { family } = await see(what, seconds);
    await wait(isNear(centreOf(family), place) ? GLANCE_MS : REST_MS);
    const rested = await see(what);
    await until(
      () => (findShield(app.views(), centreOf(rested.family)) ? undefined : true),
      `${what}, to be pressed`,
    );
    return (await see(what)).family;
  }
  const isWindow = ({ view }: ViewNode) => /ModalHostView$/.test(view);
  /** A finger comes down. Answers how to lift it. */
  function putFinger(view: ViewFamily, at: typeof place): () => void {
    place = at;
    const window = [...viewsOf(app.views())]
      .filter(isWindow)
      .findLast((window) => [...viewsOf([window])].some(({ family }) => family === view))?.family;
    // Android tells the view under a window's first finger of all others there, too, wherever they are.
    const target = fingers.find((finger) => finger.window === window)?.target ?? view;
    let identifier = 0;
    while (fingers.some((finger) => finger.identifier === identifier)) identifier++;
    const touch = {
      identifier,
      target: target.tag,
      pageX: at.x,
      pageY: at.y,
      locationX: at.x - (target.frame?.pageX ?? 0),
      locationY: at.y - (target.frame?.pageY ?? 0),
      force: 1,
    };
    const finger = { identifier, window, target, touch };
    const tell = (event: string) => {
      const timestamp = app.now();
      const touches = fingers.flatMap(({ touch, ...other }) =>
        other.window === window ? { ...touch, timestamp } : [],
      );
      app.send(target, event, { ...touch, timestamp, touches, changedTouches: [{ ...touch, timestamp }] });
    };
    fingers.push(finger);
    tell("topTouchStart");
    return () => {
      fingers.splice(fingers.indexOf(finger), 1);
      tell("topTouchEnd");
    };
  }
  async function touch(view: ViewFamily, at: typeof place, hold: number): Promise<void> {
    const lift = putFinger(view, at);
    await wait(hold);
    lift();
    await wait(100);
  }
  /** The app has drawn what a step led to; what it still fetches may come later. */
  async function stillness(): Promise<void> {
    const end = app.now() + 3 * REST_MS;
    do await wait(50);
    while ((app.stillFor() < 100 && app.now() < end) || app.isAsking());
  }
  async function firstScreen(): Promise<void> {
    await until(() => textsOf(app.views())[0], "the first screen");
    await stillness();
  }
  async function open(by: { link?: string; response?: Response }): Promise<void> {
    app = await launch({ storage, ringer, ...settings, ...by });
    isRunning = true;
    await firstScreen();
  }
  function change(field: ViewFamily, text: string): void {
    const eventCount = (changes.get(field) ?? 0) + 1;
    changes.set(field, eventCount);
    app.send(field, "topChange", { text, eventCount });
  }

  await firstScreen();
  return {
    /** Waits until something can be seen. */
    see: async (what: string, seconds?: number): Promise<void> => void (await see(what, seconds)),
    sees: (what: string): boolean => findView(app.views(), what) !== undefined,
    texts: () => textsOf(app.views()),
    /** How many px its lower edge is from the top of the screen. */
    async bottomOf(what: string): Promise<number> {
      const { pageY = 0, height = 0 } = (await see(what)).family.frame ?? {};
      return pageY + height;
    },
    /** What a screen reader finds from top to bottom, as "Continue, button". */
    read: () => app.read(),
    /** What a screen reader has said by itself so far. */
    announced: () => app.announced,

    /** A finger on the middle of it, for `hold` milliseconds. */
    async press(what: string, { seconds, hold = 60 }: { seconds?: number; hold?: number } = {}) {
      const view = await resting(what, seconds);
      await touch(view, centreOf(view), hold);
    },
    /** A finger that stays, until the answered function lifts it. It waits for nothing. */
    async hold(what: string) {
      const { family } = await see(what);
      return putFinger(family, centreOf(family));
    },
    /** What the app measures pauses with. Once stopped, only `run` moves it on, however busy the machine is. */
    stopwatch: {
      stop: () => app.moveStopwatch(0),
      async run(ms: number) {
        app.moveStopwatch(ms);
        await wait(ms);
      },
      resume: () => app.moveStopwatch(),
    },
    /** The finger comes down once more on the same place, where `what` lies by now. It waits for nothing. */
    async pressAgain(what: string) {
      const { family } = await see(what);
      await touch(findShield(app.views(), place)?.family ?? family, place, 60);
    },

    /** The tab bar is the phone's own and only reports the chosen tab. `atOnce` doesn't wait until it takes presses. */
    async tab(title: string, { atOnce = false } = {}) {
      const { bar, tab } = await until(() => {
        for (const view of viewsOf(app.views())) {
          if (view.view !== "RNSTabsHostAndroid") continue;
          const tab = view.children.find(({ props }) => props.title === title);
          if (tab && (atOnce || !tab.props.preventNativeSelection)) return { bar: view, tab };
        }
      }, `the tab ${title}`);
      const chosen = chosenTab(bar.props);
      const { screenKey, preventNativeSelection } = tab.props;
      if (preventNativeSelection && screenKey !== chosen)
        app.send(bar.family, "topTabSelectionPrevented", {
          selectedScreenKey: chosen,
          provenance: 1,
          preventedScreenKey: screenKey,
        });
      else
        app.send(bar.family, "topTabSelected", {
          selectedScreenKey: screenKey,
          provenance: 1,
          isRepeated: screenKey === chosen,
          hasTriggeredSpecialEffect: false,
          actionOrigin: "user",
        });
      if (!atOnce) await stillness();
    },

    /** Calls a number with the keys of the dialer. */
    async dial(number: string) {
      await this.tab("Dialer");
      for (const key of number) await this.press(key);
      await this.press("Call");
    },

    /** Letter by letter, behind what the field holds; "\n" is the keyboard's own button. */
    async type(what: string, text: string) {
      const field = await resting(what);
      app.send(field, "topFocus", {});
      let value = String(field.current?.props.text ?? "");
      for (const key of text) {
        if (key === "\n" && !field.current?.props.multiline) {
          app.send(field, "topSubmitEditing", { text: value });
          continue;
        }
        value += key;
        app.send(field, "topKeyPress", { key });
        change(field, value);
        await wait(15);
      }
    },
    clear: async (what: string) => change(await resting(what), ""),

    /** Opens an address of the app's router; a link comes from outside the app. */
    async go(address: string) {
      app.goTo(address);
      await stillness();
    },
    openLink: (url: string) => app.openLink(url),
    /** The phone's own key. A window over the app's takes it first. */
    async back() {
      const window = [...viewsOf(app.views())].findLast(isWindow);
      if (window) app.send(window.family, "topRequestClose", {});
      else app.emit("hardwareBackPress");
      await stillness();
    },
    /** Pulls down the sheet in front. One that is the phone's own always goes. */
    async pullDown() {
      const isOwn = ({ props }: ViewNode) => props.stackPresentation === "formSheet";
      const sheet = [...viewsOf(app.views())].findLast(isOwn);
      if (sheet) app.send(sheet.family, "topDismissed", { dismissCount: 1 });
      await stillness();
    },
    /** Back found nothing more to close, so the phone shows its home screen. */
    hasLeft: () => app.exits() > 0,
    /** Another app comes to the front, or this one does again. */
    turnTo: (state: "background" | "active") => app.show(state === "active"),
    /** The phone's clock takes the time of another zone, or counts 24 hours; what runs isn't told. */
    setClock: (clock: { timeZone?: string; uses24hourClock?: boolean }) => app.setClock(clock),
    /** Swiped off the list of open apps, while a call keeps it running. `recreate` opens it again. */
    swipeAway: () => app.removeScreens(),
    /** As after a change of the phone's language: the screens are drawn anew, and what runs behind them goes on. */
    async recreate() {
      app.removeScreens();
      app.drawScreens();
      await firstScreen();
    },
    /** Left by "Back" and opened again at once. */
    async reopen() {
      const removeFormer = app.leaveScreens();
      app.drawScreens();
      await stillness();
      removeFormer();
    },
    /** What the app lets be heard and felt; `isSilent` is the phone's own switch. Notifications ring by themselves. */
    ringer,
    /** Whether the phone leaves its screen on though nobody touches it. */
    isKeptOn: () => app.isKeptOn(),
    /** The phone's own dialogs over the app. */
    dialogs: () => app.dialogs(),
    pressInDialog: (button: string) => app.pressInDialog(button),
    /** The titles of what the phone lists above all apps, or of what stands in one channel. */
    notifications: (channel?: string) => app.notifications(channel),
    /** The titles of the notifications that sounded and vibrated. */
    felt: () => storage.tray.felt,
    /** A button of a notification, or the notification itself by its title. */
    async pressInNotification(text: string) {
      if (isRunning) return app.pressInNotification(text);
      const { response, opensApp } = respond(storage.tray, text);
      if (opensApp) await open({ response });
    },
    /** Firebase delivers; a killed app stays killed. */
    receivePush(push: CallPush) {
      if (isRunning) app.receivePush(push);
      else storage.tray.posted.set(push.tag, fromPush(push));
    },
    /** Out of a network and into the next: its connections break, and Android tells of the new one after a while. */
    changeNetwork: (ms?: number) => app.changeNetwork(ms),
    /** Links opened in other apps, "settings:" and what was shared. */
    handedOver: () => app.handedOver,
    /** The phone's own contacts. The app isn't told of changes made here, as may happen on Android. */
    people: () => storage.people,
    timesPeopleRead: () => storage.timesPeopleRead,
    files: () => [...storage.files.keys()],
    /** Whether the databases' files hold these words, be it in a row or in what is left of one. */
    hasWritten: (words: string) =>
      readdirSync(storage.folder, { recursive: true, encoding: "utf8" })
        .filter((file) => /\.db/.test(file))
        .some((file) => readFileSync(path.join(storage.folder, file)).includes(words)),
    /** The development controls, as in the browser's journeys. */
    controls: () => app.controls(),

    /** Killed, and opened again with all that it has kept: as it was left, or by a link. */
    async restart(next = linkOnReturn(link)) {
      this.kill();
      await open({ link: next });
    },
    /** Android ends the app to save memory; its notifications stay. */
    kill() {
      isRunning = false;
      app.kill();
      faults.push(...app.faults);
    },
    /** Gone for good; answers what the app has reported as wrong. */
    throwAway(): string[] {
      if (isRunning) this.kill();
      rmSync(storage.folder, { recursive: true, force: true });
      return faults;
    },
  };
}

/** Gives each test of a file a phone of its own. */
export function phoneForEachTest(): (options?: Options) => Promise<Phone> {
  const phones: Phone[] = [];
  afterEach(() => {
    expect(phones.splice(0).flatMap((phone) => phone.throwAway())).toEqual([]);
  });
  return async (options = {}) => {
    const phone = await openPhone(options);
    phones.push(phone);
    return phone;
  };
}

import type { Host } from "./host";
import type { Runtime } from "./runtime";

const OPENING_MS = 50;
const OPEN_MS = 250;

export type Activities = ReturnType<typeof createActivities>;

/** What Android itself puts in front of the app: until it is closed, the app is paused as behind any other. */
export function createActivities(host: Host, { show }: Runtime) {
  let openPrompts = 0;

  const inFront = <T>(close: () => T) =>
    new Promise<T>((resolve) => {
      host.setTimeout(() => show(false), OPENING_MS);
      host.setTimeout(() => {
        const answer = close();
        show(true);
        resolve(answer);
      }, OPENING_MS + OPEN_MS);
    });

  return {
    inFront,
    isAsking: () => openPrompts > 0,
    /** As PermissionsModule. A prompt beside an open one is closed at once, which counts as an answer. */
    async ask(names: readonly string[]): Promise<Record<string, string>> {
      const missing = names.filter((name) => !host.isGranted(name));
      const answers = (answer: (name: string) => string) =>
        Object.fromEntries(names.map((name) => [name, missing.includes(name) ? answer(name) : "granted"]));
      // What no manifest names is refused without a prompt.
      if (!missing.some((name) => host.linked.permissions.includes(name))) return answers(host.askPermission);
      if (openPrompts > 0) {
        host.note(`a prompt beside another one: ${missing}`);
        return answers(() => "never_ask_again");
      }
      openPrompts++;
      const given = answers(host.askPermission);
      return inFront(() => {
        openPrompts--;
        return given;
      });
    },
  };
}

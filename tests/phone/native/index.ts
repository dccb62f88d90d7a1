import { createActivities } from "./activities";
import { installExpo } from "./expo-modules";
import { createFabric } from "./fabric";
import type { Host } from "./host";
import { createIntents } from "./intents";
import { createNitro } from "./nitro";
import { createNotifications } from "./notifications";
import { createNotifyKit } from "./notify-kit";
import { createReactModules } from "./react-modules";
import { installRuntime } from "./runtime";
import { createWindow } from "./window";
import { createWorklets } from "./worklets";

export type NativeSide = ReturnType<typeof installNativeSide>;

/** Puts a whole phone's native side into the engine that runs this. */
function installNativeSide(host: Host) {
  const { insets, width, height } = host.settings;
  const runtime = installRuntime(host);
  const activities = createActivities(host, runtime);
  const notifications = createNotifications(host, runtime, activities);
  const service = createNotifyKit(host, runtime);
  const window = createWindow(host);
  const fabric = createFabric(host);
  const worklets = createWorklets(host);
  const react = createReactModules(host, fabric, runtime, activities, {
    NitroModules: createNitro(host),
    NotifeeApiModule: service.module,
    HeadlessJsTaskSupport: service.tasks,
    WorkletsModule: { installTurboModule: worklets.install },
    ReanimatedModule: { installTurboModule: () => worklets.installReanimated(fabric) },
  });
  fabric.listeners.event = worklets.handleEvent;
  // Safe areas tell their insets as soon as they are laid out.
  fabric.listeners.mount = (family, view) => {
    if (view !== "RNCSafeAreaProvider") return;
    const { x, y, width: w, height: h } = family.frame ?? { x: 0, y: 0, width, height };
    fabric.send(family, "topInsetsChange", { insets, frame: { x, y, width: w, height: h } });
  };
  Object.assign(globalThis, { nativeModuleProxy: react.proxy, nativeFabricUIManager: fabric.manager });
  installExpo(host, { ...notifications.modules, ...window.modules, ...createIntents(host, activities) });
  return {
    runtime,
    activities,
    views: fabric.views,
    send: fabric.send,
    react,
    notifications,
    service,
    window,
  };
}

Object.assign(globalThis, { installNativeSide });

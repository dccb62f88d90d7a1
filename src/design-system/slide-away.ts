const LAYER_ID = "overlay-windows";

/** Lets a sheet leave that the router has taken away at once: its picture slides down in its place. */
export function slideAway(window: HTMLElement): void {
  const picture = window.cloneNode(true) as HTMLElement;
  const sheet = picture.querySelector('[role="dialog"]');
  const layer = document.getElementById(LAYER_ID);
  if (!sheet || !layer || matchMedia("(prefers-reduced-motion: reduce)").matches) return;
  Object.assign(picture.style, { position: "fixed", inset: "0", pointerEvents: "none" });
  picture.inert = true;
  layer.append(picture);
  const timing = { duration: 200, easing: "cubic-bezier(0.3, 0, 0.8, 0.15)", fill: "forwards" } as const;
  picture.firstElementChild?.animate({ opacity: 0 }, timing);
  sheet.animate({ transform: "translateY(100%)" }, timing).finished.finally(() => picture.remove());
}

/** Runs before the page's own styles, so that a page with two looks comes in the app's from the start. */
export const colourSchemeScript = (scheme: "light" | "dark") => `(() => {
  const add = () => {
    const style = document.createElement("style");
    style.textContent = ":root { color-scheme: ${scheme} }";
    (document.head ?? document.documentElement)?.appendChild(style);
  };
  if (document.readyState === "loading") requestAnimationFrame(add);
  else add();
})();`;

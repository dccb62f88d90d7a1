/** Writes the stylesheet of the design tokens: npm run theme */
import { writeFileSync } from "node:fs";
import { buildThemeCss } from "../src/design-system/tokens/theme-css.ts";

writeFileSync(new URL("../src/design-system/tokens/theme.css", import.meta.url), buildThemeCss());

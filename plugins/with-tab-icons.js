const { mkdirSync, readdirSync, readFileSync, writeFileSync } = require("node:fs");
const path = require("node:path");
const { withDangerousMod } = require("expo/config-plugins");

const ICONS = path.join(__dirname, "../assets/icons/tabs");

const toDrawable = (svg) => `<vector xmlns:android="http://schemas.android.com/apk/res/android"
  android:width="24dp" android:height="24dp" android:viewportWidth="24" android:viewportHeight="24">
${[...svg.matchAll(/ d="([^"]+)"/g)].map(([, d]) => `  <path android:fillColor="#FF000000" android:pathData="${d}"/>`).join("\n")}
</vector>
`;

/** The tab bar takes its icons from the Android app's own drawables. */
module.exports = (config) =>
  withDangerousMod(config, [
    "android",
    (project) => {
      const folder = path.join(project.modRequest.platformProjectRoot, "app/src/main/res/drawable");
      mkdirSync(folder, { recursive: true });
      for (const file of readdirSync(ICONS)) {
        const drawable = toDrawable(readFileSync(path.join(ICONS, file), "utf8"));
        writeFileSync(path.join(folder, file.replace(".svg", ".xml")), drawable);
      }
      return project;
    },
  ]);

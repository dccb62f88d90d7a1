const { mkdirSync, writeFileSync } = require("node:fs");
const path = require("node:path");
const { withDangerousMod } = require("expo/config-plugins");

/** Adds files to the Android app: their texts by names such as "res/drawable/ic_help.xml". */
exports.withFiles = (config, files) =>
  withDangerousMod(config, [
    "android",
    (project) => {
      for (const [name, text] of Object.entries(files)) {
        const file = path.join(project.modRequest.platformProjectRoot, "app/src/main", name);
        mkdirSync(path.dirname(file), { recursive: true });
        writeFileSync(file, text);
      }
      return project;
    },
  ]);

/** An icon drawn in one colour on 24 by 24, as Android wants it. */
exports.toDrawable = (svg, color = "#FF000000") =>
  `<vector xmlns:android="http://schemas.android.com/apk/res/android"
  android:width="24dp" android:height="24dp" android:viewportWidth="24" android:viewportHeight="24">
${[...svg.matchAll(/ d="([^"]+)"/g)].map(([, d]) => `  <path android:fillColor="${color}" android:pathData="${d}"/>`).join("\n")}
</vector>
`;

const { readFileSync } = require("node:fs");
const path = require("node:path");
const { AndroidConfig, withAndroidManifest } = require("expo/config-plugins");
const { toDrawable, withResources } = require("./resources");

/** What a long press on the app's icon offers, in this order. */
const SHORTCUTS = [
  {
    id: "get_help",
    label: "Get Help",
    link: "settings/support",
    icon: "ic_help",
    drawing: "circle-questionmark",
  },
  {
    id: "uninstall",
    label: "Uninstall",
    link: "delete-account/feedback",
    icon: "ic_delete",
    drawing: "trash",
  },
];
const COLOR = "#FF1F5CFF";

const read = (drawing) => readFileSync(path.join(__dirname, `../assets/icons/${drawing}.svg`), "utf8");

const toXml = ({ scheme, android }) => `<shortcuts xmlns:android="http://schemas.android.com/apk/res/android">
${SHORTCUTS.map(
  ({ id, link, icon }) => `  <shortcut android:shortcutId="${id}" android:icon="@drawable/${icon}"
    android:shortcutShortLabel="@string/shortcut_${id}">
    <intent android:action="android.intent.action.VIEW" android:data="${scheme}://${link}"
      android:targetPackage="${android.package}" android:targetClass="${android.package}.MainActivity"/>
  </shortcut>`,
).join("\n")}
</shortcuts>
`;

const LABELS = `<resources>
${SHORTCUTS.map(({ id, label }) => `  <string name="shortcut_${id}">${label}</string>`).join("\n")}
</resources>
`;

module.exports = (config) => {
  const withFiles = withResources(config, {
    "xml/shortcuts.xml": toXml(config),
    "values/shortcuts.xml": LABELS,
    ...Object.fromEntries(
      SHORTCUTS.map(({ icon, drawing }) => [`drawable/${icon}.xml`, toDrawable(read(drawing), COLOR)]),
    ),
  });
  return withAndroidManifest(withFiles, (project) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(project.modResults);
    const others = (activity["meta-data"] ?? []).filter(
      ({ $ }) => $["android:name"] !== "android.app.shortcuts",
    );
    const shortcuts = { "android:name": "android.app.shortcuts", "android:resource": "@xml/shortcuts" };
    activity["meta-data"] = [...others, { $: shortcuts }];
    return project;
  });
};

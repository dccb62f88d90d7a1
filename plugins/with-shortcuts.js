const { readFileSync } = require("node:fs");
const path = require("node:path");
const { AndroidConfig, withAndroidManifest } = require("expo/config-plugins");
const { withComponent } = require("./component");
const { toDrawable, withFiles } = require("./files");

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

/** Opens the link of a shortcut. */
const ACTIVITY = {
  $: {
    "android:name": "mavu.shortcuts.ShortcutActivity",
    "android:exported": "false",
    "android:taskAffinity": "",
    "android:excludeFromRecents": "true",
    "android:theme": "@android:style/Theme.NoDisplay",
  },
};

const read = (drawing) => readFileSync(path.join(__dirname, `../assets/icons/${drawing}.svg`), "utf8");

const toXml = ({ scheme, android }) => `<shortcuts xmlns:android="http://schemas.android.com/apk/res/android">
${SHORTCUTS.map(
  ({ id, link, icon }) => `  <shortcut android:shortcutId="${id}" android:icon="@drawable/${icon}"
    android:shortcutShortLabel="@string/shortcut_${id}">
    <intent android:action="android.intent.action.VIEW" android:data="${scheme}://${link}"
      android:targetPackage="${android.package}" android:targetClass="${ACTIVITY.$["android:name"]}"/>
  </shortcut>`,
).join("\n")}
</shortcuts>
`;

const LABELS = `<resources>
${SHORTCUTS.map(({ id, label }) => `  <string name="shortcut_${id}">${label}</string>`).join("\n")}
</resources>
`;

module.exports = (config) => {
  const withResources = withFiles(config, {
    "res/xml/shortcuts.xml": toXml(config),
    "res/values/shortcuts.xml": LABELS,
    ...Object.fromEntries(
      SHORTCUTS.map(({ icon, drawing }) => [`res/drawable/${icon}.xml`, toDrawable(read(drawing), COLOR)]),
    ),
  });
  return withAndroidManifest(withComponent(withResources, "activity", ACTIVITY), (project) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(project.modResults);
    const others = (activity["meta-data"] ?? []).filter(
      ({ $ }) => $["android:name"] !== "android.app.shortcuts",
    );
    const shortcuts = { "android:name": "android.app.shortcuts", "android:resource": "@xml/shortcuts" };
    activity["meta-data"] = [...others, { $: shortcuts }];
    return project;
  });
};

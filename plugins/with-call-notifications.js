const { cpSync } = require("node:fs");
const path = require("node:path");
const { withAndroidManifest, withDangerousMod } = require("expo/config-plugins");

const RECEIVER = {
  $: { "android:name": "mavu.notifications.CallNotifications", "android:exported": "false" },
  // expo-notifications hands its work to the first receiver of this; its own comes last.
  "intent-filter": [{ action: [{ $: { "android:name": "expo.modules.notifications.NOTIFICATION_EVENT" } }] }],
};

/** Lets the app's own Kotlin post what expo-notifications shows. */
module.exports = (config) => {
  const withSource = withDangerousMod(config, [
    "android",
    (project) => {
      const folder = path.join(
        project.modRequest.platformProjectRoot,
        "app/src/main/java/mavu/notifications",
      );
      const name = "CallNotifications.kt";
      cpSync(path.join(__dirname, name), path.join(folder, name));
      return project;
    },
  ]);
  return withAndroidManifest(withSource, (project) => {
    const [application] = project.modResults.manifest.application;
    const others = (application.receiver ?? []).filter(
      ({ $ }) => $["android:name"] !== RECEIVER.$["android:name"],
    );
    application.receiver = [...others, RECEIVER];
    return project;
  });
};

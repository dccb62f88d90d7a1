const { withComponent } = require("./component");

/** Lets the app's own Kotlin post what expo-notifications shows. */
module.exports = (config) =>
  withComponent(config, "receiver", {
    $: { "android:name": "mavu.notifications.CallNotifications", "android:exported": "false" },
    // expo-notifications hands its work to the first receiver of this; its own comes last.
    "intent-filter": [
      { action: [{ $: { "android:name": "expo.modules.notifications.NOTIFICATION_EVENT" } }] },
    ],
  });

const { withAndroidManifest } = require("expo/config-plugins");

const ADDRESSES = ["SERVICE", "AUTH", "API", "ANALYTICS", "PLACES", "HEARTBEAT"];

/** Android lets an app speak unencrypted only where its manifest says so: to the service of a development machine. */
module.exports = (config) =>
  withAndroidManifest(config, (project) => {
    const addresses = ADDRESSES.map((name) => process.env[`EXPO_PUBLIC_${name}_URL`]).filter(Boolean);
    const isPlain = !process.env.EXPO_PUBLIC_SERVICE_URL || addresses.some((url) => /^(http|ws):/.test(url));
    const [application] = project.modResults.manifest.application;
    application.$["android:usesCleartextTraffic"] = String(isPlain);
    return project;
  });

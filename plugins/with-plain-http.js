const { withAndroidManifest } = require("expo/config-plugins");

/** Android lets an app speak unencrypted only where its manifest says so: to the service of a development machine. */
module.exports = (config) =>
  withAndroidManifest(config, (project) => {
    const addresses = Object.entries(process.env).filter(([name]) => name.startsWith("EXPO_PUBLIC_"));
    const isPlain =
      !process.env.EXPO_PUBLIC_SERVICE_URL || addresses.some(([, url]) => /^(http|ws):/.test(url));
    const [application] = project.modResults.manifest.application;
    application.$["android:usesCleartextTraffic"] = String(isPlain);
    return project;
  });

const { readFileSync } = require("node:fs");
const path = require("node:path");
const { withAndroidManifest } = require("expo/config-plugins");
const { withFiles } = require("./files");

/** Adds a class of this folder to the Android app, and to its manifest as an "activity" or a "receiver". */
exports.withComponent = (config, kind, component) => {
  const name = component.$["android:name"];
  const file = `${name.replaceAll(".", "/")}.kt`;
  const source = readFileSync(path.join(__dirname, path.basename(file)), "utf8");
  return withAndroidManifest(withFiles(config, { [`java/${file}`]: source }), (project) => {
    const [application] = project.modResults.manifest.application;
    const others = (application[kind] ?? []).filter(({ $ }) => $["android:name"] !== name);
    application[kind] = [...others, component];
    return project;
  });
};

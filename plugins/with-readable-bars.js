const { AndroidConfig, withAndroidStyles } = require("expo/config-plugins");
const { withFiles } = require("./files");

const THEMES = [
  AndroidConfig.Styles.getAppThemeGroup(),
  { name: "Theme.App.SplashScreen", parent: "Theme.SplashScreen" },
];
const BARS = ["android:windowLightStatusBar", "android:windowLightNavigationBar"];

const toXml = (isLight) => `<resources>
  <bool name="is_light_scheme">${isLight}</bool>
</resources>
`;

/** Makes clock and battery readable from the start, before a screen has set the colour of the status bar. */
module.exports = (config) =>
  withAndroidStyles(
    withFiles(config, { "res/values/bars.xml": toXml(true), "res/values-night/bars.xml": toXml(false) }),
    (project) => {
      for (const parent of THEMES)
        for (const name of BARS)
          project.modResults = AndroidConfig.Styles.assignStylesValue(project.modResults, {
            add: true,
            parent,
            name,
            value: "@bool/is_light_scheme",
          });
      return project;
    },
  );

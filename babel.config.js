const isProduction = process.env.EXPO_PUBLIC_APP_ENV === "production";

/** Writes the constant where it is read: only so does the bundler drop the phone's controls from production. */
const dropPhoneControls = ({ types }) => ({
  visitor: {
    ReferencedIdentifier(path) {
      if (path.node.name === "HAS_PHONE_CONTROLS" && !path.parentPath.isExportSpecifier())
        path.replaceWith(types.booleanLiteral(false));
    },
  },
});

module.exports = (api) => {
  const isWeb = api.caller((bundler) => bundler?.platform === "web");
  return {
    presets: [["babel-preset-expo", { reanimated: false }]],
    plugins: [
      ...(isProduction ? [dropPhoneControls] : []),
      "@lingui/babel-plugin-lingui-macro",
      // In a browser animations run as the plain functions they are: their copies as texts are for phones alone.
      ["react-native-worklets/plugin", { omitNativeOnlyData: isWeb }],
    ],
  };
};

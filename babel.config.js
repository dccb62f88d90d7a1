module.exports = (api) => {
  const isWeb = api.caller((bundler) => bundler?.platform === "web");
  return {
    presets: [["babel-preset-expo", { reanimated: false }]],
    plugins: [
      "@lingui/babel-plugin-lingui-macro",
      // In a browser animations run as the plain functions they are: their copies as texts are for phones alone.
      ["react-native-worklets/plugin", { omitNativeOnlyData: isWeb }],
    ],
  };
};

import { transformAsync } from "@babel/core";
import { defineConfig, type Plugin } from "vitest/config";

const root = import.meta.dirname;

/** Texts are written with macros; the app's bundler expands them through Babel, and so do the tests. */
const lingui: Plugin = {
  name: "lingui-macro",
  enforce: "pre",
  async transform(code, id) {
    const file = id.split("?")[0] ?? id;
    if (file.includes("node_modules") || !/@lingui\/(core|react)\/macro/.test(code)) return;
    const result = await transformAsync(code, {
      filename: file,
      babelrc: false,
      configFile: false,
      sourceMaps: true,
      parserOpts: { plugins: ["typescript", "jsx"] },
      plugins: ["@lingui/babel-plugin-lingui-macro"],
    });
    return result?.code ? { code: result.code, map: result.map } : undefined;
  },
};

export default defineConfig({
  plugins: [lingui],
  define: { __DEV__: "true" },
  resolve: {
    alias: [
      { find: /^#\//, replacement: `${root}/` },
      { find: /^react-native$/, replacement: "react-native-web" },
    ],
    extensions: [".web.tsx", ".web.ts", ".web.js", ".tsx", ".ts", ".mjs", ".js", ".json"],
  },
  test: {
    include: ["{src,packages,server,scripts}/**/*.test.{ts,tsx}"],
    environment: "node",
    setupFiles: ["./tests/setup.ts"],
    testTimeout: 10_000,
    // Its modules name each other without an ending, which only a bundler resolves.
    server: { deps: { inline: ["uniwind"] } },
  },
});

import { transformAsync } from "@babel/core";
import { defineConfig, type Plugin } from "vitest/config";
import { reporting } from "./harness/reporting.mjs";

const root = import.meta.dirname;

/** Babel does for the tests what it does for the app: texts' macros, what runs on the UI thread, remembered renders. */
const babel: Plugin = {
  name: "babel",
  enforce: "pre",
  async transform(code, id) {
    const file = id.split("?")[0] ?? id;
    if (file.includes("node_modules")) return;
    const plugins = [
      /@lingui\/(core|react)\/macro/.test(code) && "@lingui/babel-plugin-lingui-macro",
      /react-native-(reanimated|gesture-handler|worklets)/.test(code) && "react-native-worklets/plugin",
      !file.includes(".test.") &&
        /\buse[A-Z]\w*\(|<[A-Z][\w.]*[\s/>]/.test(code) &&
        "babel-plugin-react-compiler",
    ].filter((plugin) => plugin !== false);
    if (plugins.length === 0) return;
    const result = await transformAsync(code, {
      filename: file,
      babelrc: false,
      configFile: false,
      sourceMaps: true,
      parserOpts: { plugins: ["typescript", "jsx"] },
      plugins,
    });
    return result?.code ? { code: result.code, map: result.map } : undefined;
  },
};

/** The animation library writes styles with the page toolkit's own functions, and asks for them as a bundler would. */
const animatedStyles: Plugin = {
  name: "animated-styles",
  transform: (code, id) =>
    /react-native-reanimated.*webUtils\.web/.test(id)
      ? code
          .replaceAll("react-native-web/dist/exports", "react-native-web/dist/cjs/exports")
          .replace("createReactDOMStyle').default", "createReactDOMStyle')")
      : undefined,
};

export default defineConfig({
  plugins: [babel, animatedStyles],
  define: { __DEV__: "true" },
  resolve: {
    alias: [
      { find: /^#\//, replacement: `${root}/` },
      { find: /^react-native$/, replacement: "react-native-web" },
      // Its main file is of a kind that would load the phone's own toolkit.
      {
        find: /^react-native-gesture-handler$/,
        replacement: `${root}/node_modules/react-native-gesture-handler/lib/module/index.js`,
      },
    ],
    extensions: [".web.tsx", ".web.ts", ".web.js", ".tsx", ".ts", ".mjs", ".js", ".json"],
  },
  test: {
    include: ["{src,packages,server,scripts}/**/*.test.{ts,tsx}"],
    environment: "node",
    pool: "threads",
    setupFiles: ["./tests/setup.ts"],
    ...reporting,
    // Limits are for what hangs: a busy machine takes its time.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    // Its modules name each other without an ending, which only a bundler resolves.
    server: { deps: { inline: ["uniwind", "react-native-gesture-handler", "react-native-reanimated"] } },
  },
});

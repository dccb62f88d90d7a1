/** @type {import("@lingui/conf").LinguiConfig} */
module.exports = {
  locales: ["en"],
  sourceLocale: "en",
  orderBy: "message",
  catalogs: [
    {
      path: "<rootDir>/.local/catalog/{locale}",
      include: ["<rootDir>/src", "<rootDir>/routes", "<rootDir>/packages"],
      exclude: ["**/*.test.*"],
    },
  ],
};

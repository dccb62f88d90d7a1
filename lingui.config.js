/** @type {import("@lingui/conf").LinguiConfig} */
module.exports = { locales: ["en"], sourceLocale: "en" };

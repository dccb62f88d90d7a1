const SCHEMES = { production: "mavu", staging: "mavu-staging", preview: "mavu-preview" };

/** Builds of several environments live side by side on one phone, each with links of its own. */
module.exports = ({ config }) => ({
  ...config,
  scheme: SCHEMES[process.env.EXPO_PUBLIC_APP_ENV] ?? "mavu-dev",
});

/** Builds of several environments live side by side on one phone, each with a name and links of its own. */
const ENVIRONMENTS = {
  production: { name: "Mavu", scheme: "mavu", id: "" },
  staging: { name: "Mavu Staging", scheme: "mavu-staging", id: ".staging" },
  preview: { name: "Mavu Preview", scheme: "mavu-preview", id: ".preview" },
  development: { name: "Mavu Dev", scheme: "mavu-dev", id: ".dev" },
};

/** Links to these pages of the website, and to those below them, open the app. Other pages stay in the browser. */
const LINKS = [
  "/call",
  "/call-forwarding",
  "/contacts",
  "/delete-account",
  "/dialer",
  "/live-transcribe",
  "/native-call",
  "/rate-us",
  "/recents",
  "/screen",
  "/settings",
  "/support",
  "/voicemail",
];

const { hostname: host } = new URL(process.env.EXPO_PUBLIC_WEBSITE_URL || "https://mavu.example");

/** Android takes a release for an update only if this number has grown; it grows with the version. */
function toVersionCode(version) {
  const [major, minor = 0, patch = 0] = version.split(".").map(Number);
  return (major * 100 + minor) * 100 + patch;
}

module.exports = ({ config }) => {
  const { name, scheme, id } = ENVIRONMENTS[process.env.EXPO_PUBLIC_APP_ENV] ?? ENVIRONMENTS.development;
  const data = LINKS.flatMap((path) => [
    { scheme: "https", host, path },
    { scheme: "https", host, pathPrefix: `${path}/` },
  ]);
  return {
    ...config,
    name,
    scheme,
    android: {
      ...config.android,
      package: config.android.package + id,
      versionCode: toVersionCode(config.version),
      googleServicesFile: process.env.GOOGLE_SERVICES_FILE,
      intentFilters: [{ action: "VIEW", autoVerify: true, category: ["BROWSABLE", "DEFAULT"], data }],
    },
  };
};

import "../global.css";
import "#/src/app-shell/start-up";

export { RootErrorBoundary as ErrorBoundary } from "#/src/app-shell/error-boundary";
export { RootLayout as default } from "#/src/app-shell/root-layout";

export const unstable_settings = { initialRouteName: "(onboarding)" };

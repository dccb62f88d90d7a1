import type { ErrorBoundaryProps } from "expo-router";
import { useEffect, useState } from "react";
import { View } from "react-native";
import { persister, queryClient } from "#/src/api/query-client";
import { Button } from "#/src/design-system/button";
import { Text } from "#/src/design-system/text";
import { MavuThemeProvider } from "#/src/design-system/theme";
import { getLogger, type Logger } from "#/src/foundation/logger";
import { clearLastTab } from "#/src/foundation/navigation-memory";
import { restart } from "#/src/platform/restart";

const UNHANDLED = "unhandled render error";

/** Stands outside the app's providers: its texts are not in the catalog, and its theme is the phone's. */
function ErrorBoundary({ error, retry, logger }: ErrorBoundaryProps & { logger?: Logger }) {
  const [metAt] = useState(Date.now);
  useEffect(() => {
    if (logger) logger.error(UNHANDLED, { error });
    else console.error(UNHANDLED, error);
  }, [error, logger]);

  return (
    <MavuThemeProvider>
      <ErrorBoundaryUI handleRetry={() => recover(() => void retry(), metAt)} />
    </MavuThemeProvider>
  );
}

function ErrorBoundaryUI({ handleRetry }: { handleRetry: () => void }) {
  return (
    <View className="flex-1 items-center justify-center bg-beige-weakest px-5">
      <Text
        variant="ppmoriTitle2High"
        accessibilityRole="header"
        className="mb-3 text-center text-neutral-strongest"
      >
        Something went wrong
      </Text>
      <Text className="mb-8 text-center text-neutral-strong">
        Sorry about that - let's try loading again.
      </Text>
      <Button size="lg" onPress={handleRetry}>
        <Text variant="ppmoriBody2High">Try Again</Text>
      </Button>
    </View>
  );
}

/** Only an error that returns within this time restarts the app, which ends calls; a later one counts as another. */
const SAME_ERROR_MS = 30_000;

let recoveredAt = Number.NEGATIVE_INFINITY;

/**
 * The screen may have failed on a cached answer of the backend, so it opens again without them. If the error returns,
 * the whole app restarts. Changes that are still to be sent to the backend are kept.
 */
export function recover(retry: () => void, metAt: number): void {
  void persister.removeQueries();
  queryClient.getQueryCache().clear();
  if (metAt - recoveredAt > SAME_ERROR_MS) {
    recoveredAt = Date.now();
    retry();
    return;
  }
  clearLastTab();
  restart();
}

const errorLogger = getLogger("error-boundary");

export const RootErrorBoundary = (props: ErrorBoundaryProps) => (
  <ErrorBoundary {...props} logger={errorLogger} />
);

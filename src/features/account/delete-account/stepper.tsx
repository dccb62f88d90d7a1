import { useLingui } from "@lingui/react/macro";
import { usePathname } from "expo-router";
import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { useInsets } from "#/src/platform/window";
import { useDeleteAccountStore } from "./store";

interface StepperProps {
  length: number;
  currentIndex: number;
  className?: string;
  testID?: string;
  "aria-label"?: string;
}

/** One dot for each step. */
const Stepper = ({ length, currentIndex, className, testID, "aria-label": label }: StepperProps) => (
  <View
    accessible
    role="progressbar"
    aria-label={label}
    aria-valuemin={1}
    aria-valuemax={length}
    aria-valuenow={currentIndex + 1}
    className={cn("flex-row justify-center gap-2", className)}
    testID={testID}
  >
    {Array.from({ length }, (_, index) => (
      <View
        key={String(index)}
        className={cn(
          "size-2 rounded-full",
          index === currentIndex ? "bg-brand-stronger-enabled" : "bg-icon-neutral-weakest",
        )}
      />
    ))}
  </View>
);

/** How far above the lower edge the steps end, to leave the dots their room. */
export const STEPPER_ROOM = 32;

function findStep(path: string, callForwardingEnabled: boolean): [index: number, length: number] | undefined {
  const length = callForwardingEnabled ? 3 : 2;
  if (path === "/delete-account" || path.includes("/delete-account/feedback")) return [0, length];
  if (path.includes("/delete-account/unlink-number")) return [1, 3];
  if (path.includes("/delete-account/what-to-expect")) return [length - 1, length];
}

export function DeleteAccountStepper() {
  const { t } = useLingui();
  const step = findStep(
    usePathname(),
    useDeleteAccountStore((state) => state.callForwardingEnabled),
  );
  const { bottom } = useInsets();
  if (!step) return null;
  const [currentIndex, length] = step;
  return (
    <View className="pointer-events-none absolute inset-x-0" style={{ bottom: bottom + 12 }}>
      <Stepper
        length={length}
        currentIndex={currentIndex}
        testID="delete-account-stack-stepper"
        aria-label={t`Delete Account`}
      />
    </View>
  );
}

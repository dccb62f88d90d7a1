import { createContext, type ReactNode, use, useId, useLayoutEffect, useState } from "react";

/** The top bar's height below the status bar. */
export const ONBOARDING_TOP_BAR_CONTENT_HEIGHT = 67;

interface Registration {
  id: string;
  title: ReactNode;
}

type SetRegistration = (update: (current: Registration | null) => Registration | null) => void;

const TitleContext = createContext<ReactNode>(null);
const RegistrationContext = createContext<SetRegistration | null>(null);

export function OnboardingTopBarTitleProvider({ children }: { children?: ReactNode }) {
  const [registration, setRegistration] = useState<Registration | null>(null);
  return (
    <RegistrationContext value={setRegistration}>
      <TitleContext value={registration?.title ?? null}>{children}</TitleContext>
    </RegistrationContext>
  );
}

export const useOnboardingTopBarTitle = (): ReactNode => use(TitleContext);

/** Shows the title of the screen in front in the top bar. Without a title, it removes that of another screen. */
export function useRegisterOnboardingTopBarTitle(title: ReactNode, active = true): void {
  const register = use(RegistrationContext);
  const id = useId();
  useLayoutEffect(() => {
    if (!register) return;
    const release = () => register((current) => (current?.id === id ? null : current));
    if (!active) release();
    else register(() => (title ? { id, title } : null));
    return release;
  }, [register, id, title, active]);
}

import { useEffect, useState } from "react";
import { AlertDialog } from "./dialog";
import { MultiButtonAlert } from "./multi-button-alert";
import { type AlertRequest, registerPresenter } from "./presenter";

export interface AlertColors {
  colorScheme: "light" | "dark";
  destructiveColor: string;
  containerColor: string;
  titleColor: string;
  textColor: string;
  buttonColor: string;
  /** On the filled button. */
  buttonForegroundColor: string;
}

/** Shows one alert at a time; a newer one takes the place of the one shown. */
export function AlertHost(colors: AlertColors) {
  const [shown, setShown] = useState<{ request: AlertRequest; number: number }>();
  useEffect(
    () => registerPresenter((request) => setShown((last) => ({ request, number: (last?.number ?? 0) + 1 }))),
    [],
  );
  if (!shown) return null;
  const { request, number } = shown;
  const Presentation = request.buttons.length > 2 ? MultiButtonAlert : AlertDialog;
  return <Presentation key={number} {...colors} request={request} onClose={() => setShown(undefined)} />;
}

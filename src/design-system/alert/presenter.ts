/*
 * Lets code show an alert without knowing the component that draws it. The host registers its
 * function in a module variable, and Alert.alert looks there at each call.
 */
import { type AlertButton, showSystemAlert } from "#/src/platform/system-alert";

export type { AlertButton };

export interface AlertRequest {
  title: string;
  message?: string;
  /** Never empty. */
  buttons: AlertButton[];
}

type Present = (request: AlertRequest) => void;

let present: Present | undefined;

/** The mounted host shows every alert; until there is one, the phone's own alert does. */
export function registerPresenter(show: Present): () => void {
  present = show;
  return () => {
    // A host that unmounts late must not remove a newer one that has registered since.
    if (present === show) present = undefined;
  };
}

export const Alert = {
  alert(title: string, message?: string, buttons?: AlertButton[]): void {
    // An empty list counts as none, so a request has at least one button.
    const shown: AlertButton[] = buttons?.length ? buttons : [{ text: "OK", style: "default" }];
    if (present) present({ title, message, buttons: shown });
    else showSystemAlert(title, message, shown);
  },
};

export const findCancel = (buttons: AlertButton[]) => buttons.find((button) => button.style === "cancel");

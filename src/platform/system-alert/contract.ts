export interface AlertButton {
  text: string;
  /** The cancel button is also what dismissing the alert stands for. */
  style?: "default" | "cancel" | "destructive";
  onPress?: () => void;
}

export type ShowAlert = (title: string, message: string | undefined, buttons: AlertButton[]) => void;

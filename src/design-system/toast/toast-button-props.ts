import type { ReactNode } from "react";

export interface ToastButtonProps {
  label: string;
  hint?: string;
  onPress: () => void;
  className?: string;
  children: ReactNode;
}

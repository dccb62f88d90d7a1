import type { ReactNode } from "react";

export interface ToastButtonProps {
  label: string;
  onPress: () => void;
  className?: string;
  children: ReactNode;
}

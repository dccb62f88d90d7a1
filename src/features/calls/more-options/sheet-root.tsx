// Stub: replaced by its owner.
import type { ReactNode } from "react";

interface CallMoreOptionsSheetRootProps {
  router: object;
  isOpen: boolean;
  onOpenChange: (open: boolean) => void;
  onDismissStart?: () => void;
  children: ReactNode;
}

export const CallMoreOptionsSheetRoot = ({ children }: CallMoreOptionsSheetRootProps) => children;

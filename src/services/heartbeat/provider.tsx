// Stub: replaced by its owner.
import type { ReactNode } from "react";

export const MavuHeartbeatProvider = ({ children }: { children: ReactNode }) => children;

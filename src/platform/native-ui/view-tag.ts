import type { RefObject } from "react";
import { findNodeHandle, type TextInput } from "react-native";
import type { ViewTag } from "./contract";

/** The native view's tag, once the input stands on the screen. */
export const getViewTag = (input: RefObject<TextInput | null>): ViewTag | null =>
  findNodeHandle(input.current);

import { Alert } from "react-native";
import type { ShowAlert } from "./contract";

export type { AlertButton } from "./contract";

export const showSystemAlert: ShowAlert = (title, message, buttons) => Alert.alert(title, message, buttons);

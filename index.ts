import "expo-router/entry";
import { I18nManager } from "react-native";

// The screens are laid out for English, whatever the phone's language.
I18nManager.allowRTL(false);

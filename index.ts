import "expo-router/entry";
import { I18nManager, LogBox } from "react-native";

// The screens are laid out for English, whatever the phone's language.
I18nManager.allowRTL(false);

// Warnings of the app and its libraries, such as "[calls] …", show no bar: it would cover the tabs or a text field.
LogBox.ignoreLogs([/^\[/]);

// React notes each render for the profiler, and a browser keeps the notes for good: a long call would fill the memory.
if (__DEV__) setInterval(() => performance.clearMeasures(), 5000);

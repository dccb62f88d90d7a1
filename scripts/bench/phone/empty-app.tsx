import { AppRegistry, Text } from "react-native";

/** What any app costs: the measure for ours. */
AppRegistry.registerComponent("main", () => () => <Text>Ready</Text>);

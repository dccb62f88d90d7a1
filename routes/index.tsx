import { Text, View } from "react-native";
import Animated, { FadeIn } from "react-native-reanimated";
export default function Home() {
  return (
    <View className="flex-1 items-center justify-center bg-red-500 p-4">
      <Text className="text-2xl text-white dark:text-black">Mavu</Text>
      <Animated.View entering={FadeIn}>
        <Text>hey</Text>
      </Animated.View>
    </View>
  );
}

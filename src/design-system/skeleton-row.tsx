import { View } from "react-native";

/** Stands for somebody whose name isn't there yet. */
export const SkeletonRow = ({ nameWidth }: { nameWidth: number }) => (
  <View aria-hidden className="flex-row items-center gap-2 px-6">
    <View className="size-[34px] rounded-full bg-beige-weak" />
    <View className="h-5 max-w-[228px] shrink rounded-full bg-beige-weak" style={{ width: nameWidth }} />
  </View>
);

/// <reference types="expo/types/metro-require" />
import type { ComponentType } from "react";
import { ScrollView } from "react-native";

// Each file in `gallery/` is one section: its default export draws a `Section` with the component's looks.
const files = require.context("./gallery", false, /^(?!.*\/section\.tsx$).*\.tsx$/);
const sections = files
  .keys()
  .map((file) => ({ file, Example: files<{ default: ComponentType }>(file).default }));

/** Every component of the design system on one page, for development. */
export const Gallery = () => (
  <ScrollView className="flex-1 bg-beige-weaker" contentContainerClassName="gap-12 px-5 py-8">
    {sections.map(({ file, Example }) => (
      <Example key={file} />
    ))}
  </ScrollView>
);

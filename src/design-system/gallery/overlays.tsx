/*
 * Opens a dropdown menu and a bottom sheet from buttons, with state for each. The menu stays
 * mounted and is told whether it is expanded, while the sheet exists only as long as a height is
 * chosen. A sheet can go in two ways: its own dismiss request clears the state at once, and the
 * Close button first asks it to hide through the ref and clears the state afterwards.
 */
import { useRef, useState } from "react";
import { View } from "react-native";
import { Button } from "../button";
import { DropdownMenu } from "../dropdown-menu";
import { ModalBottomSheet, type ModalBottomSheetHandle } from "../modal-bottom-sheet";
import { Text } from "../text";
import { Section } from "./section";

const LINES = Array.from({ length: 30 }, (_, index) => `Line ${index + 1}`);

export default function OverlaysSection() {
  const [menuOpen, setMenuOpen] = useState(false);
  // Undefined means no sheet, which unmounts it; the value otherwise decides how many lines it
  // gets.
  const [sheet, setSheet] = useState<"short" | "tall">();
  const handle = useRef<ModalBottomSheetHandle>(null);
  const close = () => setSheet(undefined);
  // In the sheet's Close button, the state is cleared after hide() resolves, because clearing it
  // earlier would unmount the sheet in the middle of hiding. With no handle, the optional chain
  // skips the "then" as well and nothing happens.
  return (
    <Section title="Sheets and menus">
      <View className="flex-row flex-wrap gap-3">
        <DropdownMenu
          expanded={menuOpen}
          onDismissRequest={() => setMenuOpen(false)}
          items={[
            { text: "Edit", onPress: () => setMenuOpen(false), icon: "search" },
            { text: "Not now", onPress: () => {}, enabled: false },
            "divider",
            {
              text: "Delete everything that is listed here",
              // Nothing is deleted. The handler closes the menu itself, as the one for "Edit"
              // does, because the menu's visibility is held by this component.
              onPress: () => setMenuOpen(false),
              color: "#CA3131",
            },
          ]}
        >
          <Button onPress={() => setMenuOpen(true)}>
            <Text>Menu</Text>
          </Button>
        </DropdownMenu>
        <Button onPress={() => setSheet("short")}>
          <Text>Short sheet</Text>
        </Button>
        <Button onPress={() => setSheet("tall")}>
          <Text>Tall sheet</Text>
        </Button>
      </View>
      {sheet ? (
        <ModalBottomSheet ref={handle} onDismissRequest={close} testID="gallery-sheet">
          <View className="gap-3 px-5 pb-10">
            <Text variant="ppmoriTitleHigh" className="text-neutral-strongest">
              A sheet
            </Text>
            {(sheet === "tall" ? LINES : LINES.slice(0, 3)).map((line) => (
              <Text key={line} className="text-neutral-strong">
                {line}
              </Text>
            ))}
            <Button onPress={() => void handle.current?.hide().then(close)}>
              <Text>Close</Text>
            </Button>
          </View>
        </ModalBottomSheet>
      ) : null}
    </Section>
  );
}

import { useRef } from "react";
import { View } from "react-native";
import { Button } from "#/src/design-system/button";
import { ModalBottomSheet, type ModalBottomSheetHandle } from "#/src/design-system/modal-bottom-sheet";
import { Text } from "#/src/design-system/text";
import { clipboard } from "../clipboard";
import { type SharedThing, shareSheetActions, useShareSheetStore } from "./sheet-store";

/** What a phone would show over the app as something is shared. The phone speaks here, not the app. */
export function ShareSheetHost() {
  const request = useShareSheetStore((state) => state.request);
  return request && <ShareSheet thing={request} />;
}

function ShareSheet({ thing }: { thing: SharedThing }) {
  const sheet = useRef<ModalBottomSheetHandle>(null);
  const { file, message, url, subject, excludedActivityTypes } = thing;
  const text = file?.text ?? [message, url].filter(Boolean).join("\n");

  const shareTo = async (target: string) => {
    await sheet.current?.hide();
    shareSheetActions.shareTo(target);
  };

  return (
    <ModalBottomSheet
      ref={sheet}
      skipPartiallyExpanded
      onDismissRequest={shareSheetActions.dismiss}
      testID="share-sheet"
    >
      <View className="gap-4 px-6 pb-8">
        <View className="gap-1">
          <Text variant="title2High" role="heading" numberOfLines={1} className="text-neutral-strongest">
            {file?.name ?? subject ?? "Share"}
          </Text>
          <Text variant="body2Normal" numberOfLines={4} className="text-neutral-strong">
            {text}
          </Text>
        </View>
        {file && (
          <Button
            onPress={() => {
              download(file.name, file.text, thing.type);
              void shareTo("downloads");
            }}
          >
            <Text variant="ppmoriBody2High">Save to this device</Text>
          </Button>
        )}
        {!excludedActivityTypes?.includes("copyToPasteBoard") && (
          <Button
            onPress={async () => {
              await clipboard.write(text);
              await shareTo("clipboard");
            }}
          >
            <Text variant="ppmoriBody2High">Copy</Text>
          </Button>
        )}
      </View>
    </ModalBottomSheet>
  );
}

function download(name: string, text: string, type = "text/plain") {
  const link = document.createElement("a");
  link.href = URL.createObjectURL(new Blob([text], { type }));
  link.download = name;
  link.click();
  // Later, since the browser first has to begin to read the file.
  setTimeout(() => URL.revokeObjectURL(link.href), 10_000);
}

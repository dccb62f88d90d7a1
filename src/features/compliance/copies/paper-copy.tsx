import { createContext, type ReactNode, use } from "react";
import { type KeyboardTypeOptions, View } from "react-native";
import { Input } from "#/src/design-system/input";
import { Text } from "#/src/design-system/text";
import type { PaperCopyField, PaperCopyForm } from "./use-paper-copy-form";

interface PaperCopyContextValue {
  form: PaperCopyForm;
  disabled: boolean;
}

const PaperCopyContext = createContext<PaperCopyContextValue | null>(null);

const Root = ({ children, ...value }: PaperCopyContextValue & { children: ReactNode }) => (
  <PaperCopyContext value={value}>{children}</PaperCopyContext>
);

interface FieldProps {
  name: PaperCopyField;
  label: string;
  labelSuffix?: string;
  placeholder?: string;
  testID: string;
  keyboardType?: KeyboardTypeOptions;
}

function Field({ name, label, labelSuffix, placeholder, testID, keyboardType = "default" }: FieldProps) {
  const context = use(PaperCopyContext);
  if (!context) throw new Error("PaperCopy.Field must be rendered inside PaperCopy.");
  const { form, disabled } = context;
  return (
    <View className="gap-2">
      <Text variant="ppmoriSubheadingNormal" className="text-neutral-strongest">
        {label}
        {labelSuffix ? <Text className="text-neutral-weak">{` ${labelSuffix}`}</Text> : null}
      </Text>
      <Input disabled={disabled} error={form.errors[name]} testID={`${testID}-field`}>
        <Input.Text
          value={form.values[name]}
          onChangeText={(text) => form.change(name, text)}
          placeholder={placeholder ?? label}
          accessibilityLabel={label}
          autoCorrect={false}
          autoCapitalize={keyboardType === "email-address" ? "none" : "sentences"}
          returnKeyType="next"
          keyboardType={keyboardType}
          testID={testID}
        />
      </Input>
    </View>
  );
}

Root.displayName = "PaperCopy";
Field.displayName = "PaperCopy.Field";

/** The fields to order a paper copy by post. */
export const PaperCopy = Object.assign(Root, { Field });

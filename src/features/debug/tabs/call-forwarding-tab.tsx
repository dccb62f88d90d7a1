/*
 * Offers one text field and a button for each call of the call forwarding module, and prints what
 * the chosen call returns. All buttons share the one code and the one result text, which goes from
 * a running notice to either the answer as JSON or an error message.
 */
import { useState } from "react";
import { View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Input } from "#/src/design-system/input";
import { Text } from "#/src/design-system/text";
import { CallForwardingModule } from "#/src/platform/call-forwarding";
import { DebugPage, DebugSection } from "../kit";

/**
 * Only the initial content of the field; edits live in component state and are lost when the tab
 * unmounts.
 */
const FIRST_CODE = "*21*5551234567#";

/**
 * The keys double as button labels, React keys and the names in the running notice, so an entry
 * added here gets its button without further work. All entries take the code to share one
 * signature, though the indicator query ignores it.
 */
const CALLS: Record<string, (code: string) => Promise<unknown>> = {
  openDialer: (code) => CallForwardingModule.openDialer(code),
  sendUssdCode: (code) => CallForwardingModule.sendUssdCode(code),
  sendPhoneCall: (code) => CallForwardingModule.sendPhoneCall(code),
  getCallForwardingIndicator: () => CallForwardingModule.getCallForwardingIndicator(),
};

/** Hands a code to the phone as it was typed; the calls are real ones. */
export function DebugCallForwardingTab() {
  const [code, setCode] = useState(FIRST_CODE);
  // Undefined means that nothing has been run yet and hides the result section; an empty string
  // still shows it.
  const [result, setResult] = useState<string>();

  // Uses the code as it stood in the render whose button was pressed, so typing during a call
  // doesn't alter that call.
  const run = async (label: string, call: (code: string) => Promise<unknown>) => {
    setResult(`Running ${label}...`);
    try {
      // The await has to sit inside the try, or a rejected call would escape the catch.
      // JSON.stringify returns undefined for a call that resolves to undefined, and the empty
      // string then keeps the result section visible.
      setResult(JSON.stringify(await call(code), null, 2) ?? "");
    } catch (error) {
      // Anything can be thrown in JavaScript, so a value that isn't an Error is turned into text
      // instead of being asked for a message.
      setResult(`Error: ${error instanceof Error ? error.message : String(error)}`);
    }
  };

  return (
    <DebugPage>
      <DebugSection title="Phone Number / USSD Code">
        <Input size="compact">
          <Input.Text
            aria-label="Phone number or USSD code"
            accessibilityHint="Enter a phone number or USSD code to test"
            placeholder="e.g. *21*5551234567# or +15551234567"
            autoCapitalize="none"
            autoCorrect={false}
            value={code}
            onChangeText={setCode}
          />
        </Input>
      </DebugSection>
      <View className="gap-3">
        {Object.entries(CALLS).map(([label, call]) => (
          <Button
            key={label}
            aria-label={label}
            accessibilityHint={`Run ${label} debug action`}
            onPress={() => void run(label, call)}
          >
            <Text variant="body2High" maxFontSize={24} className="text-center">
              {label}
            </Text>
          </Button>
        ))}
      </View>
      {result === undefined ? null : (
        <DebugSection title="Result">
          <View className="rounded-xl border border-neutral-weaker p-3">
            <Text
              selectable
              variant="caption1Normal"
              className="text-neutral-strongest"
              style={{ fontFamily: "monospace" }}
            >
              {result}
            </Text>
          </View>
        </DebugSection>
      )}
    </DebugPage>
  );
}

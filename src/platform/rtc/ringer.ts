import { Alert } from "react-native";

export interface IncomingCall {
  caller: string;
  answer(): void;
  reject(): void;
}

/** Shows the call as the phone's system does; the answer takes it away again. */
export function ring({ caller, answer, reject }: IncomingCall): () => void {
  Alert.alert(
    caller,
    "Incoming call",
    [
      { text: "Decline", style: "destructive", onPress: reject },
      { text: "Answer", onPress: answer },
    ],
    { cancelable: false },
  );
  return () => {};
}

/*
 * Checks the feedback card's wording as one readable sentence, without rendering the card. Each
 * case passes through composeFeedback and is joined the way the card joins it.
 */
import { expect, test } from "vitest";
import { composeFeedback, type Feedback } from "./compose-feedback";

const link = (label: string) => ({ label, onPress() {}, accessibilityHint: "", testID: label });
const contact = { action: link("contact us.") };
const retry = { inlineAction: link("try again.") };

/** The feedback as the user reads it: the title, and the text with its link. */
function read(feedback: Feedback) {
  const { title, body, joiner, link } = composeFeedback(feedback);
  // An empty title becomes null, as the card shows neither.
  return [title || null, link ? body + joiner + link.label : body];
}

// In the first case the first ". " is at index 30, so the title is the first 31 characters, and
// the rest loses its final period before ", or contact us." follows.
test.each<[Feedback, [string | null, string]]>([
  [
    { message: "Location permission was denied. Type your address to continue.", ...contact },
    ["Location permission was denied.", "Type your address to continue, or contact us."],
  ],
  [{ message: "Nothing was found.", ...contact }, [null, "Nothing was found, or contact us."]],
  [
    { title: "Elsewhere", message: "Type another address", ...contact },
    ["Elsewhere", "Type another address, or contact us."],
  ],
  [
    { title: "No internet connection.", message: "Please check your connection and", ...retry, ...contact },
    ["No internet connection.", "Please check your connection and try again."],
  ],
  [{ message: "Check the number. Or search again." }, [null, "Check the number. Or search again."]],
])("reads %j as a title and a sentence that ends in the link", (feedback, texts) => {
  expect(read(feedback)).toEqual(texts);
});

import { describe, expect, it } from "vitest";
import { Conversation } from "./conversation";
import { hoursInWords, partnerAt } from "./partners";
import { wordingsOf } from "./speech";

const FRIEND = "+19175550142";
const CLINIC = "+13125550107";
const MONDAY = new Date(2026, 0, 5);

/** What the partner says to each message, one after the other. */
function talk(number: string, ...messages: string[]) {
  const conversation = new Conversation(partnerAt(number, MONDAY), "+12025550150");
  return messages.map((message) => conversation.reply([message]).sentences.join(" "));
}

describe("a partner", () => {
  it.each([
    ["Hi! How are you?", /doing well/],
    ["who is this?", /Maya/],
    ["Are you free on Saturday at 5?", /^On Saturday at 5 is perfect/],
    ["I use text to communicate.", /wait for your text/],
    ["Which number do you see?", /says 202-555-0150/],
    ["Hola, ¿cómo estás?", /Muy bien/],
    ["Is it raining? And where are you?", /cleared up.*station/],
  ])("answers %j to the matter", (message, reply) => {
    expect(talk(FRIEND, message)[0]).toMatch(reply);
  });

  it("books an appointment step by step", () => {
    expect(
      talk(CLINIC, "Hello, I need an appointment", "next Thursday at 3", "Robin Ellis", "when are you open?"),
    ).toEqual([
      "I can help with that. What day works for you?",
      "Next Thursday at 3 is free. What name shall I put down?",
      "Thank you, Robin Ellis. I've booked you in for next Thursday at 3.",
      "Today we're open from 8 AM to 5:30 PM.",
    ]);
  });

  it("repeats itself when asked, and not otherwise", () => {
    const [first, again, next] = talk(FRIEND, "I bought a boat", "Could you repeat that?", "It is blue");
    expect(again).toBe(first);
    expect(next).not.toBe(first);
  });

  it("answers what came in a burst once, and grows quiet when asked for patience again", () => {
    const conversation = new Conversation(partnerAt(FRIEND));
    expect(conversation.reply(["hi", "hello?", "thanks"]).sentences).toHaveLength(2);
    expect(conversation.reply(["One moment."]).sentences).toHaveLength(1);
    expect(conversation.reply(["Still typing."]).sentences).toEqual([]);
    expect(conversation.reply(["Hold on, typing.", "Where are you?"]).sentences).toHaveLength(1);
  });

  it("hangs up after a goodbye, in either language", () => {
    for (const goodbye of ["ok, bye!", "adiós"]) {
      expect(new Conversation(partnerAt(FRIEND)).reply([goodbye]).hangUp).toBe(true);
    }
  });
});

it.each([
  [["all day"], "We're here around the clock, every day."],
  [["closed"], "We're closed today, but I can still take your call."],
  [["11:30-14:30", "17:00-22:00"], "Today we're open from 11:30 AM to 2:30 PM, and from 5 PM to 10 PM."],
])("says the hours %j in words", (hours, words) => {
  expect(hoursInWords(hours)).toBe(words);
});

it("hears a sentence word by word before it settles", () => {
  expect(wordingsOf("Yes, of course.")).toEqual(["Yes", "Yes, of", "Yes, of course."]);
});

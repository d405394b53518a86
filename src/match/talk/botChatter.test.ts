/*
 * Drives the chatter with a clock that is moved by hand and a fixed random source, so each line is
 * predictable. Random 0 always passes the chance check and draws variant 1.
 */
import { expect, it, test } from "vitest";
import { type BotChatter, createBotChatter } from "./botChatter";

const BOT = 2;

function setUp(random = () => 0) {
  let time = 1_000_000;
  const chatter = createBotChatter(() => time, random);
  return { chatter, wait: (ms: number) => (time += ms) };
}

const decide = (chatter: BotChatter, standing: number, gain = false) =>
  chatter.onDecision({ playerId: BOT, assessment: { standing, gain } })?.mood ?? null;

test.each([
  [-0.5, -0.05, "comeback"],
  [0.5, 0, "caughtUp"],
  [0.1, 0.4, "confident"],
  [0.4, 0.7, "teasing"],
  [0.2, -0.1, "oops"],
  [0.3, -0.2, "praise"],
  [-0.3, -0.6, "behind"],
  [0.3, 0.4, null],
])("a bot whose standing goes from %d to %d feels %s", (before, after, mood) => {
  const { chatter } = setUp();
  // The first three decisions are silent by rule and only set the standing from which the fourth
  // is measured.
  for (let decision = 0; decision < 3; decision += 1) expect(decide(chatter, before)).toBeNull();
  expect(decide(chatter, after)).toBe(mood);
});

it("rarely speaks: not soon again, never the same twice, six times at most, and once at the end", () => {
  const { chatter, wait } = setUp();
  const said: (string | null)[] = [];
  for (let decision = 1; decision <= 30; decision += 1) {
    // Standings alternate between 0 and 0.3, 20 seconds apart. Decision 4 is "confident"; 5 comes
    // too soon, 6 would repeat the mood, and 7 is "oops". That gives the distance of 3 checked
    // below.
    said.push(decide(chatter, decision < 4 || decision % 2 ? 0 : 0.3));
    wait(20_000);
  }
  const both = ["confident", "oops"];
  expect(said.filter(Boolean)).toEqual([...both, ...both, ...both]);
  expect(said.indexOf("oops") - said.indexOf("confident")).toBe(3);
  expect(chatter.onEnded(BOT, "won")).toMatchObject({ key: "botchat.won.1" });
  expect(chatter.onEnded(BOT, "won")).toBeNull();
});

it("replies to messages, once for two in a row, and never twice with the same text", () => {
  const { chatter, wait } = setUp();
  const hello = { kind: "quick", body: "hi" } as const;
  expect(chatter.onReceived(BOT, hello)?.key).toBe("botreply.hello.1");
  expect(chatter.onReceived(BOT, hello)).toBeNull();
  wait(2000);
  // Variant 1 is drawn again, but was the last one used, so the reply moves on to 2.
  expect(chatter.onReceived(BOT, hello)?.key).toBe("botreply.hello.2");
  wait(2000);
  expect(chatter.onReceived(BOT, { kind: "quick", body: "toString" })).toBeNull();
});

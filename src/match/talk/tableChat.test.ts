/*
 * Tests the table chat against a fake channel and requests that stay open until the test answers
 * them. This lets live messages arrive before, between and after responses. `shown` reduces the
 * view to its status, the ids of the messages and the ids still to be announced.
 */
import { expect, it } from "vitest";
import type { ChatMessage } from "@/social/chat/chatMessages";
import { createChannels } from "../online/testChannels";
import { openTableChat } from "./tableChat";

/**
 * `at` also serves as the sequence number, and the id as the body, so a test names just an id and
 * a position.
 */
const line = (id: string, at: number, publicId = "sara"): ChatMessage => ({
  id,
  at,
  seq: at,
  kind: "text",
  body: id,
  user: { publicId, name: publicId },
});

/** A chat whose requests wait for `answer`; the oldest is answered first. */
function setUp() {
  const { echo, say } = createChannels();
  const asked: ((answer: object) => void)[] = [];
  const refused: unknown[] = [];
  const request = () => new Promise((answer) => asked.push(answer as never));
  const chat = openTableChat(
    {
      matchId: "m",
      myId: "me",
      echo,
      onRefused: (kind, { status }) => refused.push([kind, status]),
    },
    request as never,
  );
  return {
    chat,
    say,
    refused,
    // `which` counts the requests still waiting. An answered one is removed, so the later ones
    // move up by one.
    async answer(status: number, data: unknown, which = 0) {
      asked.splice(which, 1)[0]!({ status, ok: status < 300, data });
      // Lets promise callbacks run, so that the chat has handled the response before the test
      // looks at it.
      await Promise.resolve();
      await Promise.resolve();
    },
    shown: () => {
      const { messages, notices, status } = chat.view.get();
      return { status, said: messages.map(({ id }) => id), new: notices.map(({ id }) => id) };
    },
  };
}

it("shows earlier messages, but announces only new ones", async () => {
  const { chat, say, answer, shown } = setUp();
  say(".chat.message", line("new", 3));
  say(".chat.message", line("old", 1));
  // Live messages aren't shown until the first history arrives. "old" is then part of that
  // history, so it appears once and isn't announced.
  expect(shown()).toEqual({ status: "loading", said: [], new: [] });
  await answer(200, { messages: [line("old", 1), line("older", 0)], hidden: [] });
  expect(shown()).toEqual({ status: "ready", said: ["older", "old", "new"], new: ["new"] });

  say(".chat.message", line("gone", 4));
  say(".chat.deleted", { id: "gone" });
  // A deleted message must not come back when the same id arrives again.
  say(".chat.message", line("gone", 4));
  // Dismissing takes the message off the notices but leaves it in the conversation.
  chat.dismiss("new");
  expect(shown()).toEqual({ status: "ready", said: ["older", "old", "new"], new: [] });
});

it("announces messages that were missed while disconnected", async () => {
  const { chat, say, answer, shown } = setUp();
  await answer(200, { messages: [line("old", 1)], hidden: [] });
  void chat.reload();
  say(".chat.message", line("next", 3));
  await answer(200, { messages: [line("old", 1), line("missed", 2), line("next", 3)], hidden: [] });
  // Sorted because the order of the notices isn't what is tested here.
  expect(shown().new.toSorted()).toEqual(["missed", "next"]);
});

it("announces new messages after a failed first read, except those of hidden players", async () => {
  const { say, answer, shown } = setUp();
  await answer(500, null);
  say(".chat.message", line("new", 2));
  say(".chat.message", line("insult", 3, "omid"));
  const messages = [line("old", 1), line("new", 2)];
  // At least two requests are waiting by now, and the second is answered. "insult" arrived live
  // but must disappear, since the response lists its author as hidden.
  await answer(200, { messages, hidden: ["omid"] }, 1);
  expect(shown()).toEqual({ status: "ready", said: ["old", "new"], new: ["new"] });
});

it("adds the player's own message once, and reports a refused one", async () => {
  const { chat, say, answer, shown, refused } = setUp();
  await answer(200, { messages: [], hidden: [] });
  const sent = chat.send("text", "hello");
  // The same message arrives on the channel before the response to the send, and must still appear
  // once.
  say(".chat.message", line("mine", 1));
  await answer(201, line("mine", 1));
  expect(await sent).toBe(true);
  expect(shown().said).toEqual(["mine"]);

  const refusal = chat.send("sticker", "x");
  await answer(429, null);
  // A refused send resolves to false instead of throwing; the kind and status go to `onRefused`.
  expect(await refusal).toBe(false);
  chat.leave();
  expect(refused).toEqual([["sticker", 429]]);
});

it("hides blocked players and shows them again; only the latest response counts", async () => {
  const { chat, answer, shown } = setUp();
  const both = [line("a", 1), line("b", 2, "omid")];
  await answer(200, { messages: both, hidden: [] });
  void chat.reload();
  void chat.reload();
  // The later reload is answered first and hides "omid". The earlier one then answers with nobody
  // hidden and must be ignored, so "b" stays away.
  await answer(200, { messages: both, hidden: ["omid"] }, 1);
  await answer(200, { messages: both, hidden: [] });
  expect(shown().said).toEqual(["a"]);
  void chat.reload();
  await answer(200, { messages: both, hidden: [] });
  expect(shown().said).toEqual(["a", "b"]);
  void chat.reload();
  await answer(500, null);
  // A failed reload changes the status but keeps the messages already shown.
  expect(shown()).toMatchObject({ status: "failed", said: ["a", "b"] });
});

/*
 * Runs `sendOnce` against a scripted server and a manual clock, to check when it reads the room
 * again and which result it returns. The post and all reads take their statuses from one shared
 * list, so its order is the order of requests.
 */
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { ChatMessage } from "./chatMessages";
import { sendOnce } from "./sendOnce";

const line = (seq: number, body: string, publicId = "me"): ChatMessage => ({
  id: `${seq}`,
  seq,
  kind: "text",
  body,
  at: seq,
  user: { publicId, name: publicId },
});

/**
 * Sends a message to a server that returns these statuses in order. The first 200 comes with the
 * room's messages.
 */
async function send(statuses: number[], arrived: ChatMessage[]) {
  const clock = createManualClock();
  // The room already holds the same text by the same author, so finding it by text alone would
  // report an old message as the new one.
  let lines = [line(1, "hello")];
  const read = async () => {
    const status = statuses.shift()!;
    if (status === 200) lines = [...lines, ...arrived];
    return status;
  };
  // The post never succeeds, so an `ok` result can only come from the room's messages.
  const post = async () => ({ ok: false, status: statuses.shift()!, data: null }) as const;
  const isMine = ({ user }: ChatMessage) => user.publicId === "me";
  const said = { kind: "text", body: "hello" };
  const sent = sendOnce(said, post, { read, lines: () => lines, isMine }, clock);
  // Long enough for the waits between reads: the first case needs 1 + 2 seconds, after the
  // statuses 0 and 503.
  await clock.advance(60_000);
  const { ok, status, data } = await sent;
  return { ok, status, id: (data as ChatMessage | null)?.id, left: statuses.length };
}

it.each([
  ["it arrived", [0, 0, 503, 200], [line(2, "hello")], { ok: true, status: 200, id: "2" }],
  ["it did not", [0, 0, 200], [], { ok: false, status: 0 }],
  ["others said it", [504, 200], [line(2, "hello", "sara")], { ok: false, status: 504 }],
  ["it was refused", [422], [], { ok: false, status: 422 }],
  ["too many were sent", [429], [], { ok: false, status: 429 }],
  ["the session ended", [0, 401], [], { ok: false, status: 0 }],
])(
  "checks the room's messages after a lost response: %s",
  async (_, statuses, arrived, outcome) => {
    // `left: 0` shows that no listed status remained unused, so `sendOnce` didn't stop reading too
    // early.
    expect(await send(statuses, arrived)).toMatchObject({ ...outcome, left: 0 });
  },
);

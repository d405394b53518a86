/*
 * Plays scripted responses to redeemInviteCode and compares the outcomes. In rows with one
 * response the party request decides. Rows with two start with an unknown party code, after which
 * the same code is looked up as a room.
 */
import { afterEach, expect, test, vi } from "vitest";
import { redeemInviteCode } from "./redeemCode";

afterEach(() => vi.unstubAllGlobals());

const party = { id: "p", version: 1, members: [], code: "ABC123", gameId: "hex" };
const unknown = [404, { message: "party.errors.code_unknown" }] as const;

// With a game but no match, quickSeats leads to "waiting". During a match only a participant gets
// the "table", so "YOU" in place of "ME" leads to the party.
test.each([
  [
    [[200, { party: { ...party, quickSeats: 2 } }]],
    { kind: "waiting", gameId: "hex", code: "ABC123" },
  ],
  [
    [[200, { party: { ...party, status: "in_match", participants: ["ME"] } }]],
    { kind: "table", gameId: "hex" },
  ],
  [[[200, { party: { ...party, status: "in_match", participants: ["YOU"] } }]], { kind: "party" }],
  [[[409, { message: "party.errors.already_in_party" }]], { kind: "inParty" }],
  [[[409, { message: "party.errors.full" }]], { kind: "failed", key: "party.errors.full" }],
  [[unknown, [404, {}]], { kind: "failed", key: "invite.unknown" }],
  [[unknown, [500, {}]], { kind: "failed", key: "party.errors.generic" }],
  [
    [unknown, [200, { gameId: "hex", status: "open" }]],
    { kind: "room", gameId: "hex", code: "ABC123" },
  ],
  [
    [unknown, [200, { gameId: "hex", status: "done" }]],
    { kind: "failed", key: "room.errors.closed" },
  ],
] as [(readonly [number, object])[], object][])(
  "the responses %j lead to %j",
  async (answers, outcome) => {
    // Works on a copy, because shift removes entries and the row belongs to the table.
    const left = [...answers];
    vi.stubGlobal("fetch", async () => {
      const [status, body] = left.shift()!;
      return new Response(JSON.stringify(body), { status });
    });
    // Typed in lower case with a dash, so the "ABC123" in the room outcome also shows that the
    // code was normalized.
    expect(await redeemInviteCode("abc-123", "ME")).toEqual(outcome);
  },
);

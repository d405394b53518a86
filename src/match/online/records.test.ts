/*
 * Checks how the online match readers treat incomplete and unfamiliar data: unknown text is kept,
 * a broken seat is dropped alone, and missing fields stay distinguishable from null ones.
 */
import { expect, it } from "vitest";
import { readPush, readSnapshot } from "./records";

const seat = { userId: 11, seat: 0, name: "من", publicId: "abc123", camp: 2, isBot: false };

it("keeps a match with an invalid seat, and unknown values of newer servers", () => {
  const match = {
    state: { turn: 11 },
    seq: 3,
    deadline: 1010.5,
    phaseDeadline: null,
    players: [seat, { ...seat, userId: 12, seat: 1, publicId: null, out: true }],
    presenceSeats: [0],
    status: "paused",
    source: "tournament",
    result: [12, 11],
    winnerId: null,
    resultTiers: null,
    spectators: { count: 0, peak: 4 },
    watchChannel: null,
  };
  // The null seat has to disappear without the two valid ones, and the empty list of missed turns
  // becomes an empty record.
  const read = readSnapshot({ ...match, players: [...match.players, null], missedTurns: [] });
  expect(read).toMatchObject({ ...match, missedTurns: {} });
  expect(read.players).toHaveLength(2);
});

it("distinguishes a removed channel from a missing field", () => {
  const { watchChannel, missedTurns, players } = readSnapshot({ state: {}, seq: 1 });
  // Undefined means not sent. A null `watchChannel`, as in the match above, is kept as null.
  expect([watchChannel, missedTurns, players]).toEqual([undefined, undefined, []]);
  expect(readPush({ state: {}, seq: 2, missedTurns: { 11: 1 } }).missedTurns).toEqual({ 11: 1 });
});

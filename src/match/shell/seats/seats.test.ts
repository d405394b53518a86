/*
 * Checks how seats are divided into rows around the board, and how a roster becomes seat views.
 */
import { expect, it } from "vitest";
import { testRoster, testSeats } from "../testSeats";
import { placeSeats } from "./placeSeats";
import { buildSeatViews } from "./seatView";

/**
 * Writes a row as a string of seat numbers, so that a comparison covers the order too.
 */
const numbers = (seats: readonly { seat: number }[]) => seats.map(({ seat }) => seat).join("");

// Player 3 has seat 2. For "around", seat 3 is (3 - 2 + 4) % 4 = 1 step away, seat 0 is 2 steps
// and seat 1 is 3, which gives "301".
it.each([
  // Seating, player below the board, right to left, row above, row below.
  ["corners", 1, true, "10", "23"],
  ["corners", 1, false, "01", "32"],
  ["around", 3, false, "301", "2"],
  ["around", 3, true, "103", "2"],
  ["anticlockwise", 3, false, "103", "2"],
  ["anticlockwise", 3, true, "301", "2"],
  [undefined, 3, true, "013", "2"],
  ["around", null, false, "0123", ""],
] as const)(
  "seats %s around player %s (right to left: %s)",
  (seating, anchor, rtl, top, bottom) => {
    const rows = placeSeats(testSeats(4), seating, anchor, rtl);
    expect([numbers(rows.top), numbers(rows.bottom)]).toEqual([top, bottom]);
  },
);

it("distinguishes bots from disconnected people, and names players without a name", () => {
  // Listed from the last seat to the first, so the expected order depends on sorting.
  const roster = [
    { ...testRoster(3)[2]!, name: "" },
    { ...testRoster(3)[1]!, isBot: true },
    testRoster(3)[0]!,
  ];
  const views = buildSeatViews({
    roster,
    presentation: [{ seat: 1, playerId: 2, role: "", pieces: { items: [] } }],
    activeSeats: [0],
    absentSeats: [1, 2],
    connection: "degraded",
    myUserId: null,
    missedTurns: { 3: 2 },
    fallbackName: (seat) => `Player ${seat + 1}`,
    thinking: [1, 2],
  });
  // Seat 1 is absent as well, but a bot stays a bot.
  expect(views.map(({ connection }) => connection)).toEqual([
    "reconnecting",
    "bot",
    "disconnected",
  ]);
  // A bot is playing the turn that the first player has missed.
  expect(views.map(({ thinking }) => thinking)).toEqual([true, false, false]);
  expect(views[1]).toMatchObject({ side: null });
  // An empty list of pieces is dropped from the view.
  expect(views[1]).not.toHaveProperty("pieces");
  expect(views[2]).toMatchObject({ name: "Player 3", missedTurns: 2, isYou: false });
});

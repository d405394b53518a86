/*
 * Checks a table whose bot code never arrives: a cancelled offer must stay without a move, and a
 * repeated one must get the fallback move once the loading limit has passed.
 */
import { expect, it, vi } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { GameMove } from "@/runtime/rules/state";
import { lateBots } from "./lateBots";

// This promise never settles, which keeps the driver in its loading state for the whole test.
vi.mock("./lastingWorker", () => new Promise(() => {}));

it("plays the table's own moves until the bots' code has loaded", async () => {
  const clock = createManualClock();
  const submit = vi.fn(async () => "accepted");
  const thinking: number[][] = [];
  const move: GameMove = { type: "move" };
  const bots = lateBots({
    gameId: "tictactoe",
    matchId: "device:tictactoe:x",
    seats: [2, 3],
    players: [1, 2, 3],
    submit,
    fallback: () => move,
    onThinking: (seats) => void thinking.push(seats),
    pacing: { handoverMs: 0, multiActionTurns: false, independentSeats: false },
    clock,
  });
  const offer = { seq: 1, turn: 2, actors: [1, 2, 3], views: {}, actor: 1 };
  bots.offer(offer);
  bots.cancel();
  await clock.advance(60_000);
  expect(submit).not.toHaveBeenCalled();

  bots.offer(offer);
  await clock.advance(10_000);
  // Seat 1 isn't a bot, and seat 3 isn't on turn while seats aren't independent, so only seat 2
  // moves.
  expect(submit.mock.calls).toEqual([[2, move]]);
  expect(thinking).toEqual([[2], [], [2]]);
  bots.dispose();
});

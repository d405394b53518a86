// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { HOME } from "../board";
import type { LudoState } from "../rules";
import { position } from "../testPosition";
import { pieceSpot, shownPositions } from "./layout";
import { freeBand } from "./notices";
import { LudoModule } from "./table";

/**
 * Long enough for the die to land in these tests, yet shorter than the 850 ms for which a playable
 * roll is shown.
 */
const LANDED_MS = 700;

// The tests move time by hand. They use the async variant of advancing because `landRoll`
// continues in a promise callback, which has to run between the timers.
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** Opens the first player's table; it is this player's turn. */
async function open(pieces: number[][], fields: Partial<LudoState> = {}, members: object = {}) {
  const play = await mountWithoutEngine(new LudoModule(), members);
  play.deliver(position(pieces, fields));
  const { els } = play.table;
  // Reads the buttons from the DOM at each call, so the result follows later updates. The values
  // are strings such as "0", as in `dataset`.
  const moves = () =>
    [...els.moves!.querySelectorAll("button")].map(({ dataset }) => dataset.piece);
  return { ...play, els, moves, sent: () => play.hostCalls.filter(([what]) => what === "intent") };
}

it("sends one roll, and offers its moves only after the die has landed", async () => {
  const { els, deliver, moves, sent } = await open([[3, 9], []]);
  els.die!.click();
  // The second tap must send nothing, because the first roll is still unanswered.
  els.die!.click();
  expect(sent()).toHaveLength(1);
  const rolled = { phase: "move", dice: 2, lastRoll: 2, moveSeq: 1 } as const;
  deliver(position([[3, 9], []], rolled), { answers: 1 });
  expect(moves()).toEqual([]);
  await vi.advanceTimersByTimeAsync(LANDED_MS);
  expect(moves()).toEqual(["0", "1"]);
  // This element is kept across the next dock update. If the update rebuilt the buttons, the
  // focused node would leave the document and `activeElement` would change.
  const second = els.moves!.querySelectorAll("button")[1]!;
  second.focus();
  // The dock is also updated when the roll has been shown long enough.
  await vi.advanceTimersByTimeAsync(1000);
  expect(document.activeElement).toBe(second);
  second.click();
  expect(sent()).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(20);
  // The button of the sent move stays in the dock but can't be pressed again while the move is
  // unanswered.
  expect(els.moves!.querySelector<HTMLButtonElement>("[data-sent]")?.disabled).toBe(true);
});

it("offers only one pawn of a full yard, and only to the player on turn", async () => {
  const six = { phase: "move", dice: 6, lastRoll: 6 } as const;
  // All four pawns are in the yard, so each would make the same entering move and one button
  // stands for them all.
  expect((await open([[], []], six)).moves()).toEqual(["0"]);
  const spectator = { me: { myPlayerId: null, spectating: true } };
  // Player 1 is on turn, so neither player 2 nor a spectator may get moves, send a roll or see an
  // enabled die.
  for (const members of [{ me: { myPlayerId: 2 } }, spectator]) {
    const { moves, els, sent } = await open([[], []], six, members);
    els.die!.click();
    expect([moves(), sent(), els.die!.getAttribute("aria-disabled")]).toEqual([[], [], "true"]);
  }
});

it.each([
  ["needs a six", [[], []], 3, {}, "ui.noSix"],
  ["has no move with a six", [[42, 41, 43, 43], []], 6, {}, "ui.noMove"],
  ["is watched", [[], []], 3, { me: { myPlayerId: null, spectating: true } }, "ui.noSixWatching"],
  ["is a rival", [[], []], 3, { me: { myPlayerId: 2 } }, "ui.noSixBy"],
])(
  "explains why the turn has ended if the player %s",
  async (_name, pieces, roll, members, text) => {
    const { deliver, els } = await open(pieces, {}, members);
    // The turn has gone to player 2 and the phase is not "move", which is how the table recognises
    // a roll that couldn't be played.
    deliver(position(pieces, { turn: 2, lastRoll: roll, moveSeq: 1, moveNumber: 1 }));
    await vi.advanceTimersByTimeAsync(LANDED_MS);
    expect(els.fx?.textContent).toContain(text);
  },
);

it("ranks the other players by their pawns if the server ends the game", async () => {
  const { table, raise } = await open([[2], [9], [30]]);
  raise({ type: "match.ended", payload: { rankings: [], winnerId: 1 } });
  const outcome = table.presentation().outcome(table.state!);
  // The winner comes first although their pawn at 2 is the furthest back. The others follow by
  // progress: player 3 at 30, then player 2 at 9.
  expect(outcome?.ranking).toEqual([1, 3, 2]);
  expect(outcome?.subtitle).toBe("ui.reason.forfeit");
});

it("keeps notices away from the latest move", () => {
  // A move at 0.2 is near the top, so the notice goes to the bottom; moves at 0.2 and 0.8 leave
  // only the middle free.
  expect([freeBand([0.5]), freeBand([0.2]), freeBand([0.2, 0.8])]).toEqual([
    "top",
    "bottom",
    "middle",
  ]);
});

it("draws every position of every seat on a cell of its own", () => {
  // Every seat walks the same track from its own corner, so shared squares collapse in the set.
  // The coordinates are joined into a string because a set compares objects by identity, not by
  // value.
  const spots = [0, 1, 2, 3].flatMap((corner) =>
    Array.from({ length: HOME + 1 }, (_, position) => {
      const { x, y } = pieceSpot(corner, position, 0);
      return `${x},${y}`;
    }),
  );
  // 40 shared squares and four lanes of four.
  expect(new Set(spots).size).toBe(40 + 16);
  // Pawns at home spread over the lane cells that are still free, from the end backwards. The pawn
  // on 42 keeps its cell, so the three at home take 43, 41 and 40.
  expect(shownPositions([HOME, 42, HOME, HOME])).toEqual([43, 42, 41, 40]);
});

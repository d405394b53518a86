// @vitest-environment happy-dom
import { describe, expect, it, vi } from "vitest";
import type { ResyncOutcome } from "@/runtime/contract";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import type { TicTacToeState } from "../rules";
import { position } from "../testPosition";
import { TicTacToeModule } from "./table";

/**
 * One mark each, with the viewer on turn by default, so a test can tap a taken cell or an empty
 * one.
 */
const ROWS = "X.... .O... ..... ..... .....";

/**
 * Mounts the table without an engine and delivers a first state. `changes` overrides fields of
 * that state, and `members` goes to the mount.
 */
async function open(changes: Partial<TicTacToeState> = {}, members: object = {}) {
  const play = await mountWithoutEngine(new TicTacToeModule(), members);
  play.deliver(position(ROWS, changes));
  return play;
}

describe("a tap", () => {
  it.each([
    ["on a mark", {}, 0, 0, "errors.cell_occupied"],
    ["beside the board", {}, 5, 0, "errors.out_of_bounds"],
    ["off turn", { turn: 2 }, 0, 0, "errors.not_your_turn"],
    ["after the end", { phase: "finished", turn: null, winner: 2 }, 2, 2, "errors.game_over"],
  ] as const)("explains why %s is not a move", async (_name, changes, row, col, reason) => {
    const { table, hostCalls } = await open(changes as Partial<TicTacToeState>);
    // The cases also fix the order of the checks: the tap off turn is on a taken cell but reports
    // the turn, and the tap after the end has nobody on turn but reports the end.
    table.onCellTap({ row, col });
    // Texts come back as their keys here, so the toast can be compared with the key itself.
    expect(table.els.toast?.textContent).toBe(reason);
    expect(hostCalls.some(([what]) => what === "intent")).toBe(false);
  });

  it("on an empty cell is sent once, and shown until the response", async () => {
    const { table, scene, hostCalls, answers } = await open();
    table.targets?.buttonAt(2, 2)?.click();
    // A different empty cell, which would be a legal move if the first were not still waiting for
    // its answer.
    table.onCellTap({ row: 3, col: 3 });
    expect(hostCalls.filter(([what]) => what === "intent")).toEqual([["intent", "move", 1]]);
    expect(hostCalls).toContainEqual(["haptic", "light"]);
    expect(scene.showPending?.mock.calls).toEqual([[{ row: 2, col: 2 }]]);
    // A refusal brings no new state that would remove the preview, so the table has to clear it.
    answers[0]!.resolve("refused");
    await vi.waitFor(() => expect(scene.clearPending).toHaveBeenCalled());
  });

  it("with an immediate response leaves nothing pending", async () => {
    const { table, scene, host, deliver } = await open();
    // Delivers the new state before the promise resolves. A preview shown after that would stay on
    // the board although its answer had already come.
    host.sendIntent = async (_intent, answers) => {
      deliver(position(ROWS, { turn: 2, moveSeq: 1 }), { answers });
      return "accepted";
    };
    table.onCellTap({ row: 2, col: 2 });
    expect(scene.showPending).not.toHaveBeenCalled();
  });
});

it.each<[ResyncOutcome, number]>([
  ["newer", 0],
  ["unchanged", 1],
])("after a lost response, keeps the mark only if the table is %s", async (outcome, cleared) => {
  const { table, scene, host, deliver, answers } = await open();
  host.resync = async () => {
    // Stands for a move that did reach the server: the state that comes back already holds the
    // result, so the table need not clear anything itself.
    if (outcome === "newer") deliver(position(ROWS, { turn: 2, moveSeq: 1 }));
    return outcome;
  };
  table.onCellTap({ row: 2, col: 2 });
  answers[0]!.reject();
  await vi.waitFor(() => expect(table.pending).toBe(false));
  // Gives callbacks that are still queued a chance to run, so that a late `clearPending` would be
  // counted too.
  await Promise.resolve();
  expect(scene.clearPending).toHaveBeenCalledTimes(cleared);
});

it("shows the end of a game that was abandoned", async () => {
  const { table, raise } = await open({ xSeat: 1 });
  const payload = { rankings: [2, 1], winnerId: 2 };
  // No finished state is delivered: the ranking and the reason have to come from this event.
  raise({ type: "match.ended", payload });
  const shown = table.presentation();
  expect(shown.outcome(table.state!)).toMatchObject({
    ranking: [2, 1],
    subtitle: "ui.reason.forfeit",
  });
  // The delivered position was still in play, yet no seat may appear on turn once the match has
  // ended.
  expect(shown.activeSeats(table.state!)).toEqual([]);
  // The second seat plays X and gets X's colour.
  expect(shown.seatColors).toEqual(["#49c6f2", "#ff7a6b"]);
});

it("first explains the goal, and then counts the missing marks", async () => {
  const { table } = await open();
  const { status, guidance } = table.presentation();
  expect(status(table.state!)?.text).toBe("ui.moveHint؛ ui.emptyCells");
  expect(guidance?.(table.state!)?.id).toBe("line");
  // Passed straight to the functions without being delivered, which works because they read the
  // state they are given. The viewer has no mark on it, so both texts change.
  const fresh = position("..... ..... ..... ..... .....");
  expect(status(fresh)?.text).toBe("ui.firstMoveHint");
  expect(guidance?.(fresh)?.id).toBe("four");
});

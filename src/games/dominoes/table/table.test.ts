// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import rules, { type DominoesState } from "../rules";
import type { DominoTile } from "../tiles";
import { DominoesModule } from "./table";

/**
 * The fixed seed gives the same deal in every run, so a failure can be repeated.
 */
const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const dealt = rules.forPlayer!(rules.initialState([1, 2], {}, random), 1);

/**
 * Mounts the module, lays `changes` over the fixed deal and delivers the result with player 1 to
 * move. `changes` is spread last, so a test can override any of the defaults. `sent` reads the
 * recorded host calls anew each time and lists the types of the intents so far.
 */
async function open(changes: Partial<DominoesState>, options = {}) {
  const play = await mountWithoutEngine(new DominoesModule(), options);
  // The hand count must match the tiles the test supplies. Otherwise `isHandComplete` is false,
  // `mustDraw` never holds and the module may request the state again.
  const { length } = changes.secret?.[1] ?? dealt.secret[1]!;
  const handCounts = { ...dealt.handCounts, 1: length };
  const state: DominoesState = { ...dealt, turn: 1, openingTile: null, handCounts, ...changes };
  play.deliver(state);
  const sent = () => play.hostCalls.filter(([what]) => what === "intent").map(([, type]) => type);
  return { ...play, state, sent };
}

const CHAIN = { chain: [[3, 5]], ends: { left: 3, right: 5 } } as unknown as Partial<DominoesState>;

it("the second tap places a tile that fits at one end", async () => {
  const { table, sent } = await open({
    ...CHAIN,
    secret: {
      1: [
        [2, 5],
        [0, 0],
      ],
    },
  });
  // 0 matches neither 3 nor 5, so this tap selects nothing. The next one selects [2, 5], which
  // fits only at the right end.
  table.onTileTap([0, 0]);
  table.onTileTap([2, 5]);
  expect([table.chosenEnds(table.state!), sent()]).toEqual([["right"], []]);
  // The left end shows 3, so nothing is placed. The selection survives, which makes the next tap
  // on the tile the second one.
  table.onEndTap("left");
  expect(sent()).toEqual([]);
  table.onTileTap([2, 5]);
  expect(sent()).toEqual(["place"]);
});

it("lets the player choose if a tile fits at both ends, and offers to draw only if none fits", async () => {
  const both = await open({ ...CHAIN, secret: { 1: [[3, 5]] } });
  // The tile has both a 3 and a 5, so the player has to pick an end.
  both.table.onTileTap([3, 5]);
  expect(both.table.els.ends!.hidden).toBe(false);
  // A playable tile rules out drawing, even if the button gets a click.
  both.table.els.draw!.click();
  expect(both.sent()).toEqual([]);
  both.table.els.leftEnd!.click();
  expect(both.sent()).toEqual(["place"]);

  const none = await open({ ...CHAIN, secret: { 1: [[0, 0]] } });
  none.table.els.draw!.click();
  expect(none.sent()).toEqual(["draw"]);
});

it("doesn't ask for a draw while a shared device is passed on and hides the tiles", async () => {
  // `ownPlayer` is null on a shared device, where the seat follows the turn.
  const shared = { me: { myPlayerId: null } };
  const { table, deliver, state } = await open({ ...CHAIN, secret: { 1: [[0, 0]] } }, shared);
  const { draw } = table.els as { draw: HTMLButtonElement };
  const asks = () => [draw.disabled, table.presentation().status(table.state!)?.text];
  expect(asks()).toEqual([false, "ui.mustBuy"]);
  // The public state has no tiles, and a shared device doesn't fall back on the remembered hand.
  // The hand is then empty while its count is still 1, so it is incomplete and not a reason to
  // draw.
  deliver(rules.forPublic!(state));
  expect(asks()).toEqual([true, undefined]);
});

it("keeps the hand when an update hides it, and reloads it if it can't be right", async () => {
  let asked = 0;
  const { table, deliver, host, state } = await open({
    ...CHAIN,
    secret: {
      1: [
        [2, 5],
        [0, 0],
      ],
    },
  });
  host.resync = async () => {
    asked += 1;
    return "unchanged";
  };
  // The two remembered tiles still match the count of 2, so no reload is needed.
  const next = { ...state, secret: {}, moveSeq: 1, handCounts: { 1: 2, 2: 6 } };
  deliver(next);
  expect([table.handOf(next), asked]).toEqual([
    [
      [2, 5],
      [0, 0],
    ],
    0,
  ]);
  // The count is now 3 but two tiles are remembered. The third can't be known here, so the state
  // is requested once.
  const grown = { ...next, moveSeq: 2, handCounts: { 1: 3, 2: 6 } };
  deliver(grown);
  expect(asked).toBe(1);
});

it("shows how the hand ended over the board, even if the match is over too", async () => {
  const { table, deliver, scene, state } = await open({ ...CHAIN, secret: { 1: [[2, 5]] } });
  // `announceEnd` waits for this promise and shows nothing unless it gives true.
  scene.whenSettled = vi.fn(async () => true);
  const placed = { type: "place", player: 1, tile: [2, 5], end: "right" } as const;
  const end = { phase: "finished", turn: null, winner: 1, endReason: "domino" } as const;
  const won: DominoesState = { ...state, ...end, lastMove: placed, rankings: [1, 2], moveSeq: 1 };
  deliver(won);
  const notice = () => table.els.fx!.querySelector(".qeb-flourish:not([data-state])")?.textContent;
  // The notice follows an awaited promise, so it isn't there yet when `deliver` returns.
  await vi.waitFor(() => expect(notice()).toBe("ui.dominoYou"));
});

it("returns the keyboard focus to the hand after a tile was placed", async () => {
  const tiles: DominoTile[] = [
    [3, 5],
    [5, 5],
  ];
  const { table, deliver, state } = await open({ ...CHAIN, secret: { 1: tiles } });
  // [3, 5] fits at both ends, so the first tap only selects it and the end button can take the
  // focus.
  table.onTileTap(tiles[0]!);
  const { leftEnd, rack } = table.els;
  leftEnd!.focus();
  expect(document.activeElement).toBe(leftEnd);
  leftEnd!.click();
  // One tile is left in the hand, and the count has to agree with it.
  const counts = { 1: 1, 2: 7 };
  const laid: DominoesState = {
    ...state,
    secret: { 1: [tiles[1]!] },
    handCounts: counts,
    moveSeq: 1,
  };
  deliver(laid);
  await expect.poll(() => rack!.contains(document.activeElement)).toBe(true);
});

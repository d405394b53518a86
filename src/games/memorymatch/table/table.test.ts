// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import type { MemoryMatchState } from "../board";
import rules from "../rules";
import { createMemorySoloSession } from "../session";
import { deal, flip } from "../testPosition";
import { MemoryMatchModule } from "./table";

/**
 * Player 1's view, because an online table receives only what the rules show that player.
 */
const seen = (state: MemoryMatchState) => rules.forPlayer!(state, 1);

/**
 * `intents` is a function so that each call counts the flips sent so far, from the first delivery
 * on.
 */
async function open(state: MemoryMatchState, options: object = {}) {
  const play = await mountWithoutEngine(new MemoryMatchModule(), options);
  play.deliver(state);
  const intents = () => play.hostCalls.filter(([what]) => what === "intent").length;
  return { ...play, intents };
}

// Each row expects the first check that fails. Cards 3 and 11 match, so player 1 stays on turn and
// the refusal concerns the card. Cards 3 and 4 differ, so the turn passes and card 5 is refused
// even though it is closed.
it.each([
  ["a matched card", flip(deal(), 3, 11), 3, {}, "errors.already_open"],
  ["the first card again", flip(deal(), 3), 3, {}, "errors.already_open"],
  ["a card outside the board", deal(), 16, {}, "errors.out_of_bounds"],
  ["a card off turn", flip(deal(), 3, 4), 5, {}, "errors.not_your_turn"],
  [
    "a card as a spectator",
    deal(),
    5,
    { spectating: true, myPlayerId: null },
    "errors.not_in_match",
  ],
  [
    "a card after the end",
    { ...deal(), phase: "finished", turn: null, winner: 2 },
    5,
    {},
    "errors.game_over",
  ],
] as const)("says why %s cannot be turned", async (_name, state, index, me, reason) => {
  const { table, intents } = await open(seen(state as MemoryMatchState), { me });
  table.onCardTap(index);
  // The toast shows the bare text key here, and a refused tap must send nothing.
  expect([table.els.toast?.textContent, intents()]).toEqual([reason, 0]);
});

// The second card arrives at 5000 and the pause lasts 900 ms, so taps count again from 5900: the
// one at 5400 is dropped, the one at 6000 is sent.
it("on a shared phone, ignores a third tap until the other player has seen both cards", async () => {
  const now = vi.spyOn(performance, "now").mockReturnValue(5000);
  // Without a player id and without `spectating`, the table counts as shared by both players.
  const { table, deliver, intents } = await open(flip(deal(), 3), { me: { myPlayerId: null } });
  deliver(flip(deal(), 3, 4));
  now.mockReturnValue(5400);
  table.onCardTap(5);
  expect(intents()).toBe(0);
  now.mockReturnValue(6000);
  table.onCardTap(5);
  expect(intents()).toBe(1);
  now.mockRestore();
});

it.each([
  ["by the response", { answers: 1 }],
  ["by the live channel", {}],
])("turns the second card as soon as the first one is opened %s", async (_, meta) => {
  const { table, scene, intents, deliver } = await open(seen(deal()));
  // Only the first tap is sent. The other three wait in the queue, and the repeated 3 gets in
  // because the delivered state still has that card closed.
  for (const index of [3, 3, 4, 5]) table.onCardTap(index);
  expect([intents(), scene.beginTurn!.mock.calls]).toEqual([1, [[3], [3], [4], [5]]]);
  deliver(seen(flip(deal(), 3)), meta);
  // The queued 3 is skipped because that card is open by now, so the second intent is card 4.
  expect(intents()).toBe(2);
  // The cards differ, so the third tap would be the other player's move.
  deliver(seen(flip(deal(), 3, 4)), { answers: 2 });
  // Card 5 was still queued when the turn passed, so its turning is cancelled. The toast stays
  // empty because queued taps are dropped without an error.
  expect([intents(), scene.cancelTurn!.mock.calls.length]).toEqual([2, 1]);
  expect(table.els.toast?.textContent).toBe("");
});

// Here card 4 is tapped after the delivery, so it must not wait for the response to the first
// flip.
it("sends the second card at once if the live channel has already opened the first one", async () => {
  const { table, intents, deliver } = await open(seen(deal()));
  table.onCardTap(3);
  deliver(seen(flip(deal(), 3)));
  table.onCardTap(4);
  expect(intents()).toBe(2);
});

it("turns the second card even if the response about the first one is lost", async () => {
  const { table, intents, deliver, answers } = await open(seen(deal()), {
    // Stands in for the refetch after an uncertain response: it delivers the state with card 3
    // open, which lets the queued card 4 go out.
    async resync() {
      deliver(seen(flip(deal(), 3)), { seq: 2 });
      return "newer";
    },
  });
  for (const index of [3, 4]) table.onCardTap(index);
  answers[0]!.resolve("uncertain");
  await vi.waitFor(() => expect(intents()).toBe(2));
});

// Card 5 is queued when one card has been flipped. The next state has four flips, three more,
// while a queued tap allows for just one: the player's own flip before it.
it("drops a queued card if the other player has played since, even if it's the player's turn again", async () => {
  const { table, intents, deliver } = await open(seen(flip(deal(), 3)));
  for (const index of [4, 5]) table.onCardTap(index);
  deliver(seen(flip(deal(), 3, 4, 6, 7)));
  expect([table.state!.turn, intents()]).toEqual([1, 1]);
});

// Row 1, column 2 is card 6 on a board four cards wide. Card 7 is queued behind it, and the
// refusal drops both.
it("starts to turn a card while its flip is sent, and turns it back after a refusal", async () => {
  const { table, scene, intents, answers } = await open(seen(deal()));
  table.targets!.buttonAt(1, 2)!.click();
  table.onCardTap(7);
  expect([intents(), scene.beginTurn!.mock.calls]).toEqual([1, [[6], [7]]]);
  // While the flip is unanswered, the targets are marked as disabled, although taps on the board
  // can still be queued.
  await vi.waitFor(() =>
    expect(table.targets!.buttonAt(0, 0)!.getAttribute("aria-disabled")).toBe("true"),
  );
  // Read anew each time, because the text depends on `isLate`: "sending" appears only once the
  // answer is late.
  const status = () => table.presentation().status(table.state!)?.text;
  expect(status()).toBe("ui.goalHint");
  table.isLate = true;
  expect(status()).toBe("ui.sending");
  answers[0]!.resolve("refused");
  await vi.waitFor(() => expect(scene.cancelTurn).toHaveBeenCalled());
  expect(table.targets!.buttonAt(0, 0)!.hasAttribute("aria-disabled")).toBe(false);
});

// The cards are flipped in order from a fresh deal. In the last row two misses bring the turn back
// to player 1, who sees the reminder instead of the opening hint.
it.each([
  ["goalHint", [], "first"],
  ["secondHint", [3], "second"],
  ["pairFoundHint", [3, 11], "first"],
  ["rememberHint", [3, 4, 5, 6], "first"],
])("hints: %s", async (hint, cards, tip) => {
  const { table } = await open(seen(flip(deal(), ...cards)));
  const { status, guidance } = table.presentation();
  expect(status(table.state!)?.text).toBe(`ui.${hint}`);
  expect(guidance?.(table.state!)?.id).toBe(tip);
});

it("in a solo game, announces the end without a result", async () => {
  const deck = [0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6, 7];
  // Matches faces 0 to 6 with their partners eight places on, 14 cards in all. Card 7 is open, so
  // flipping 15 completes the last pair.
  const matched = deck.slice(0, 7).flatMap((face) => [face, face + 8]);
  const run = createMemorySoloSession({ deck, matched, open: [7], flips: 19 })!;
  const play = await open(run.state() as MemoryMatchState, { mode: "solo" });
  const { table, scene, deliver } = play;
  table.refreshPresentation();
  run.dispatch({ type: "flip", index: 15 });
  deliver(run.state() as MemoryMatchState);
  // The end sound comes from the standings, which solo play provides even though its outcome is
  // null.
  await vi.waitFor(() => expect(scene.cue!.mock.calls).toEqual([["sfx-win", 0.5]]));
  const { status, outcome } = table.presentation();
  expect(status(table.state!)?.text).toBe("ui.solo.complete");
  expect(outcome(table.state!)).toBeNull();
});

// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import rules, { type HaftKhabisState } from "../rules";
import { moved, position } from "../testPosition";
import { HaftKhabisModule } from "./table";

/**
 * Mounts the table with player 1's view and returns helpers that search its root. Entries in
 * `options` replace the defaults, so a test that passes its own sendIntent can't check the
 * returned mock.
 */
async function open(state: HaftKhabisState, options = {}) {
  const sendIntent = vi.fn(async () => "accepted" as const);
  const play = await mountWithoutEngine(new HaftKhabisModule(), { sendIntent, ...options });
  play.deliver(rules.forPlayer!(state, 1));
  const { table } = play;
  // Gives null when nothing matches, whatever the type says; the wait for [data-idle] below relies
  // on that.
  const find = (selector: string) => table.root!.querySelector<HTMLButtonElement>(selector)!;
  const card = (code: string) => find(`.haft-hand [data-key="${code}"]`);
  // Skips hidden buttons, so pressing one that isn't offered throws instead of passing unnoticed.
  const press = (action: string) => find(`[data-action="${action}"]:not([hidden])`).click();
  const cards = () => table.root!.querySelectorAll(".haft-hand [data-key]").length;
  return { ...play, sendIntent, find, card, press, cards };
}

it("plays a card at the second tap, and explains why another card can't be played", async () => {
  // The pile shows S9 by default: S3 follows its suit, while H4 matches neither suit nor rank.
  const { table, card, sendIntent } = await open(position({ hands: ["S3 H4 D5", "H5"] }));
  const error = vi.spyOn(table, "showError");
  card("H4").click();
  expect(error).toHaveBeenCalledWith("errors.must_match", "cards");
  card("S3").click();
  expect(sendIntent).not.toHaveBeenCalled();
  card("S3").click();
  expect(sendIntent.mock.calls).toEqual([[{ type: "play", card: "S3" }, 1]]);
});

it.each([
  ["a jack its suit", "H11", '[data-suit="D"]', { suit: "D" }],
  ["a two its target", "S2", '[data-player="3"]', { target: 3 }],
])("lets the player choose %s before the card is played", async (_, code, choice, move) => {
  // Three hands are needed, because with two players pickCard fills in the only possible target
  // for a two.
  const state = position({ hands: ["S2 H11 D5", "H5", "D3"] });
  const { find, card, press, sendIntent } = await open(state);
  card(code).click();
  // The second tap sends nothing yet: selectedPlay finds no legal move while the suit or target is
  // null, and submit ignores null. The selection stays, so the choice can still be added.
  card(code).click();
  expect(find('[data-action="confirm"]').disabled).toBe(true);
  find(choice).click();
  press("confirm");
  expect(sendIntent.mock.calls).toEqual([[{ type: "play", card: code, ...move }, 1]]);
});

it("calls the last card if the player has pressed the button", async () => {
  const { card, press, sendIntent } = await open(position({ hands: ["S3 H4", "H5"] }));
  card("S3").click();
  // Only sets `declared` in the selection; the announcement travels with the play as lastCard.
  press("last-card");
  press("confirm");
  expect(sendIntent.mock.calls).toEqual([[{ type: "play", card: "S3", lastCard: true }, 1]]);
});

it("offers a refused card again, and nothing after the end", async () => {
  const state = position({ hands: ["S3 H4 D5", "H5"] });
  const { table, card, raise, find } = await open(state, { sendIntent: async () => "refused" });
  card("S3").click();
  card("S3").click();
  await vi.waitFor(() => expect(table.pending).toBe(false));
  expect(card("S3").getAttribute("aria-disabled")).toBe("false");
  // Selects the card again, so that the end of the match has a selection to remove.
  card("S3").click();
  raise({ type: "match.ended", payload: { rankings: [2, 1], winnerId: 2 } });
  expect(table.selection).toBeNull();
  expect(card("S3").getAttribute("aria-disabled")).toBe("true");
  await vi.waitFor(() => expect(find("[data-idle]")).not.toBeNull());
});

it("lets the player draw, except while a card is selected", async () => {
  const state = position({ hands: ["S7 H4", "H5"] }, { pendingDraw: 4 });
  const { find, card, press, sendIntent } = await open(state);
  const stock = find(".haft-stock");
  card("S7").click();
  expect(stock.disabled).toBe(true);
  press("clear");
  stock.click();
  expect(sendIntent.mock.calls).toEqual([[{ type: "draw" }, 1]]);
});

it("moves the focus before it changes the pile, because the focus forces a layout", async () => {
  const state = position({ hands: ["S3 H4 D5", "H5"] });
  const { table, card, find, deliver } = await open(state);
  // Focused before the listener is added, so only the focus change caused by the update is
  // recorded.
  card("S3").focus();
  const topCards: unknown[] = [];
  table.root!.addEventListener("focusin", () =>
    topCards.push(find(".haft-cards > [data-top]").dataset.cardFace),
  );
  deliver(rules.forPlayer!(moved(state, ["S3"]), 1));
  // S9 is still on top when the focus leaves the removed S3, so the hand was updated before the
  // centre. The other order would record S3.
  expect(topCards).toEqual(["S9"]);
});

it("keeps the hand if an update has none, and reloads it if it may be wrong", async () => {
  const resync = vi.fn(async () => "unchanged" as const);
  const state = position({ hands: ["S3 H4 D5", "H5 H6", "D3 D4"] });
  const { table, deliver, cards } = await open(state, { resync });
  const played = moved(state, ["S3"]);
  // One step after the last state, the hand can be worked out: S3 is on the discard pile, so H4
  // and D5 remain.
  deliver(rules.forPublic!(played));
  expect(table.hand).toMatchObject({ cards: ["H4", "D5"], complete: true });
  // After a gap of two actions, the kept cards can't be trusted, even if their number is right.
  deliver(rules.forPublic!({ ...played, moveSeq: played.moveSeq + 2 }));
  expect([table.hand.complete, cards()]).toEqual([false, 0]);
  expect(resync).toHaveBeenCalledTimes(1);
});

it("animates a drawn card once it is visible", async () => {
  const state = position({ hands: ["H3 H4", "D5"], stock: "C3 C4" });
  const { table, deliver, cards } = await open(state);
  const sound = vi.spyOn(table, "cueSfx");
  const drawn = moved(state, ["draw"]);
  deliver(rules.forPublic!(drawn));
  // The public update doesn't tell the drawn face, so the hand still shows two cards and the
  // flight waits without a sound.
  expect([cards(), sound.mock.calls.length]).toEqual([2, 0]);
  // The same move again, now with the face, which lets the waiting flight start.
  deliver(rules.forPlayer!(drawn, 1));
  await vi.waitFor(() => expect(sound.mock.calls).toEqual([["sfx-draw", 0.5]]));
  expect(cards()).toBe(3);
  deliver(rules.forPlayer!(drawn, 1));
  expect(sound).toHaveBeenCalledTimes(1);
});

it("shows what a player got with the last move when the table is opened later", async () => {
  const state = position({ hands: ["S2 S3", "H5 H6", "D3 D4"] });
  // The two was played before the table opened, so there is no earlier state to animate from. The
  // label comes from lastGain, which counts one card for a target without a count.
  const { table } = await open(moved(state, ["S2", { target: 3 }]));
  const gains = table.root!.querySelectorAll('[data-fan="3"] [data-kind="gain"]');
  expect(Array.from(gains, ({ textContent }) => textContent)).toEqual(["+۱"]);
});

it("announces each card once, but none that is covered by another", async () => {
  const state = position({ hands: ["S3 H4 D5", "H5"], discard: "S4 S6 S9" });
  const { table, deliver } = await open(state);
  const played = moved(state, ["S3"]);
  deliver(rules.forPlayer!(played, 1));
  const named = table.root!.querySelectorAll('.haft-cards [role="img"]:not([aria-hidden="true"])');
  expect(Array.from(named, (card) => (card as HTMLElement).dataset.cardFace)).toEqual(["S3"]);
  const lastMoveText = table.describe().lastMove!;
  expect(lastMoveText(played)).not.toBeNull();
  // A resignation has no text of its own here, so the S3 isn't announced a second time.
  expect(lastMoveText(moved(played, ["resign"]))).toBeNull();
});

it("spectators see no hand and no buttons", async () => {
  const me = { spectating: true, myPlayerId: null };
  const state = rules.forPublic!(position({ hands: ["S3 H4", "H5"] }));
  const { table, deliver, cards, find } = await open(state, { me });
  // The delivery inside `open` was player 1's view; this one is the public state.
  deliver(state);
  expect(cards()).toBe(0);
  expect(table.root!.querySelectorAll(".haft-fan")).toHaveLength(2);
  expect(find(".haft-stock").disabled).toBe(true);
});

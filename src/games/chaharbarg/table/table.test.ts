// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { openRandomStream } from "@/runtime/random";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import rules, { type ChaharBargState } from "../rules";
import { position } from "../testPosition";
import { ChaharBargModule } from "./table";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const hands = ["S2 S7 S11", "H2 H3 H4"];

async function open(state: ChaharBargState, options = {}) {
  const play = await mountWithoutEngine(new ChaharBargModule(), options);
  play.deliver(rules.forPlayer!(state, 1));
  const inRow = (row: string, card: string) =>
    play.table.root!.querySelector<HTMLButtonElement>(`.chahar-${row} [data-key="${card}"]`)!;
  const { confirm, claim } = play.table.els as Record<string, HTMLButtonElement>;
  return { ...play, inRow, confirm: confirm!, claim: claim! };
}

it("plays a card with the selected table cards", async () => {
  const sendIntent = vi.fn(async () => "accepted" as const);
  const state = position({ hands, table: "D9 H5 S4 H13" });
  const { inRow, confirm } = await open(state, { sendIntent });
  inRow("hand", "S2").click();
  expect(confirm.disabled).toBe(true);
  inRow("ground", "H13").click();
  inRow("ground", "S4").click();
  inRow("ground", "H5").click();
  expect(confirm.disabled).toBe(false);
  confirm.click();
  const move = { type: "play", card: "S2", capture: ["H5", "S4"] };
  expect(sendIntent.mock.calls).toEqual([[move, 1]]);
});

it("keeps the hand if an update has none, and reloads it if a card is missing", async () => {
  const resync = vi.fn(async () => "unchanged" as const);
  const state = position({ hands, table: "D9" });
  const { table, deliver } = await open(state, { resync });
  deliver(rules.forPublic!({ ...state, moveSeq: 1 }));
  expect(table.hand).toMatchObject({ cards: ["S2", "S7", "S11"], complete: true });
  const dealt = rules.forPublic!({ ...state, moveSeq: 2, batchNumber: 2 });
  deliver(dealt);
  deliver(dealt);
  expect(table.hand).toMatchObject({ cards: [], complete: false });
  expect(resync).toHaveBeenCalledTimes(1);
});

it.each([
  [{ scores: [61, 40] }, "ui.claimNow", "claimTie", true],
  [{ scores: [61, 61] }, "ui.claimTies", "claimTie", false],
  [{ scores: [60, 61] }, "ui.claimLoses", "claimLoss", false],
])("warns before a claim that would lose: %o", async (changes, status, tip, wins) => {
  const captured: [string, string] = ["H14 S14", "D14 C14"];
  const state = position({ hands, table: "D9", captured, stock: 40 }, changes);
  const { table, claim } = await open(state);
  const shown = table.presentation();
  expect(shown.status(table.state!)?.text).toContain(status);
  expect(claim.classList.contains("qeb-btn--primary")).toBe(wins);
  if (!wins) expect(shown.guidance?.(table.state!)?.id).toBe(tip);
});

it("doesn't announce a sur again after a resignation", async () => {
  const lastMove = { player: 1, card: "D9", capture: ["C2"], sur: "earned" as const };
  const state = position({ hands }, { lastMove, moveSeq: 4 });
  const { table, deliver } = await open(state);
  const notice = vi.spyOn(table, "showNotice");
  deliver(rules.forPlayer!(rules.applyMove(state, 2, { type: "resign" }, null as never), 1));
  expect(notice).not.toHaveBeenCalled();
  expect(table.presentation().outcome(table.state!)).toMatchObject({ ranking: [1, 2] });
});

it("a played card keeps sliding in when the same state arrives again", async () => {
  const state = position({ hands, table: "D9 H13" });
  const { deliver, inRow } = await open(state);
  const played = rules.applyMove(state, 1, { type: "play", card: "S7", capture: [] }, random);
  for (const view of [rules.forPublic!(played), rules.forPlayer!(played, 1)]) {
    deliver(view);
    expect([inRow("ground", "S7"), inRow("ground", "D9")].map((card) => card.dataset.new)).toEqual([
      "true",
      undefined,
    ]);
  }
});

it("hides the hand on a shared device when the next player takes it", async () => {
  const state = position({ hands, table: "H13" });
  const { table, deliver, inRow } = await open(state, { me: { myPlayerId: null } });
  expect(inRow("hand", "S7")).not.toBeNull();
  deliver(rules.forPublic!(state));
  expect(inRow("hand", "S7")).toBeNull();
  expect(table.hand.cards).toEqual([]);
  expect(table.root!.textContent).not.toContain("ui.yourHand");
});

it.each([true, false])(
  "tells only spectators that they are watching, after the end too (%s)",
  async (spectating) => {
    const state = position({ hands, table: "D9" });
    const over = rules.applyMove(state, 1, { type: "resign" }, random);
    // The players of a shared device have no id of their own either.
    const { table, deliver } = await open(state, { me: { spectating, myPlayerId: null } });
    deliver(rules.forPublic!(over));
    expect(table.root!.textContent!.includes("ui.spectating")).toBe(spectating);
    expect(table.root!.textContent).not.toContain("ui.yourHand");
  },
);

// @vitest-environment happy-dom
import { describe, expect, it, vi } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { playAll, position } from "../testPosition";
import { ChessModule } from "./table";

/**
 * The pawn on a7 can promote by advancing to a8 or by taking the knight on b8.
 */
const PROMOTING = "1n2k3/P7/8/8/8/8/8/4K3 w - - 0 1";

/**
 * Mounts the module without an engine and delivers a first position, the usual starting one if no
 * FEN is given. The helpers are functions, so each call reads the table as it is then.
 */
async function open(fen?: string, options?: Parameters<typeof mountWithoutEngine>[1]) {
  const play = await mountWithoutEngine(new ChessModule(), options);
  play.deliver(position(fen));
  const { table, hostCalls } = play;
  return {
    ...play,
    toast: () => table.els.toast?.textContent,
    // Counts the moves that reached the host; other calls are ignored.
    sent: () => hostCalls.filter(([what]) => what === "intent").length,
    status: () => table.presentation().status(table.state!)?.text,
    button: (row: number, col: number) => table.targets!.buttonAt(row, col)!,
  };
}

describe("a tap", () => {
  it.each([
    ["on an empty square", ["e4"], "ui.selectOwnPiece"],
    ["on a rival's piece", ["e7"], "ui.selectOwnPiece"],
    ["on a piece that is shut in", ["a1"], "ui.noMovesForPiece"],
    ["beside the goals of a piece", ["e2", "e5"], "ui.chooseLegalSquare"],
  ])("explains why %s is not a move", async (_name, squares, reason) => {
    const { table, toast, sent } = await open();
    for (const square of squares) table.onSquareTap(square);
    // The last case selects e2 first, so the null also shows that a tap beside the goals drops the
    // selection.
    expect([toast(), table.selected, sent()]).toEqual([reason, null, 0]);
  });

  it("selects a piece, then another one, then none", async () => {
    const { table, toast, status } = await open();
    // Status is read after every tap, because the selection changes it. The second tap on g1 takes
    // the selection back.
    const seen = ["e2", "g1", "g1"].map((square) => {
      table.onSquareTap(square);
      return [table.selected, status()];
    });
    expect(seen).toEqual([
      ["e2", "ui.destinationHint"],
      ["g1", "ui.destinationHint"],
      [null, "ui.moveHint"],
    ]);
    expect(toast()).toBe("");
  });

  it("on a destination sends the move, and shows it until it is refused", async () => {
    const { table, scene, sent, answers, status } = await open();
    // The tap on d2 comes while the answer is outstanding and must change nothing: one move sent,
    // one shown.
    for (const square of ["e2", "e4", "d2"]) table.onSquareTap(square);
    expect([sent(), status()]).toEqual([1, "ui.sendingMove"]);
    expect(scene.showPending?.mock.calls).toEqual([["e2", "e4"]]);
    answers[0]!.resolve("refused");
    await vi.waitFor(() => expect(scene.clearPending).toHaveBeenCalled());
  });
});

it("only movable pieces can be dragged, and only to their destinations", async () => {
  const { table, sent } = await open();
  // In order: an empty square, a rival's pawn, a rook that is shut in, and a knight that can move.
  expect(["e4", "e7", "a1", "b1"].map((square) => table.startDrag(square))).toEqual([
    false,
    false,
    false,
    true,
  ]);
  // Dropping a piece on its own square or on an illegal one is refused, but the piece stays
  // selected, as the next line checks.
  expect([table.dropPiece("b1", "b1"), table.dropPiece("b1", "b3")]).toEqual([false, false]);
  expect([table.selected, sent()]).toEqual(["b1", 0]);
  expect(table.dropPiece("b1", "c3")).toBe(true);
  expect(sent()).toBe(1);
});

// Clicks go through the real buttons of the dialog, found by their data attributes.
describe("a pawn on the last rank", () => {
  const choose = (table: ChessModule, selector: string) =>
    table.els.promo!.querySelector<HTMLElement>(selector)!.click();

  it("lets the player choose the new piece before the move is sent", async () => {
    const { table, host, sent } = await open(PROMOTING);
    const intents = vi.spyOn(host, "sendIntent");
    table.onSquareTap("a7");
    table.onSquareTap("b8");
    // Nothing is sent before the choice. The pawn arrives in the top row, so the card opens at the
    // bottom.
    expect([sent(), table.els.promo!.dataset.edge]).toEqual([0, "end"]);
    choose(table, '[data-promo="n"]');
    expect(intents.mock.calls[0]![0]).toEqual({
      type: "move",
      from: "a7",
      to: "b8",
      promotion: "n",
    });
    expect(table.gameLayerOpen()).toBe(false);
  });

  // Covers both ways in, a drop and two taps, and both ways out without a choice.
  it("returns to its square if the choice is closed or the game continues without it", async () => {
    const { table, scene, sent, deliver } = await open(PROMOTING);
    table.onSquareTap("a7");
    table.dropPiece("a7", "a8");
    choose(table, '[data-action="close-promo"]');
    expect(scene.clearPending).toHaveBeenCalledOnce();
    expect([table.selected, table.gameLayerOpen()]).toEqual([null, false]);
    table.onSquareTap("a7");
    table.onSquareTap("a8");
    // White's king moves instead, so the open choice no longer fits the position and has to close.
    deliver(playAll(position(PROMOTING), "e1e2"));
    expect([table.gameLayerOpen(), sent()]).toEqual([false, 0]);
  });
});

it("turns the board once for the player of Black", async () => {
  // Player 2 has the black pieces here.
  const { table, button, deliver } = await open(undefined, { me: { myPlayerId: 2 } });
  const rail = () => table.els["position-rail"]!.textContent;
  // Rows and columns count as seen on the screen, so the first button is 0, 0 for black as well.
  expect(button(0, 0).dataset).toMatchObject({ row: "0", col: "0" });
  expect(table.hintsFor(table.state!).turned).toBe(true);
  // At first black waits for white's opening move; after e2e4 the note asks for the reply.
  expect(rail()).toContain("ui.position.youAnswer");
  deliver(playAll(position(), "e2e4"));
  expect(rail()).toContain("ui.position.youReply");
  // The board is seen from black's side: h7 is in row 6, column 0.
  button(6, 0).click();
  expect(table.selected).toBe("h7");
  deliver(playAll(position(), "e2e4 h7h5"));
  // After black's own first move the welcome is over and the last move appears: the chip "h5"
  // directly followed by its note, since `textContent` puts nothing between them.
  expect(rail()).toContain("h5ui.position.played");
});

it("only available squares are enabled for the keyboard", async () => {
  const { table, button } = await open();
  const countOpen = () => {
    const cells = [...table.targets!.buttons.values()];
    return cells.filter((cell) => !cell.hasAttribute("aria-disabled")).length;
  };
  // Eight pawns and two knights can move from the starting position.
  expect(countOpen()).toBe(10);
  button(6, 4).click();
  // The selected pawn on e2 stays enabled, next to its destinations e3 and e4.
  await expect.poll(countOpen).toBe(3);
  button(4, 4).click();
  // Once the move is sent, no square is available until the answer arrives.
  await expect.poll(countOpen).toBe(0);
});

it.each([
  ["79 half moves without progress", 79, {}, "ui.moveHint"],
  ["ten moves before the fifty-move rule", 80, {}, "ui.fiftyMoveNear"],
  ["a position that has stood twice", 8, { old: 2 }, "ui.repetitionNear"],
])("announces an approaching draw: %s", async (_name, clock, repetition, text) => {
  const { deliver, status } = await open();
  // The clock is the fifth field of the FEN. 79 leaves 21 plies, one too many for a warning, and
  // 80 leaves exactly 20. The key "old" is arbitrary, since only the counts are examined.
  deliver(position(`4k3/8/8/8/8/8/8/R3K3 w - - ${clock} 60`, { repetition }));
  expect(status()).toBe(text);
});

it("shows the difference in material", async () => {
  const { table } = await open("4k3/p7/8/8/8/8/PP6/R3K3 w - - 0 30");
  const seats = table.presentation().seats(table.state!);
  // White has a rook and two pawns against one pawn: 5 + 2 - 1 = 6. The digit and the separator
  // are Persian, and the side that is behind shows only its name.
  expect(seats.map(({ detail }) => detail)).toEqual(["ui.white؛ \u2066+۶\u2069", "ui.black"]);
});

it("shows check until it is answered", async () => {
  const { table, scene, deliver } = await open("4k3/8/8/8/8/8/8/R3K3 w - - 0 30");
  // Lets the wait for the end of the animation succeed, since no engine runs here.
  scene.whenSettled!.mockResolvedValue(true);
  // The rook gives check along the eighth rank. The king's step to e7 answers it, and the text
  // must vanish.
  const checked = playAll(table.state!, "a1a8");
  deliver(checked);
  await vi.waitFor(() => expect(table.els.fx?.textContent).toBe("ui.check"));
  deliver(playAll(checked, "e8e7"));
  expect(table.els.fx?.textContent).toBe("");
});

it("announces checkmate on the board, and a result that only the server knows", async () => {
  const { table, scene, deliver, raise } = await open();
  scene.whenSettled!.mockResolvedValue(true);
  raise({ type: "match.ended", payload: { rankings: [2, 1], winnerId: 2 } });
  // The state itself holds no reason for the end, so the text falls back to forfeit.
  expect(table.presentation().outcome(table.state!)?.subtitle).toBe("ui.reason.forfeit");
  const before = position("6k1/5ppp/8/8/8/8/8/R5K1 w - - 0 30");
  deliver(before);
  // The king on g8 is shut in by its own pawns, so the rook on a8 mates.
  const mate = playAll(before, "a1a8");
  deliver(mate);
  // Online, the final state arrives twice: as the answer to the move and over the live channel.
  deliver({ ...mate });
  await vi.waitFor(() => expect(table.els.fx?.textContent).toBe("ui.ending.checkmate"));
  // Only checkmate delays the result screen.
  expect(table.presentation().finaleMs?.(table.state!)).toBe(1600);
});

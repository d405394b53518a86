/*
 * Builds the dialog in which a player picks the piece that a pawn becomes, and shows it as an
 * overlay of the table. It sends nothing itself: each choice is a button that carries the move and
 * the chosen letter in data attributes, for a click handler elsewhere to read. The way back is a
 * button with the `CLOSE_PROMOTION` action.
 */
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { type PieceCode, PROMOTIONS, type SideLetter, spotOfSquare } from "../board";
import type { ChessState } from "../state";
import { pieceArtHtml } from "./pieceArt";
import { pieceNameKey } from "./presentation";

export const PROMOTION_LAYER = "promo";
export const CLOSE_PROMOTION = "close-promo";

/** Opens at the edge of the table that the pawn isn't on, so that it stays visible. */
export function openPromotion(
  table: BaseGameModule<ChessState>,
  side: SideLetter,
  { from, to }: { from: string; to: string },
  turned: boolean,
): void {
  const layer = table.els[PROMOTION_LAYER];
  if (!layer) return;
  // Rows count from the top as the player sees them. A white pawn reaching a8 on an unturned board
  // is in row 0, so the card goes to the end, which is the bottom.
  layer.dataset.edge = spotOfSquare(to, turned).row < 4 ? "end" : "start";
  const choices = PROMOTIONS.map((letter) => {
    const code = `${side}${letter.toUpperCase()}` as PieceCode;
    const name = table.text(pieceNameKey(code));
    const copy = table.el("span", {
      className: "chs-promo-copy",
      children: [
        table.el("b", { text: name }),
        table.el("small", { text: table.text(`ui.promotion.${letter}`) }),
      ],
    });
    // `data-from` and `data-to` keep the whole move on the button, so no pending move has to be
    // stored here.
    return table.el("button", {
      className: "chs-promo-btn",
      attrs: {
        type: "button",
        "aria-label": name,
        "data-promo": letter,
        "data-from": from,
        "data-to": to,
      },
      html: pieceArtHtml(code),
      children: [copy],
    });
  });
  const back = table.el("button", {
    className: "qeb-btn qeb-btn--ghost",
    attrs: { type: "button", "data-action": CLOSE_PROMOTION },
    text: table.text("ui.cancelPromotion"),
  });
  const card = table.el("div", {
    className: "qeb-results-card chs-promo-card",
    attrs: { dir: table.host?.dir ?? "rtl" },
    children: [
      table.el("h3", { text: table.text("ui.promoteTitle") }),
      table.el("p", { className: "chs-promo-intro", text: table.text("ui.promoteIntro") }),
      table.el("div", { className: "chs-promo-grid", children: choices }),
      table.el("div", { className: "qeb-results-actions", children: [back] }),
    ],
  });
  table.showOverlay(PROMOTION_LAYER, card, CLOSE_PROMOTION);
}

/*
 * Lays out one seat's pieces between a rotate and a flip button, and keeps their look in step with
 * the game. The markup in `TRAY_HTML` comes first, since `createTray` needs the tray element in
 * `table.els`. The rack it returns is then passed to `renderTray` with fresh facts on each redraw.
 * Between redraws, only the `data-look` string on each button is remembered here.
 */
import { setHtml } from "@/runtime/markup";
import { createRack, type Rack } from "@/runtime/rack/rack";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { SEAT_PALETTE } from "@/runtime/tokens";
import { orientationsOf, type Piece, pieceSize } from "../pieces";
import type { CornersState } from "../rules";
import { pieceIcon } from "./pieceIcon";
import { type CornersSelection, selectionCells } from "./selection";

export interface TrayFacts {
  state: CornersState;
  /** The seat whose pieces are shown. */
  seat: number;
  /** In the order shown. */
  hand: readonly Piece[];
  selection: CornersSelection | null;
  active: boolean;
  /** The placement of the selected piece awaits confirmation. */
  sending: boolean;
  /**
   * These pieces get another label and a mark, but stay available to pick.
   */
  withoutRoom: ReadonlySet<Piece>;
}

const ROTATE = '<path d="M19.5 5v5h-5M19 10a7.5 7.5 0 1 0 .6 4.5"/>';
const MIRROR = '<path d="M12 3v18M8.5 7.5 3.5 17h5zM15.5 7.5l5 9.5h-5z"/>';

const turnButton = (action: string, icon: string) =>
  `<button type="button" class="cor-turn" data-play="" data-action="${action}" data-el="${action}">` +
  `<svg viewBox="0 0 24 24" aria-hidden="true">${icon}</svg></button>`;

export const TRAY_HTML =
  `<div class="cor-controls">${turnButton("rotate", ROTATE)}` +
  `<div class="cor-tray" data-el="tray"></div>${turnButton("flip", MIRROR)}</div>`;

export function createTray(table: BaseGameModule, onPick: (piece: Piece) => void): Rack {
  for (const action of ["rotate", "flip"] as const) {
    const label = table.text(`ui.${action}`);
    table.els[action]?.setAttribute("aria-label", label);
    table.els[action]?.setAttribute("title", label);
  }
  return createRack({
    element: table.els.tray!,
    className: "cor-piece",
    // Left empty because an icon depends on the seat, the selection and the muted state, which
    // only `renderTray` knows.
    draw() {},
    onPick: (piece) => onPick(piece as Piece),
  });
}

export function renderTray(table: BaseGameModule, tray: Rack, facts: TrayFacts): void {
  const { state, seat, hand, selection, active, sending, withoutRoom } = facts;
  const element = table.els.tray!;
  const owner = state.players[seat]!;
  element.style.setProperty("--cor-own", SEAT_PALETTE[seat]!.color);
  element.setAttribute("aria-label", table.text("ui.a11y.tray", table.about(owner)));
  const isChosen = (piece: Piece) => selection?.piece === piece;
  tray.update(
    hand.map((piece) => {
      const blocked = withoutRoom.has(piece);
      // Gives one of four text keys: a chosen piece without room gets `ui.selectedPieceNoRoom`, an
      // unchosen one with room `ui.pieceLabel`.
      const key = `ui.${isChosen(piece) ? "selectedPiece" : "pieceLabel"}${blocked ? "NoRoom" : ""}`;
      return {
        key: piece,
        label: table.counted(key, pieceSize(piece), { piece }),
        available: active,
        pressed: isChosen(piece),
        marks: { blocked: String(blocked), sending: String(sending && isChosen(piece)) },
      };
    }),
  );
  for (const piece of hand) {
    const button = tray.buttonOf(piece);
    // An inactive tray mutes its pieces, except the one whose placement is being sent.
    const muted = !active && !(sending && isChosen(piece));
    const shape = isChosen(piece) ? selectionCells(selection!) : orientationsOf(piece)[0]!;
    // Joins the three inputs of `pieceIcon`, so an equal string means the icon can stay. A new
    // input must be added here too, or buttons keep stale icons.
    const look = [seat, muted, shape].join("|");
    if (!button || button.dataset.look === look) continue;
    button.dataset.look = look;
    setHtml(button, pieceIcon(shape, seat, muted));
  }
  for (const action of ["rotate", "flip"] as const) {
    // Turning needs a selected piece, so both buttons are also disabled in an active tray without
    // a selection.
    table.els[action]?.toggleAttribute("disabled", !active || !selection);
  }
}

/*
 * Builds the markup of the game's controls once as a string, then brings it up to date on each
 * render instead of rebuilding it. The name in a button's data-el is also its data-action, and
 * renderDock finds the elements under these names in table.els, so the markup has to be in place
 * before the first render. The step buttons are the exception: renderMoves creates them from the
 * legal moves. shifted computes a wall's neighbouring place and also tells renderDock which arrows
 * to disable at the edge.
 */
import { buildElement, writeText } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { holdFocus } from "@/runtime/table/dockFocus";
import { ANCHORS, colOf, rowOf, type WallSlot } from "../board";

const icon = (body: string) => `<svg viewBox="0 0 24 24" aria-hidden="true">${body}</svg>`;
const PAWN = icon('<circle cx="12" cy="7" r="4"/><path d="M6 20c0-5 2-8 6-8s6 3 6 8z"/>');
const WALL = icon('<rect x="2" y="9.5" width="20" height="5" rx="1.5"/>');
const TURN = icon('<path class="q-line" d="M19 12a7 7 0 1 1-2-5m2-3v4h-4"/>');

/**
 * The keys serve as button names, and their order here is the order of the buttons in the dock.
 * down and right are added to the row and column, so moving up is down: -1.
 */
export const SHIFTS = {
  "shift-left": { arrow: "←", key: "left", down: 0, right: -1 },
  "shift-up": { arrow: "↑", key: "up", down: -1, right: 0 },
  "shift-down": { arrow: "↓", key: "down", down: 1, right: 0 },
  "shift-right": { arrow: "→", key: "right", down: 0, right: 1 },
} as const;

export type Shift = keyof typeof SHIFTS;
const SHIFT_NAMES = Object.keys(SHIFTS) as Shift[];

const button = (name: string, look: string, content: string) =>
  `<button type="button" class="qeb-btn ${look} q-button" data-action="${name}" data-el="${name}">${content}</button>`;
const label = (name: string) => `<span data-el="${name}-label"></span>`;

export const DOCK_HTML =
  '<p class="q-tip" data-el="tip"></p><div class="q-controls" data-play="all">' +
  button("move-mode", "q-mode", PAWN + label("move")) +
  button("wall-mode", "q-mode", WALL + label("wall")) +
  '<div class="q-moves" data-el="moves"></div>' +
  '<div class="q-wall-tools" data-el="wall-tools" hidden>' +
  SHIFT_NAMES.map((name) => button(name, "qeb-btn--ghost", SHIFTS[name].arrow)).join("") +
  button("rotate", "qeb-btn--ghost", TURN) +
  `${button("confirm", "qeb-btn--primary", label("confirm"))}</div></div>`;

export interface DockView {
  interactive: boolean;
  mode: "move" | "wall";
  preview: WallSlot | null;
  previewValid: boolean;
  /** The current player's pawn and its legal moves. */
  pawn: number;
  moves: readonly number[];
  wallsLeft: number;
  tip: string;
}

export function renderDock(table: BaseGameModule, view: DockView): void {
  const { els } = table;
  const { interactive, mode, preview } = view;
  const isWall = mode === "wall";
  // Has to run before the updates below, because hiding or disabling a focused button can lose the
  // focus.
  const passFocus = holdFocus(table, els.hud!);
  els.hud!.dataset.mode = mode;
  writeText(els["move-label"]!, table.text(isWall ? "ui.cancelWall" : "ui.move"));
  writeText(els["wall-label"]!, table.text("ui.wall"));
  const setButton = (name: string, disabled: boolean, spoken?: string) => {
    els[name]!.toggleAttribute("disabled", disabled);
    // Without spoken text, an aria-label that was set earlier stays as it is.
    if (spoken) els[name]!.setAttribute("aria-label", spoken);
  };
  setButton("move-mode", !interactive);
  setButton("wall-mode", !interactive || view.wallsLeft === 0);
  // Just the button that leads to the other mode is visible, which is why the move button reads as
  // a cancel button in wall mode.
  els["move-mode"]!.hidden = !isWall;
  els["wall-mode"]!.hidden = isWall;
  els["wall-tools"]!.hidden = !isWall;
  els.moves!.hidden = isWall;
  if (!isWall) renderMoves(table, view);
  for (const name of SHIFT_NAMES) {
    // Compares identity, not content: shifted returns the very same object if the step would leave
    // the board. Without a preview, no arrow counts as being at the edge.
    const atEdge = preview !== null && shifted(preview, name) === preview;
    setButton(name, !interactive || atEdge, table.text(`ui.shift.${SHIFTS[name].key}`));
  }
  const orientation = table.text(`ui.orientation.${preview?.orientation ?? "h"}`);
  setButton("rotate", !interactive, table.text("ui.rotate", { orientation }));
  const [long, short] = table.pending ? ["sending", "sendingShort"] : ["confirm", "confirmShort"];
  setButton("confirm", !interactive || !view.previewValid, table.text(`ui.${long}`));
  writeText(els["confirm-label"]!, table.text(`ui.${short}`));
  writeText(els.tip!, view.tip);
  // Becomes "false" just for a preview in wall mode that can't be built; a missing preview still
  // counts as valid.
  els.tip!.dataset.valid = `${!isWall || preview === null || view.previewValid}`;
  // Comes last, because the selector depends on the disabled states and step buttons set above.
  passFocus(
    els[isWall ? "wall-tools" : "moves"]!.querySelector<HTMLElement>("button:not(:disabled)"),
  );
}

/** Moves the wall by one place. Returns the same object at the edge of the board. */
export function shifted(wall: WallSlot, shift: Shift): WallSlot {
  const { down, right } = SHIFTS[shift];
  const [row, col] = [wall.row + down, wall.col + right];
  const isOnBoard = row >= 0 && row < ANCHORS && col >= 0 && col < ANCHORS;
  return isOnBoard ? { ...wall, row, col } : wall;
}

const ARROWS = [
  ["↖", "↑", "↗"],
  ["←", "•", "→"],
  ["↙", "↓", "↘"],
] as const;

/** Renders one arrow button per move. Skips unchanged moves, so that a button keeps the focus. */
function renderMoves(table: BaseGameModule, { interactive, pawn, moves }: DockView): void {
  const list = table.els.moves!;
  // Sorts a copy by column, so the buttons run from left to right as on the board. While the dock
  // isn't interactive the list is empty, which removes the buttons.
  const shown = interactive ? moves.toSorted((a, b) => colOf(a) - colOf(b)) : [];
  // The pawn is part of the key because the arrows depend on where it stands, not just on the
  // target cells.
  const key = [pawn, ...shown].join();
  if (list.dataset.shown === key) return;
  list.dataset.shown = key;
  const buttons = shown.map((cell) => {
    // The sign shortens a jump to a direction: two rows up and no column change gives -2 and 0,
    // then -1 and 0, which picks ARROWS[0][1], "↑".
    const [down, right] = [rowOf(cell) - rowOf(pawn), colOf(cell) - colOf(pawn)].map(Math.sign);
    const spot = { row: rowOf(cell), col: colOf(cell) };
    return buildElement(table.doc(), "button", {
      className: "qeb-btn qeb-btn--ghost q-button",
      text: ARROWS[down! + 1]![right! + 1]!,
      attrs: {
        type: "button",
        "data-action": "step",
        "data-cell": cell,
        "aria-label": table.cellText("ui.a11y.move", spot),
      },
    });
  });
  list.replaceChildren(...buttons);
}

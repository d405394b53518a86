/*
 * Builds and updates the player's dock: a rack of hand tiles above a draw button and two buttons
 * for the ends of the chain. createDock runs once to label the elements and create the rack, whose
 * picks are turned from string keys back into tiles. After that, renderDock brings everything into
 * line with the facts it is given; it keeps no state of its own.
 */
import { writeText } from "@/runtime/markup";
import { createRack, type Rack } from "@/runtime/rack/rack";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { holdFocus } from "@/runtime/table/dockFocus";
import type { DominoesState } from "../rules";
import { type ChainEnd, type DominoTile, ENDS, isSameTile, tileKey } from "../tiles";
import { dominoTileSvg } from "./pictures";

export interface DockFacts {
  state: DominoesState;
  hand: readonly DominoTile[];
  /** Tiles of the hand that can be placed now. */
  playable: readonly DominoTile[];
  selected: DominoTile | null;
  /** Ends where the selected tile fits. */
  ends: readonly ChainEnd[];
  active: boolean;
  mustDraw: boolean;
  /** Unlike `active`, also true while a move awaits confirmation. Otherwise the hand is dimmed. */
  onTurn: boolean;
}

const endButton = (end: ChainEnd) =>
  `<button type="button" class="dom-draw" data-action="end" data-end="${end}" data-el="${end}End"></button>`;

/**
 * The `data-el` names match those read from `table.els` below, including `leftEnd` and `rightEnd`,
 * which are built from the end's name. Change both sides together.
 */
export const DOCK_HTML =
  '<div class="dom-rack" data-el="rack" data-play=""></div><div class="dom-controls">' +
  '<button type="button" class="dom-draw" data-action="draw" data-el="draw">' +
  '<span data-el="drawName"></span><span data-el="drawCount"></span></button>' +
  `<div class="dom-ends" data-el="ends" role="group" hidden>${ENDS.map(endButton).join("")}</div></div>`;

export function createDock(table: BaseGameModule, onPick: (tile: DominoTile) => void): Rack {
  const { rack, ends, drawName } = table.els;
  rack!.setAttribute("aria-label", table.text("ui.a11y.hand"));
  ends!.setAttribute("aria-label", table.text("ui.a11y.ends"));
  writeText(drawName!, table.text("ui.boneyard"));
  return createRack({
    element: rack!,
    className: "dom-tile",
    draw(button, key) {
      button.innerHTML = dominoTileSvg(tileOf(key));
    },
    onPick: (key) => onPick(tileOf(key)),
  });
}

/**
 * Reverses a key such as "3-5" into [3, 5]. The cast checks nothing, so this depends on the format
 * that tileKey produces.
 */
const tileOf = (key: string) => key.split("-").map(Number) as unknown as DominoTile;

export function renderDock(
  table: BaseGameModule,
  rack: Rack,
  { state, hand, playable, selected, ends, active, mustDraw, onTurn }: DockFacts,
): void {
  // Must be called before the rack and buttons change; the function it returns is used at the end,
  // once the new state is in place.
  const passFocus = holdFocus(table, table.els.hud!);
  const number = table.fmt();
  const isPlayable = (tile: DominoTile) => playable.some((other) => isSameTile(other, tile));
  rack.update(
    hand.map((tile) => ({
      key: tileKey(tile),
      label: table.text("ui.a11y.tile", { a: number(tile[0]), b: number(tile[1]) }),
      available: active && isPlayable(tile),
      pressed: selected !== null && isSameTile(selected, tile),
    })),
  );
  rack.showChoice();
  for (const tile of hand) {
    // Uses `onTurn` instead of `active`, so fitting tiles stay bright while a move awaits
    // confirmation, although they can't be picked then.
    rack.buttonOf(tileKey(tile))?.classList.toggle("dom-tile--fit", onTurn && isPlayable(tile));
  }

  const { draw, drawCount, ends: endGroup } = table.els;
  // Only a tile that fits both ends needs a choice. The end buttons then take the place of the
  // draw button; with one end or none, the draw button stays.
  const choosesEnd = active && ends.length > 1;
  draw!.toggleAttribute("disabled", !mustDraw);
  draw!.classList.toggle("dom-draw--urge", mustDraw);
  draw!.setAttribute("aria-label", table.counted("ui.a11y.boneyard", state.boneyardCount));
  draw!.hidden = choosesEnd;
  writeText(drawCount!, table.counted("ui.boneyardCount", state.boneyardCount));
  endGroup!.hidden = !choosesEnd;
  for (const end of ENDS) {
    const name = table.text(end === "left" ? "ui.endLeft" : "ui.endRight");
    const facts = { end: name, n: state.ends ? number(state.ends[end]) : "" };
    writeText(table.els[`${end}End`]!, table.text("ui.endWithValue", facts));
  }
  // The focused button for an end has been hidden.
  passFocus(table.els.rack!.querySelector<HTMLElement>('[tabindex="0"]'));
}

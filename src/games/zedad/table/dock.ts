/*
 * Builds the tile picker and keeps its buttons in step with the selection. `DOCK_HTML` supplies
 * empty buttons with names, and `renderDock` later finds them by these names in `table.els` to
 * fill in pictures, labels and the disabled state.
 */
import { setHtml } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { holdFocus } from "@/runtime/table/dockFocus";
import { type Selection, TILE_KINDS } from "../board";
import { tileSvg } from "../pictures";

const button = (name: string, action: string, look = "") =>
  `<button type="button" class="qeb-btn zedad-tile${look}" data-action="${action}" data-el="${name}"></button>`;

export const DOCK_HTML =
  '<div class="zedad-picker" data-el="picker" data-play="all">' +
  TILE_KINDS.map((kind) => button(`tile-${kind}`, `tile-${kind}`)).join("") +
  `${button("rotate", "rotate", " zedad-rotate")}</div>`;

export function renderDock(table: BaseGameModule, selection: Selection, isEnabled: boolean): void {
  // Rotations count from 0 in the code and from 1 in the texts.
  const rotation = table.fmt()(selection.rotation + 1);
  // Taken before the buttons change, because a button that becomes disabled can lose the focus;
  // the last line of the function passes it on.
  const passFocus = holdFocus(table, table.els.picker!);
  const nameOf = (kind: string) => table.text(`ui.${kind}`);
  const set = (name: string, label: string, html: string) => {
    const element = table.els[name]!;
    element.toggleAttribute("disabled", !isEnabled);
    element.setAttribute("aria-label", label);
    setHtml(element, html);
  };
  for (const kind of TILE_KINDS) {
    const isSelected = kind === selection.tile;
    const tile = nameOf(kind);
    const label = isSelected ? table.text("ui.selectedTile", { tile, rotation }) : tile;
    // The selected kind appears in its current rotation, the others unturned.
    const picture = tileSvg(kind, isSelected ? selection.rotation : 0);
    set(`tile-${kind}`, label, `${picture}<span>${tile}</span>`);
    table.els[`tile-${kind}`]!.setAttribute("aria-pressed", `${isSelected}`);
  }
  const label = table.text("ui.rotateSelection", { tile: nameOf(selection.tile), rotation });
  set("rotate", label, `${TURN}<span>${table.text("ui.rotateShort")}</span>`);
  passFocus(table.els[`tile-${selection.tile}`]);
}

/**
 * Defined after `renderDock`, which is fine because it is read when the function runs, not when
 * the module loads.
 */
const TURN =
  '<svg class="zedad-rotate-glyph" viewBox="0 0 24 24" aria-hidden="true"><path d="M19.5 12a7.5 7.5 0 1 1-2.4-5.5M17.6 2.5v4.4h-4.4"/></svg>';

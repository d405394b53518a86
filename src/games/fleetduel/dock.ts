/*
 * Builds the dock's markup once and then updates it in place. While a fleet is laid out, it shows
 * a tray of ships and the buttons to work with them; at other times it can show a small picture of
 * the sea that is not on the board. The data-el names in the markup are the keys under which the
 * elements are looked up here, so both must change together. The dock has to be prepared before
 * the small sea is drawn, because that step creates its squares.
 */
import { strokedSvg } from "@/runtime/feedbackIcons";
import { buildElement } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { FLEET_LENGTHS, type FleetShip, SEA_SPOTS, type ShotGrid, shipAt } from "./board";
import { CELL } from "./layout";
import { paintHull } from "./painting";

const ICONS = {
  rotate: '<path d="M19 12a7 7 0 1 1-2-5m2-3v4h-4"/>',
  scatter:
    '<rect x="4" y="4" width="16" height="16" rx="4"/><path d="M8.500 8.500h.01M15.500 15.500h.01M15.500 8.500h.01M8.500 15.500h.01M12 12h.01"/>',
  clear: '<path d="M5 7h14M10 7V4.500h4V7M7 7l1 12.500h8L17 7M10.500 11v5M13.500 11v5"/>',
  ready: '<path d="m5 12.500 4.500 4.500L19 7.500"/>',
};
/**
 * Ready is left out because it is added after these with a look of its own.
 */
const TOOLS = ["rotate", "scatter", "clear"] as const;

const icon = (name: keyof typeof ICONS) => strokedSvg("fd-ico", ICONS[name]);
/**
 * One name serves as icon, action and element key. The label stays empty until renderArranging
 * fills it.
 */
const button = (name: keyof typeof ICONS, look: string) =>
  `<button type="button" class="qeb-btn ${look}" data-action="${name}" data-el="${name}">` +
  `${icon(name)}<span class="fd-act__label" data-el="${name}-label"></span></button>`;

/**
 * The parameters follow the order in which map passes them, so the index in FLEET_LENGTHS becomes
 * the ship's id. The picture is 24 pixels wide per cell, which makes 96 for a length of 4.
 */
const chip = (length: number, id: number) =>
  `<button type="button" class="fd-chip" data-ship="${id}" style="--length:${length}">` +
  `<img src="/game-assets/fleetduel/ship-${length}.svg" width="${length * 24}" height="24" alt=""></button>`;

export const DOCK_HTML =
  '<button type="button" class="fd-mini" data-action="flip" data-el="mini" hidden>' +
  '<span class="fd-sea" data-el="mini-sea"></span><span class="fd-mini__label" aria-hidden="true" data-el="mini-label"></span></button>' +
  `<div class="fd-tray" role="group" data-el="tray" hidden>${FLEET_LENGTHS.map(chip).join("")}</div>` +
  `<div class="fd-acts" data-el="acts" hidden>${TOOLS.map((name) => button(name, "qeb-btn--ghost fd-act")).join("")}` +
  `${button("ready", "qeb-btn--primary fd-go")}</div>`;

/** What the dock shows of a fleet that is being laid out. */
export interface ArrangingView {
  /**
   * Ships that have been sent. Their chips are disabled.
   */
  deployed: readonly FleetShip[];
  /**
   * Ships that are placed here but can still be cleared.
   */
  staged: readonly FleetShip[];
  /**
   * Ids of ships. A clash is shown in place of the status set.
   */
  conflicts: ReadonlySet<number>;
  active: number | null;
  heading: "h" | "v";
  isSending: boolean;
  isComplete: boolean;
  isUrgent: boolean;
}

export function prepareDock(table: BaseGameModule, isWatching: boolean): void {
  const { els } = table;
  els.tray!.setAttribute("aria-label", table.text("ui.a11y.tray"));
  els.mini!.setAttribute("aria-label", table.text(`ui.a11y.${isWatching ? "flipWatch" : "flip"}`));
  // Creates one square per spot, 64 in all, in the order of SEA_SPOTS. renderMini finds them by
  // the same index.
  els["mini-sea"]!.replaceChildren(...SEA_SPOTS.map(() => table.el("i", { className: "fd-sq" })));
  for (const picture of els.tray!.querySelectorAll("img")) {
    const draw = () => {
      // Gets the length back from the width: 96 / 24 = 4.
      picture.src = drawnHull(table.doc(), picture.width / 24);
    };
    // Listens only once, or a drawn picture that fails too would be drawn again and again.
    picture.addEventListener("error", draw, { once: true });
  }
}

/** Stands in for a picture that cannot be had. */
function drawnHull(page: Document, length: number): string {
  const canvas = buildElement(page, "canvas", { attrs: { width: length * CELL, height: CELL } });
  const context = canvas.getContext("2d");
  // Without a context the canvas stays blank but still gives an image.
  if (context) paintHull(context, length);
  return canvas.toDataURL();
}

/** The ships still to lay out, and what can be done with them; nothing unless a fleet is laid out here. */
export function renderArranging(table: BaseGameModule, view: ArrangingView | null): void {
  const { els } = table;
  els.tray!.hidden = !view;
  els.acts!.hidden = !view;
  // Both parts are hidden by now. Their old contents stay until the next view replaces them.
  if (!view) return;
  const { deployed, staged, conflicts, active, heading, isSending } = view;
  const number = table.fmt();
  for (const [id, length] of FLEET_LENGTHS.entries()) {
    const chip = els.tray!.querySelector<HTMLButtonElement>(`[data-ship="${id}"]`)!;
    const isSent = deployed.some((ship) => ship.id === id);
    const isSet = staged.some((ship) => ship.id === id);
    // A ship that was sent is not shown as active, even if the view still names it.
    const isActive = !isSent && id === active;
    // The first match wins: sent, then clash, then set. A placed ship that overlaps another is
    // therefore a clash.
    const status = isSent ? "sent" : conflicts.has(id) ? "clash" : isSet ? "set" : "open";
    chip.className = `fd-chip fd-chip--${status}${isActive ? " fd-chip--live" : ""}`;
    chip.disabled = isSent;
    chip.setAttribute("aria-pressed", `${isActive}`);
    chip.setAttribute("aria-label", table.text(CHIP_NAMES[status], { n: number(length) }));
  }
  // The caption is what can be seen. The spoken text, also used as the tooltip, may say more and
  // is otherwise the same.
  const label = (name: string, caption: string, spoken = caption) => {
    els[`${name}-label`]!.textContent = table.text(caption);
    els[name]!.setAttribute("aria-label", table.text(spoken));
    els[name]!.title = table.text(spoken);
  };
  label("rotate", "ui.rotate", heading === "v" ? "ui.rotateToRow" : "ui.rotateToColumn");
  label("scatter", "ui.scatter", "ui.scatterAll");
  label("clear", "ui.clear");
  label("ready", isSending ? "ui.sending" : "ui.ready");
  // While the fleet is being sent, this disables all four buttons, whatever the second argument
  // says.
  const disable = (name: string, isDisabled: boolean) =>
    els[name]!.toggleAttribute("disabled", isSending || isDisabled);
  disable("rotate", active === null);
  disable("scatter", false);
  disable("clear", staged.length === 0);
  disable("ready", !view.isComplete);
  // Urges the player only when the button can complete the fleet.
  els.ready!.classList.toggle("fd-go--urgent", view.isUrgent && view.isComplete);
}

/**
 * Has one entry for each status that renderArranging can give a chip.
 */
const CHIP_NAMES = {
  sent: "ui.a11y.chipSent",
  clash: "ui.a11y.chipClash",
  set: "ui.a11y.chipSet",
  open: "ui.a11y.chipOpen",
};

/** The sea that is not on the board, small. */
export interface MiniSea {
  label: string;
  ships: readonly FleetShip[];
  wrecks: readonly FleetShip[];
  grid: ShotGrid;
  /** The board shows the rival's sea, so this is the player's own. */
  isOwn: boolean;
}

export function renderMini(table: BaseGameModule, sea: MiniSea | null): void {
  const { els } = table;
  els.mini!.hidden = !sea;
  // Must come before the return, so that the class also goes away when there is no small sea.
  els.hud!.classList.toggle("fd-hud--peek", sea !== null);
  if (!sea) return;
  els.mini!.classList.toggle("fd-mini--live", sea.isOwn);
  els["mini-label"]!.textContent = sea.label;
  for (const [index, { row, col }] of SEA_SPOTS.entries()) {
    // A wreck comes before the mark, since its cells are also marked as hits. Then a mark comes
    // before a ship, so that a hit on a floating ship is seen. Open water gets no extra class.
    const mark = shipAt(sea.wrecks, row, col) ? "sunk" : sea.grid[row]![col];
    const content = mark ?? (shipAt(sea.ships, row, col) ? "ship" : null);
    els["mini-sea"]!.children[index]!.className = content ? `fd-sq fd-sq--${content}` : "fd-sq";
  }
}

/** The sea that is not on the board was fired at. */
export function flashMini({ els }: BaseGameModule): void {
  const { classList } = els.mini!;
  // The class may still be there from the last shot, as nothing here removes it afterwards.
  classList.remove("fd-mini--struck");
  // Read in between, or the browser would see no change.
  void els.mini!.offsetWidth;
  classList.add("fd-mini--struck");
}

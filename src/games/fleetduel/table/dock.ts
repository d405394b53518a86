/*
 * Builds the strip of controls beside the board as static markup, then keeps it in step with the
 * game. The markup has no texts: prepareDock adds the fixed ones and the squares of the small sea,
 * and must run before the first renderDock of a battle. Each render picks one of the dock's states
 * (arranging, waiting, battle or hidden) and fills in what that state shows. Elements are found
 * through `table.els` by their data-el names, so those names must match the keys used here.
 */
import { strokedSvg } from "@/runtime/feedbackIcons";
import { buildElement } from "@/runtime/markup";
import { holdFocus } from "@/runtime/table/dockFocus";
import { FLEET_LENGTHS, SEA_SPOTS, shipAt } from "../board";
import type { FleetState } from "../rules";
import { CELL } from "./layout";
import { paintHull } from "./painting";
import { pictureSea } from "./picture";
import { conflictsOf, isComplete } from "./staging";
import { type FleetTable, isArranging, isUrgent, ownFleet, seaName } from "./view";

/**
 * The keys also serve as data-action and data-el names, so renaming one affects the markup, the
 * labels and the disabling.
 */
const ICONS = {
  rotate: '<path d="M19 12a7 7 0 1 1-2-5m2-3v4h-4"/>',
  scatter:
    '<rect x="4" y="4" width="16" height="16" rx="4"/><path d="M8.500 8.500h.01M15.500 15.500h.01M15.500 8.500h.01M8.500 15.500h.01M12 12h.01"/>',
  clear: '<path d="M5 7h14M10 7V4.500h4V7M7 7l1 12.500h8L17 7M10.500 11v5M13.500 11v5"/>',
  ready: '<path d="m5 12.500 4.500 4.500L19 7.500"/>',
};
/**
 * `ready` isn't listed, because it has its own look and comes last.
 */
const TOOLS = ["rotate", "scatter", "clear"] as const;

const icon = (name: keyof typeof ICONS) => strokedSvg("fd-ico", ICONS[name]);
const button = (name: keyof typeof ICONS, look: string) =>
  `<button type="button" class="qeb-btn ${look}" data-action="${name}" data-el="${name}">` +
  `${icon(name)}<span class="fd-act__label" data-el="${name}-label"></span></button>`;

/**
 * `id` is the index in FLEET_LENGTHS, which `map` passes as the second argument. renderArranging
 * finds the chip by it. The alt text is empty because the button gets an aria-label.
 */
const chip = (length: number, id: number) =>
  `<button type="button" class="fd-chip" data-ship="${id}">` +
  `<img src="/game-assets/fleetduel/ship-${length}.svg" width="${length * 24}" height="24" alt=""></button>`;

export const DOCK_HTML =
  '<button type="button" class="fd-mini" data-action="flip" data-el="mini" hidden>' +
  '<span class="fd-sea" data-el="mini-sea"></span><span class="fd-mini__label" aria-hidden="true" data-el="mini-label"></span></button>' +
  `<div class="fd-tray" role="group" data-el="tray" hidden>${FLEET_LENGTHS.map(chip).join("")}</div>` +
  `<div class="fd-acts" data-el="acts" hidden>${TOOLS.map((name) => button(name, "qeb-btn--ghost fd-act")).join("")}` +
  `${button("ready", "qeb-btn--primary fd-go")}</div>`;

export function prepareDock(table: FleetTable): void {
  const { els } = table;
  els.tray!.setAttribute("aria-label", table.text("ui.a11y.tray"));
  els.mini!.setAttribute(
    "aria-label",
    table.text(`ui.a11y.${table.spectating() ? "flipWatch" : "flip"}`),
  );
  // One square for each entry of SEA_SPOTS, in the same order. renderMini finds a square by its
  // index.
  els["mini-sea"]!.replaceChildren(...SEA_SPOTS.map(() => table.el("i", { className: "fd-sq" })));
  for (const [ship, chip] of els.tray!.querySelectorAll<HTMLElement>(".fd-chip").entries()) {
    const length = FLEET_LENGTHS[ship]!;
    chip.style.setProperty("--length", `${length}`);
    const picture = chip.querySelector("img")!;
    const draw = () => {
      picture.src = drawnHull(table.doc(), length);
    };
    // Without `once`, a drawn picture that fails to load as well would start the drawing again and
    // again.
    picture.addEventListener("error", draw, { once: true });
  }
}

/** Used if the picture can't be loaded. */
function drawnHull(page: Document, length: number): string {
  // Drawn at the board's scale, as paintHull expects, and shrunk by the image's own width and
  // height: 62 pixels for each cell become 24.
  const canvas = buildElement(page, "canvas", { attrs: { width: length * CELL, height: CELL } });
  const context = canvas.getContext("2d");
  if (context) paintHull(context, length);
  return canvas.toDataURL();
}

/**
 * Shows the tray and the tools while the player places a fleet. After that, shows a small picture
 * of the sea that isn't on the board.
 */
export function renderDock(table: FleetTable, state: FleetState): void {
  const { hud, tray, acts, scatter, mini } = table.els;
  // This and the next line must run before anything is hidden or disabled, because a button can
  // lose the focus that way.
  const passFocus = holdFocus(table, hud!);
  const wasHere = acts!.contains(table.doc().activeElement);
  const arranges = isArranging(table, state);
  const battles = state.phase !== "deploy";
  // While the opponent places a fleet, the dock stays empty but keeps its space, so that the board
  // doesn't change its size.
  const waits = !arranges && !battles && !table.spectating();
  tray!.hidden = !arranges && !waits;
  acts!.hidden = !arranges && !waits;
  mini!.hidden = !battles;
  // Hidden only if none of the three states applies, for example for a spectator while the fleets
  // are being placed.
  hud!.hidden = !arranges && !battles && !waits;
  hud!.classList.toggle("fd-hud--waits", waits);
  hud!.classList.toggle("fd-hud--peek", battles);
  if (arranges) {
    renderArranging(table, state);
    // Comes after renderArranging, which decides what is disabled. Only sending disables
    // `scatter`, so it is the most dependable button to name here.
    passFocus(scatter);
  } else if (wasHere) table.focusGameplay();
  if (battles) renderMini(table, state);
}

function renderArranging(table: FleetTable, state: FleetState): void {
  const { els, staging, isSending } = table;
  const { staged, active, heading } = staging;
  const deployed = ownFleet(table, state);
  const conflicts = conflictsOf(staging, deployed);
  const number = table.fmt();
  for (const [id, length] of FLEET_LENGTHS.entries()) {
    const chip = els.tray!.querySelector<HTMLButtonElement>(`[data-ship="${id}"]`)!;
    const isSent = deployed.some((ship) => ship.id === id);
    const isSet = staged.some((ship) => ship.id === id);
    // A ship that has been sent can't be the active one, even if the staging still names it.
    const isActive = !isSent && id === active;
    // The order matters: a staged ship that overlaps another one must show the clash, and a ship
    // that was sent shows neither.
    const status = isSent ? "sent" : conflicts.has(id) ? "clash" : isSet ? "set" : "open";
    chip.className = `fd-chip fd-chip--${status}${isActive ? " fd-chip--live" : ""}`;
    chip.disabled = isSent;
    chip.setAttribute("aria-pressed", `${isActive}`);
    chip.setAttribute("aria-label", table.text(CHIP_NAMES[status], { n: number(length) }));
  }
  // The button shows the short caption. Screen readers and the tooltip get the spoken one: with
  // heading "v", the button shows `ui.rotate` but is announced as `ui.rotateToRow`, the result of
  // a press.
  const label = (name: string, caption: string, spoken = caption) => {
    els[`${name}-label`]!.textContent = table.text(caption);
    els[name]!.setAttribute("aria-label", table.text(spoken));
    els[name]!.title = table.text(spoken);
  };
  label("rotate", "ui.rotate", heading === "v" ? "ui.rotateToRow" : "ui.rotateToColumn");
  label("scatter", "ui.scatter", "ui.scatterAll");
  label("clear", "ui.clear");
  label("ready", isSending ? "ui.sending" : "ui.ready");
  // Sending disables every tool, whatever the second argument says.
  const disable = (name: string, isDisabled: boolean) =>
    els[name]!.toggleAttribute("disabled", isSending || isDisabled);
  disable("rotate", active === null);
  // Not redundant: this call disables the button during sending and enables it again afterwards.
  disable("scatter", false);
  disable("clear", staged.length === 0);
  disable("ready", !isComplete(staging, deployed));
  // Without the second condition, a button that can't be pressed would call for attention.
  els.ready!.classList.toggle(
    "fd-go--urgent",
    isUrgent(table, state) && isComplete(staging, deployed),
  );
}

/**
 * The keys are the values of `status` in renderArranging, so a new status needs an entry here.
 */
const CHIP_NAMES = {
  sent: "ui.a11y.chipSent",
  clash: "ui.a11y.chipClash",
  set: "ui.a11y.chipSet",
  open: "ui.a11y.chipOpen",
};

function renderMini(table: FleetTable, state: FleetState): void {
  const { els } = table;
  // Always the sea that the board doesn't show.
  const side = table.sea === "enemy" ? "mine" : "enemy";
  const { ships, wrecks, grid } = pictureSea(table, state, side);
  els.mini!.classList.toggle("fd-mini--live", side === "mine");
  els["mini-label"]!.textContent = seaName(table, state, side);
  for (const [index, { row, col }] of SEA_SPOTS.entries()) {
    const mark = shipAt(wrecks, row, col) ? "sunk" : grid[row]![col];
    // A shot's mark wins over the ship below it, and a wreck wins over its hits. A hit on a ship
    // still afloat gives "hit", and an untouched cell of a visible ship gives "ship".
    const content = mark ?? (shipAt(ships, row, col) ? "ship" : null);
    els["mini-sea"]!.children[index]!.className = content ? `fd-sq fd-sq--${content}` : "fd-sq";
  }
}

export function flashMini({ els }: FleetTable): void {
  const { classList } = els.mini!;
  // The class stays on after the animation, so it has to go before it can start another one.
  classList.remove("fd-mini--struck");
  // Forces a layout. Otherwise the browser wouldn't restart the animation.
  void els.mini!.offsetWidth;
  classList.add("fd-mini--struck");
}

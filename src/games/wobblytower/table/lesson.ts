/*
 * Builds the help sheet, in which the player drops a fourth floor on a leaning tower and sees
 * whether it stands, and handles the presses on its buttons. The sheet is one HTML string; later
 * presses change its elements in place, and the page shown is kept in their `hidden` attributes.
 * Each picture is a new SVG, for which `findCollapse` and `jointSupport` supply the result and the
 * marks, so the lesson follows the same physics as the game.
 */
import { escapeHtml } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { GAME_COLORS, SEAT_PALETTE } from "@/runtime/tokens";
import { findCollapse, jointSupport } from "../tower";
import { SEATS } from "./layout";
import { FACADES } from "./painting";

/** The position of the fourth floor: still hanging, to the left of the middle, or on it. */
type Place = "ready" | "counter" | "centre";

/**
 * Centres in centimetres from the tower's axis. Each floor is 300 to the right of the one below.
 */
const LEANING = [0, 300, 600];
/**
 * The mean centre of the three floors above the lowest is 380 with `counter` and 500 with
 * `centre`, while half a storey is 500. The choice thus decides how far the load hangs over the
 * lowest floor.
 */
const FOURTH: Record<Place, number> = { ready: 600, counter: 240, centre: 600 };

/**
 * A leaning tower on which the player can try out a fourth floor. A button switches to the rules.
 */
export function lessonSheet(table: BaseGameModule): string {
  // The texts go into an HTML string, so they are escaped here. `turnPage` and `demonstrate` set
  // `textContent` instead and need no escaping.
  const text = (key: string) => escapeHtml(table.text(`ui.${key}`));
  const choice = (place: Place) =>
    `<button type="button" class="qeb-btn qeb-btn--ghost" data-wt-drop="${place}" aria-pressed="false">${text(`lesson.${place}`)}</button>`;
  return (
    `<div class="qeb-results-card qeb-rules-card wt-guide" dir="${table.host?.dir}"><h3>${text("lesson.title")}</h3>` +
    `<div class="wt-study" data-wt-practice><div data-wt-picture>${lessonPicture("ready").svg}</div>` +
    `<p class="wt-caption" role="status">${text("lesson.prompt")}</p></div>` +
    `<div class="wt-choices" data-wt-practice>${choice("counter")}${choice("centre")}</div>` +
    `<div class="qeb-rules-scroll" data-wt-rules tabindex="0" hidden><p class="qeb-sheet-copy wt-rules">${text("rules.body")}</p></div>` +
    `<div class="qeb-results-actions"><button type="button" class="qeb-btn qeb-btn--ghost" data-wt-toggle aria-expanded="false">${text("lesson.rules")}</button>` +
    `<button type="button" class="qeb-btn qeb-btn--primary" data-action="close-sheet">${text("rules.gotIt")}</button></div></div>`
  );
}

export function pressInLesson(table: BaseGameModule, button: HTMLElement): void {
  const card = button.closest<HTMLElement>(".wt-guide");
  if (!card) return;
  // Tests for the key, because `data-wt-toggle` has no value and reading it would give a falsy
  // empty string. Buttons with neither attribute would count as `centre`.
  if ("wtToggle" in button.dataset) turnPage(table, card, button);
  else demonstrate(table, card, button.dataset.wtDrop === "counter" ? "counter" : "centre");
}

function turnPage(table: BaseGameModule, card: HTMLElement, toggle: HTMLElement): void {
  const rules = card.querySelector<HTMLElement>("[data-wt-rules]")!;
  // The page that is hidden now is the one to show, so no separate flag can get out of step.
  const showsRules = rules.hidden;
  rules.hidden = !showsRules;
  for (const block of card.querySelectorAll<HTMLElement>("[data-wt-practice]")) {
    block.hidden = showsRules;
  }
  card.querySelector("h3")!.textContent = table.text(
    showsRules ? "ui.rules.title" : "ui.lesson.title",
  );
  toggle.setAttribute("aria-expanded", String(showsRules));
  toggle.textContent = table.text(showsRules ? "ui.lesson.practice" : "ui.lesson.rules");
  // Has to come after `hidden` is removed, because a hidden element cannot take the focus.
  if (showsRules) rules.focus();
}

function demonstrate(table: BaseGameModule, card: HTMLElement, place: Place): void {
  // `stood` is null for `ready`, which would read as a fall here. `pressInLesson` passes just the
  // other two places.
  const { svg, stood } = lessonPicture(place);
  card.querySelector("[data-wt-picture]")!.innerHTML = svg;
  card.querySelector(".wt-caption")!.textContent = table.text(
    `ui.lesson.${stood ? "stands" : "falls"}`,
  );
  for (const button of card.querySelectorAll<HTMLElement>("[data-wt-drop]")) {
    button.setAttribute("aria-pressed", String(button.dataset.wtDrop === place));
  }
}

/**
 * Centimetres to SVG units: 0 becomes 91 and 600 becomes 145. A storey of 1000 centimetres is 90
 * wide at this scale, so 0.09 and the width below belong together.
 */
const toX = (centimetres: number) => 91 + 0.09 * centimetres;
const STOREY = { width: 90, height: 23 };
const GROUND = 130;
const topOf = (floor: number) => GROUND - STOREY.height * (floor + 1);

function box(x: number, y: number, width: number, height: number, fill: string, picture: string) {
  return (
    `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="2" fill="${fill}"/>` +
    `<image href="${picture}" x="${x + 1}" y="${y + 2}" width="${width - 2}" height="${height - 3}" preserveAspectRatio="none"/>`
  );
}

/** Draws a tower of four floors. The real rules decide whether it stands. */
export function lessonPicture(place: Place): { svg: string; stood: boolean | null } {
  const centres = [...LEANING, FOURTH[place]];
  const collapse = place === "ready" ? null : findCollapse(centres);
  const floors = centres.map((centre, floor) => {
    const isFourth = floor === LEANING.length;
    // The placed fourth floor has its top at 38. While it hangs, it is 29 higher, at 9, which
    // leaves a visible gap above the third.
    const y = topOf(floor) - (isFourth && place === "ready" ? 29 : 0);
    const fill = isFourth ? SEAT_PALETTE[3].color : SEATS[floor % 2]!.color;
    const x = toX(centre) - STOREY.width / 2;
    const drawn = box(
      x,
      y,
      STOREY.width,
      STOREY.height,
      fill,
      isFourth ? FACADES.gold : FACADES.storey,
    );
    if (!isFourth) return drawn;
    return `<g class="${place === "ready" ? "wt-suspended" : "wt-placed"}">${drawn}</g>`;
  });
  // A standing tower has no broken joint, so the marks then explain joint 1, between the two
  // lowest floors.
  const joint = collapse?.joint ?? 1;
  const jointY = GROUND - STOREY.height * joint;
  const upper = floors.slice(joint).join("");
  // Turns the part above the joint by 9 degrees around the pivot, clockwise if `side` is 1. The
  // marks stay outside this group and remain upright.
  const turned = collapse
    ? `<g transform="rotate(${9 * collapse.side} ${toX(collapse.pivot)} ${jointY})">${upper}</g>`
    : upper;
  const marks = place === "ready" ? "" : marksOf(centres, joint, jointY, collapse !== null);
  const svg =
    `<svg class="wt-lesson" viewBox="0 0 240 154" aria-hidden="true" focusable="false">` +
    `<path d="M8 150H232" stroke="${GAME_COLORS.textLo}" stroke-width="4"/>` +
    `${box(toX(0) - 72, GROUND, 144, 18, GAME_COLORS.tileEdge, FACADES.shop)}` +
    `${floors.slice(0, joint).join("")}${turned}${marks}</svg>`;
  return { svg, stood: place === "ready" ? null : collapse === null };
}

/** Marks the supported area and the centre of mass, and whether the tower stands. */
function marksOf(centres: readonly number[], joint: number, y: number, falls: boolean): string {
  const { contact, centreOfMass } = jointSupport(centres, joint);
  const color = falls ? GAME_COLORS.danger : GAME_COLORS.action;
  const x = toX(centreOfMass);
  // Half the height of the part above the joint: for joint 1, y is 107 and three floors give 107 -
  // 34.5 = 72.5.
  const top = y - (STOREY.height / 2) * (centres.length - joint);
  // Without contact, both ends fall on the same point and the line has no length.
  const [left, right] = (contact ?? [0, 0]).map(toX);
  const sign = falls ? "M208 114l10 10m0-10-10 10" : "m207 119 4.500 4.500 8-9";
  return (
    `<g fill="none" stroke="${color}" stroke-width="3" stroke-linecap="round">` +
    `<path d="M${left} ${y}H${right}" stroke-width="5"/><path d="M${x} ${top}V${y + 12}" stroke-dasharray="4 5"/></g>` +
    `<circle cx="${x}" cy="${top}" r="5" fill="${color}"/><circle cx="213" cy="119" r="13" fill="${color}"/>` +
    `<path d="${sign}" fill="none" stroke="${GAME_COLORS.actionText}" stroke-width="3" stroke-linecap="round" stroke-linejoin="round"/>`
  );
}

/*
 * Shows place, remaining distance, gaps to the rivals and boost during a race. createHud builds
 * the elements once, and paint writes the state into them. Because paint may be called in every
 * frame, it skips calls until 0.2 seconds of race time have passed, unless something changes that
 * the player must see at once. The lesson element is only created here; its text comes from the
 * owner.
 */
import { buildElement, writeText } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { DRIFT_BOOST_SECONDS, DRIFT_READY } from "../car";
import { FINISH_DISTANCE } from "../road";
import { type DriftState, driverPlace } from "../state";

export interface DriftHud {
  element: HTMLElement;
  /** Tutorial text of the first race. */
  lesson: HTMLElement;
  paint(state: DriftState): void;
}

const REPAINT_SECONDS = 0.2;

export function createHud(table: BaseGameModule): DriftHud {
  const page = table.doc();
  const make = (tag: "strong" | "span" | "p", className = "") =>
    buildElement(page, tag, { className });
  // The value given to set runs from 0 to most, which is also the full width: 500 of 2000 fills
  // 25%. The text is what a screen reader says in place of the bare number.
  const meter = (className: string, label: string, most: number) => {
    const fill = make("span");
    const element = buildElement(page, "div", {
      className,
      attrs: {
        role: "progressbar",
        "aria-label": table.text(label),
        "aria-valuemin": 0,
        "aria-valuemax": most,
        dir: "ltr",
      },
      children: [fill],
    });
    const set = (value: number, text: string) => {
      element.setAttribute("aria-valuenow", `${value}`);
      element.setAttribute("aria-valuetext", text);
      fill.style.inlineSize = `${(100 * value) / most}%`;
    };
    return { element, set };
  };
  const place = make("strong");
  const left = make("span");
  const progress = meter("drift-progress", "ui.raceProgress", 2000);
  const gaps = [make("span"), make("span")];
  const status = make("span");
  const energy = meter("drift-energy-meter", "ui.boostMeter", 100);
  const pass = make("strong", "drift-pass");
  const row = (className: string, ...children: HTMLElement[]) =>
    buildElement(page, "div", { className, children });
  const element = row(
    "drift-hud qeb-run-hud",
    row("drift-row", place, left),
    progress.element,
    row("drift-row drift-gaps", ...gaps),
    row("drift-row drift-energy", status, energy.element),
  );
  element.append(pass);
  const lesson = make("p", "drift-lesson qeb-run-hud");
  // A signature contains slashes and so can't equal the empty text, which makes the first call
  // paint in any case.
  let paintedAt = -1;
  let shown = "";

  // Returns the part of the text key after "ui.". The order is the priority: a running boost hides
  // every charge, and a drift boost that is ready comes before drafting.
  function boostText({ boostSeconds, boostKind, driftCharge, draftCharge }: DriftState): string {
    if (boostSeconds > 0) return boostKind === "draft" ? "draftBoost" : "boostActive";
    if (driftCharge >= DRIFT_READY) return "boostReady";
    if (draftCharge === 1) return "draftReady";
    if (draftCharge > 0) return "drafting";
    return driftCharge > 0 ? "boostCharging" : "boostHint";
  }

  function gapText(state: DriftState, index: number): string {
    const rival = state.rivals[index]!;
    // Text number 0 belongs to the player, so the rival at index 0 is racer 1.
    const name = table.text(`ui.racer.${index + 1}`);
    if (rival.retired) return table.text("ui.rivalCrashed", { name });
    if (rival.finishedAt !== null) return table.text("ui.rivalFinished", { name });
    // Positive if the rival is ahead. A lead of 10 units gives 3 metres, and 1 unit rounds to 0,
    // which reads as level. The sign only picks the text; the number shown has none.
    const metres = Math.round((rival.distance - state.distance) / 3);
    const distance = table.fmt()(Math.abs(metres));
    if (metres === 0) return table.text("ui.gapLevel", { name });
    return table.text(metres > 0 ? "ui.gapAhead" : "ui.gapBehind", { name, distance });
  }

  return {
    element,
    lesson,
    paint(state) {
      const { distance, elapsed, boostSeconds, driftCharge, draftCharge, passFlash } = state;
      const boost = boostText(state);
      const hasPassed = passFlash > 0;
      const signature = `${state.phase}/${boost}/${hasPassed}`;
      // Negative when a new race has set the clock back; that also forces a repaint.
      const since = elapsed - paintedAt;
      if (signature === shown && since >= 0 && since < REPAINT_SECONDS) return;
      shown = signature;
      paintedAt = elapsed;
      const number = table.fmt();
      writeText(place, table.text("ui.position", { place: number(driverPlace(state)) }));
      // Rounded up, so that one last unit still reads as 1 metre and not as 0.
      const toGo = Math.ceil((FINISH_DISTANCE - distance) / 3);
      writeText(left, table.text("ui.remaining", { distance: number(toGo) }));
      const metres = Math.floor(distance / 3);
      progress.set(metres, table.text("ui.progressText", { distance: number(metres) }));
      for (const [index, gap] of gaps.entries()) writeText(gap, gapText(state, index));
      const text = table.text(`ui.${boost}`);
      writeText(status, text);
      // The fuller of the two charges is shown, at most 1. With the drift charge at half of
      // DRIFT_READY and a draft charge of 0.8, the meter stands at 80. During a boost it shows the
      // time left instead.
      const charge = Math.min(1, Math.max(driftCharge / DRIFT_READY, draftCharge));
      const share = boostSeconds > 0 ? boostSeconds / DRIFT_BOOST_SECONDS : charge;
      energy.set(Math.round(100 * share), text);
      element.dataset.boost = `${boostSeconds > 0}`;
      writeText(pass, hasPassed ? table.text("ui.cleanPass") : "");
    },
  };
}

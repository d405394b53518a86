import { buildElement, writeText } from "@/runtime/markup";
import { isBoosting } from "../bike";
import { challengeValue } from "../challenge";
import { type HillState, LIGHT_TIMES, racePlace } from "../state";
import type { HillTable } from "./hillTable";
import { STAR_ICON } from "./icons";
import { createStrip } from "./strip";
import { boostShares, challengeText, clockText, currentCourse } from "./words";

export interface HillHud {
  element: HTMLElement;
  /**
   * Shows a short message for this many seconds of race time. Ignored while a message is visible
   * that lasts longer.
   */
  say(text: string, seconds: number, elapsed: number): void;
  /** Call it in every frame; it only updates what has changed. */
  paint(state: HillState, pads: HTMLElement): void;
  /** Makes the next `paint` update everything. */
  refresh(): void;
}

/** How long the pads have labels, in the player's first ride. */
export const COACH_SECONDS = 5;
/** Numbers and strip are updated alternately, each ten times per second. */
const TURN_SECONDS = 0.05;
const GREEN_SECONDS = 0.9;

export function createHud(table: HillTable): HillHud {
  const page = table.doc();
  const make = (tag: "div" | "span" | "strong", className: string, attrs = {}) =>
    buildElement(page, tag, { className, attrs });
  const place = make("strong", "hill-place");
  const clock = make("span", "hill-clock", { dir: "ltr" });
  const goal = make("span", "hill-goal");
  const strip = createStrip(table);
  const said = make("span", "hill-said", { role: "status", "aria-live": "polite" });
  const lamps = LIGHT_TIMES.map(() => make("span", "hill-lamp", { "data-state": "off" }));
  const lightsText = make("span", "qeb-viewport-keyboard");
  const lights = buildElement(page, "div", {
    className: "hill-lights",
    attrs: { role: "status", "aria-live": "assertive", hidden: "" },
    children: [...lamps, lightsText],
  });
  const chip = buildElement(page, "span", { className: "hill-chip", html: STAR_ICON });
  chip.append(goal);
  const element = buildElement(page, "div", {
    className: "hill-hud qeb-run-hud",
    children: [
      buildElement(page, "div", { className: "hill-hud-top", children: [place, clock, chip] }),
      strip.element,
      said,
      lights,
    ],
  });
  let saidAt = 0;
  let saidUntil = 0;
  let paintedAt = -1;
  let isStripTurn = false;
  /** The values shown in `place` and `goal`, to detect changes. */
  let written = "";

  function paintLights({ phase, activity, elapsed, clock: since }: HillState): void {
    const isGreen = phase === "racing" && activity === "race" && elapsed < GREEN_SECONDS;
    const isShown = isGreen || phase === "lights";
    if (lights.hidden === isShown) lights.hidden = !isShown;
    if (!isShown) return;
    lamps.forEach((lamp, index) => {
      mark(lamp, "state", isGreen ? "go" : since >= LIGHT_TIMES[index]! ? "on" : "off");
    });
    writeText(lightsText, table.text(isGreen ? "ui.go" : "ui.ready"));
  }

  function paintNumbers(state: HillState): void {
    const course = currentCourse(state);
    const { bikes, popped, elapsed, activity } = state;
    writeText(clock, clockText(bikes[0].finishedAt ?? elapsed, table.host!.locale));
    const isTimed = course.challenge.kind === "time";
    const value = isTimed ? 0 : challengeValue(course, bikes[0], popped, elapsed);
    const facts = `${course.id} ${activity} ${racePlace(state)} ${state.beat} ${value}`;
    if (facts === written) return;
    written = facts;
    const number = table.fmt();
    const step = Math.min(2, state.beat);
    const isRace = activity === "race";
    const tick = state.beat > step ? "✓ " : "";
    writeText(
      place,
      isRace
        ? table.text("ui.place", { place: number(racePlace(state)) })
        : table.text("ui.lessonBadge", { beat: number(step + 1) }),
    );
    writeText(
      goal,
      isRace ? challengeText(table, course, state) : tick + table.text(`ui.lessonGoal.${step}`),
    );
  }

  return {
    element,
    say(text, seconds, elapsed) {
      if (elapsed + seconds < saidUntil) return;
      writeText(said, text);
      saidAt = elapsed;
      saidUntil = elapsed + seconds;
    },
    refresh() {
      paintedAt = -1;
    },
    paint(state, pads) {
      paintLights(state);
      paintPads(state, pads);
      // The race time of a new run starts at 0 again.
      if (saidUntil > 0 && (state.elapsed > saidUntil || state.elapsed < saidAt)) {
        writeText(said, "");
        saidUntil = 0;
      }
      const since = state.elapsed - paintedAt;
      const isFresh = paintedAt < 0 || since < 0;
      if (!isFresh && since < TURN_SECONDS) return;
      paintedAt = state.elapsed;
      isStripTurn = !isStripTurn;
      if (isFresh || isStripTurn) strip.paint(state, currentCourse(state));
      if (isFresh || !isStripTurn) paintNumbers(state);
    },
  };
}

/**
 * Shows on the pads whether the bike is in the air, how much boost there is, and the labels of the
 * first ride.
 */
function paintPads(state: HillState, pads: HTMLElement): void {
  const [bike] = state.bikes;
  const flies = !bike.crash && bike.airborne > 0.15 && !bike.wheels.some(({ contact }) => contact);
  mark(pads, "air", `${flies}`);
  mark(pads, "coach", `${!state.coached && state.elapsed < COACH_SECONDS}`);
  mark(pads, "boost", `${isBoosting(bike)}`);
  const { boost, charge } = boostShares(bike);
  fill(pads, "--hill-boost", boost);
  fill(pads, "--hill-charge", charge);
}

function fill(pads: HTMLElement, name: string, share: number): void {
  const offset = `${Math.round(100 - 100 * share)}`;
  if (pads.style.getPropertyValue(name) !== offset) pads.style.setProperty(name, offset);
}

export function mark(element: HTMLElement, name: string, value: string): void {
  if (element.dataset[name] !== value) element.dataset[name] = value;
}

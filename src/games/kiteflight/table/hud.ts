/*
 * Builds the display above a flight and keeps it up to date. The elements are created once, and
 * `paint` then rewrites their texts from the state. It remembers the time, phase and stars of its
 * last painting, which lets it skip most frames and notice a newly won star. The wind line comes
 * from `windText`, which picks the most urgent message.
 */
import { buildElement, writeText } from "@/runtime/markup";
import { createStars } from "@/runtime/solo/stars";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import {
  gustBlowing,
  gustSecondsLeft,
  isInZone,
  type KiteLevel,
  type WindZone,
  windForce,
} from "../levels";
import { isInMenu, type KiteState, levelOfState, starsFor } from "../session";

export interface KiteHud {
  element: HTMLElement;
  /** Tutorial text and the skip button. */
  lesson: HTMLElement;
  /** Call it in every frame; it limits how often the numbers change. */
  paint(state: KiteState): void;
}

/**
 * Measured in flight time, not in real time.
 */
const REPAINT_SECONDS = 0.15;
/** Height, in course units, from which wind and finish are announced. */
const AHEAD = 350;
/**
 * A force of 74 is announced as strong and one of 43 as gentle, whatever the direction.
 */
const STRONG = 55;
/** Set during the animation of the stars. */
const RISEN = "kite-meter--up";

export function createHud(table: BaseGameModule): KiteHud {
  const page = table.doc();
  const gates = buildElement(page, "strong");
  const markers = buildElement(page, "span");
  const row = createStars(page);
  const { element: meter } = row;
  meter.classList.add("kite-meter");
  meter.setAttribute("role", "img");
  const fill = buildElement(page, "span", { className: "kite-progress-fill" });
  const progress = buildElement(page, "div", {
    className: "kite-progress",
    attrs: {
      role: "progressbar",
      "aria-valuemin": 0,
      "aria-valuemax": 100,
      "aria-label": table.text("ui.progress"),
      dir: "ltr",
    },
    children: [fill],
  });
  const wind = buildElement(page, "p", { className: "kite-wind" });
  const element = buildElement(page, "div", {
    className: "kite-hud qeb-run-hud",
    children: [
      buildElement(page, "div", { className: "kite-counters", children: [gates, markers, meter] }),
      progress,
      wind,
    ],
  });
  const words = buildElement(page, "p");
  const skip = buildElement(page, "button", {
    className: "qeb-btn qeb-btn--ghost",
    attrs: { type: "button", "data-action": "skip" },
    text: table.text("ui.skip"),
  });
  const lesson = buildElement(page, "div", {
    className: "kite-lesson qeb-run-hud",
    attrs: { hidden: "" },
    children: [words, skip],
  });
  // The class has to go away after the animation, or adding it for the next star would not start
  // it again.
  meter.addEventListener("animationend", () => meter.classList.remove(RISEN));
  // Makes the first painting due: at time 0 the difference is already 1 second.
  let paintedAt = -1;
  let phase: KiteState["phase"] | null = null;
  let stars = 0;

  return {
    element,
    lesson,
    paint(state) {
      if (isInMenu(state)) return;
      const { flight, activity } = state;
      const won = starsFor(flight.collected.length);
      const since = flight.elapsed - paintedAt;
      // A negative difference means that a new flight has restarted the clock, for example from
      // 12.3 back to 0.
      const isDue = since < 0 || since >= REPAINT_SECONDS;
      // A new phase or star is shown at once; other changes, such as the next lesson step, wait
      // for the interval.
      if (!isDue && phase === state.phase && won === stars) return;
      const level = levelOfState(state);
      const number = table.fmt();
      const isLesson = activity === "tutorial";
      const of = (n: number, total: number) => ({ n: number(n), total: number(total) });
      writeText(gates, table.text("ui.gates", of(flight.gates, level.gates.length)));
      writeText(
        markers,
        table.text("ui.markers", of(flight.collected.length, level.markers.length)),
      );
      meter.hidden = isLesson;
      row.light(won);
      meter.setAttribute("aria-label", table.counted("ui.meter", won));
      // Needs an earlier star count and a running clock, so neither the first painting nor the
      // start of a flight is animated. The third marker raises the count from 1 to 2 and triggers
      // it.
      if (won > stars && stars > 0 && flight.elapsed > 0) meter.classList.add(RISEN);
      // Rounding down keeps 100 for the finish itself: on a course of 4020, a height of 2010 gives
      // 50 and 4019 gives 99.
      const share = Math.min(100, Math.floor((100 * flight.y) / level.finish));
      progress.setAttribute("aria-valuenow", `${share}`);
      fill.style.inlineSize = `${share}%`;
      writeText(wind, windText(table, state, level));
      const isTaught = isLesson && state.phase === "flying";
      lesson.hidden = !isTaught;
      const bits = state.tutorialBits;
      // 0 means that the player hasn't steered yet, 3 means both directions were tried, and 1 or 2
      // asks for the other one.
      const step = bits === 0 ? "lessonSteer" : bits === 3 ? "lessonGate" : "lessonOther";
      const line = isTaught ? table.text(`ui.${step}`) : "";
      // Has to run before the text is written, since the old text is what prevents a line from
      // being spoken again in each painting.
      if (words.textContent !== line) table.speak(line);
      writeText(words, line);
      paintedAt = flight.elapsed;
      phase = state.phase;
      stars = won;
    },
  };
}

/**
 * The order of the checks is the priority: the end of the flight, a gust zone around the kite,
 * wind blowing now, the next zone, and last the finish or calm air.
 */
function windText(table: BaseGameModule, { phase, flight }: KiteState, level: KiteLevel): string {
  if (phase === "crashed" || phase === "finished") return table.text(`ui.${phase}`);
  const { x, y, elapsed } = flight;
  const textOf = (key: string, force: number, zone?: WindZone) => {
    // Without a zone there is no countdown, and the seconds fall back to 1.
    const left = zone ? gustSecondsLeft(zone, elapsed) : null;
    return table.text(`ui.${key}`, {
      direction: table.text(force < 0 ? "ui.left" : "ui.right"),
      strength: table.text(Math.abs(force) > STRONG ? "ui.strong" : "ui.gentle"),
      seconds: table.fmt()(Math.max(1, Math.ceil(left ?? 0))),
    });
  };
  // Also finds a zone whose gust is pausing, so the player is warned before it blows again.
  const gust = level.winds.find((zone) => zone.gust && isInZone(zone, x, y));
  if (gust) return textOf(gustBlowing(gust, elapsed) ? "gust" : "gustSoon", gust.force, gust);
  const force = windForce(level, x, y, elapsed);
  if (force !== 0) return textOf("wind", force);
  // Takes the first match in the list; zones that start at or below the kite are left out.
  const next = level.winds.find((zone) => zone.y > y && zone.y - y < AHEAD);
  if (next) return textOf(next.gust ? "gustAhead" : "windAhead", next.force);
  return table.text(level.finish - y < AHEAD ? "ui.finishAhead" : "ui.calm");
}

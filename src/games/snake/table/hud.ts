/*
 * Builds the two text areas around the board and keeps them current. Each paint writes the facts
 * of the run and remembers the queued turns. A temporary message covers the line above the
 * direction pad until its timer ends; then the line falls back to the remembered turns or the
 * swipe hint.
 */
import type { Direction } from "@/runtime/grid/directions";
import { buildElement, writeText } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { stepMs } from "../run";
import type { SnakeView } from "../session";

export interface SnakeHud {
  /** Shown above the board. */
  element: HTMLElement;
  /** Shown above the direction pad: hints, queued turns and goals. */
  line: HTMLElement;
  paint(view: SnakeView): void;
  /** Explains that the snake can't reverse. */
  explainRefusal(direction: Direction): void;
  /** Announces a goal that was reached for the first time. */
  showGoal(points: number, view: SnakeView): void;
  /** Drops the current message. */
  clear(): void;
}

const REFUSAL_MS = 1400;
const GOAL_MS = 2500;

export function createHud(table: BaseGameModule): SnakeHud {
  const page = table.doc();
  const fact = (className = "") => buildElement(page, "span", { className });
  const facts = {
    score: fact("snake-score"),
    best: fact(),
    foods: fact(),
    arena: fact(),
    speed: fact(),
  };
  const element = buildElement(page, "div", {
    className: "snake-hud qeb-run-hud",
    children: Object.values(facts),
  });
  const line = buildElement(page, "p", { className: "snake-turn qeb-run-hud" });
  let message: { text: string; isGoal: boolean } | null = null;
  // Does nothing at first, so that it can be called before there was a message.
  let cancelLapse = () => {};
  // Kept from the last paint, because a lapsing message redraws the line without a view.
  let waiting: readonly Direction[] = [];

  function showMessage(text: string, isGoal: boolean, ms: number): void {
    // Without this, the timer of an older message would remove the new one too early: a goal shown
    // 1000 ms after a refusal would vanish after 400 ms instead of 2500.
    cancelLapse();
    message = { text, isGoal };
    cancelLapse = table.later(ms, () => {
      message = null;
      paintLine();
    });
    paintLine();
  }

  // A message comes first, then the queued turns, then the hint. The attribute marks the line only
  // while a goal is shown.
  function paintLine(): void {
    const names = waiting.map((direction) => table.text(`ui.direction.${direction}`));
    const usual = names.length
      ? table.text("ui.queued", { directions: table.listed(names) })
      : table.text("ui.swipeHint");
    writeText(line, message?.text ?? usual);
    line.toggleAttribute("data-goal", message?.isGoal === true);
  }

  return {
    element,
    line,
    paint({ points, foods, arena, best, queued }) {
      const number = table.fmt();
      writeText(facts.score, table.text("ui.score", { score: number(points) }));
      writeText(facts.best, table.text("ui.best", { score: number(best[arena]) }));
      writeText(facts.foods, table.text("ui.foods", { value: number(foods) }));
      writeText(facts.arena, table.text(`ui.arena.${arena}`));
      // The value is milliseconds per step, so it falls as the snake gets faster.
      writeText(facts.speed, table.text("ui.speed", { value: number(stepMs(foods)) }));
      waiting = queued;
      paintLine();
    },
    explainRefusal(direction) {
      // A goal is announced only once, so don't replace it.
      if (message?.isGoal) return;
      const isUpright = direction === "up" || direction === "down";
      // Names the two turns that are possible instead: up and down for a refused "left".
      const [one, other] = isUpright ? ["left", "right"] : ["up", "down"];
      const names = {
        first: table.text(`ui.direction.${one}`),
        second: table.text(`ui.direction.${other}`),
      };
      showMessage(table.text("ui.noReverse", names), false, REFUSAL_MS);
    },
    // Replaces any message, even another goal, and speaks the same text that it shows.
    showGoal(points, { arena }) {
      const values = { score: table.fmt()(points), arena: table.text(`ui.arena.${arena}`) };
      const text = table.text("ui.goalReached", values);
      showMessage(text, true, GOAL_MS);
      table.speak(text);
    },
    // Stops the timer too, but leaves the text on the line until the next paint.
    clear() {
      cancelLapse();
      message = null;
    },
  };
}

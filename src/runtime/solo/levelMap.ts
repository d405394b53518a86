import "./levelMap.css";
import { buildElement } from "../markup";

const STAR =
  '<svg viewBox="0 0 24 24" aria-hidden="true"><path d="m12 2.6 2.9 5.9 6.5.9-4.7 4.6 1.1 6.5-5.8-3.1' +
  '-5.8 3.1 1.1-6.5-4.7-4.6 6.5-.9z"/></svg>';
const LOCK =
  '<svg viewBox="0 0 24 24" aria-hidden="true"><path d="M7 11V8a5 5 0 0 1 10 0v3m-11 0h12v9H6z" ' +
  'fill="none" stroke="currentColor" stroke-width="2" stroke-linejoin="round"/></svg>';

export interface StarRow {
  element: HTMLElement;
  /** So many of the three are won. */
  light(won: number): void;
}

/** Three stars. With a name they are read out; else whatever they stand in tells of them. */
export function createStars(page: Document, kind: "small" | "big" = "small"): StarRow {
  const element = buildElement(page, "span", {
    className: `qeb-stars qeb-stars--${kind}`,
    html: STAR.repeat(3),
  });
  return {
    element,
    light(won) {
      for (const [index, star] of [...element.children].entries()) {
        star.toggleAttribute("data-on", index < won);
      }
    },
  };
}

export interface LevelEntry {
  stars: number;
  isOpen: boolean;
  /** The one to play next. */
  isNext: boolean;
  /** What is read out. */
  label: string;
}

export interface LevelMap {
  element: HTMLElement;
  paint(entryOf: (level: number) => LevelEntry): void;
}

/**
 * The choice of a level, in chapters. Each sends the action with its number as `data-level`:
 *
 *     const map = createLevelMap(table, "choose", [{ title: "Gardens", levels: [1, 2, 3] }]);
 *     map.paint((level) => ({ stars: records[level - 1]!, isOpen: level <= open, … }));
 */
export function createLevelMap(
  table: { doc(): Document; fmt(): (value: number) => string },
  action: string,
  chapters: readonly { title: string; levels: readonly number[] }[],
): LevelMap {
  const page = table.doc();
  const number = table.fmt();
  const cells = new Map<number, { button: HTMLButtonElement; stars: StarRow; lock: Element }>();
  const cellOf = (level: number) => {
    const stars = createStars(page);
    const lock = buildElement(page, "span", { className: "qeb-stars", html: LOCK });
    const button = buildElement(page, "button", {
      className: "qeb-level",
      attrs: { type: "button", "data-action": action, "data-level": level },
      children: [buildElement(page, "strong", { text: number(level) }), stars.element, lock],
    });
    cells.set(level, { button, stars, lock });
    return button;
  };
  const element = buildElement(page, "div", {
    className: "qeb-levels",
    children: chapters.flatMap(({ title, levels }) => [
      buildElement(page, "h3", { text: title }),
      buildElement(page, "div", { className: "qeb-level-grid", children: levels.map(cellOf) }),
    ]),
  });
  return {
    element,
    paint(entryOf) {
      for (const [level, { button, stars, lock }] of cells) {
        const { stars: won, isOpen, isNext, label } = entryOf(level);
        button.disabled = !isOpen;
        button.toggleAttribute("data-first", isNext);
        button.setAttribute("aria-label", label);
        stars.light(won);
        stars.element.hidden = !isOpen;
        lock.toggleAttribute("hidden", isOpen);
      }
    },
  };
}

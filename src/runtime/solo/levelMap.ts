import "./levelMap.css";
import { buildElement, writeText } from "../markup";
import { createStars, type StarRow } from "./stars";

const LOCK =
  '<svg viewBox="0 0 24 24" aria-hidden="true"><path d="M7 11V8a5 5 0 0 1 10 0v3m-11 0h12v9H6z" ' +
  'fill="none" stroke="currentColor" stroke-width="2" stroke-linejoin="round"/></svg>';

export interface LevelEntry {
  stars: number;
  isOpen: boolean;
  /** The next level to play. */
  isNext: boolean;
  /** Accessible name. */
  label: string;
}

export interface Chapter {
  title: string;
  levels: readonly number[];
  /** URL of the landscape behind the path. */
  land?: string;
}

export interface LevelMap {
  element: HTMLElement;
  /** `noteOf` returns the note beside a chapter's title, which says how to unlock it. */
  paint(entryOf: (level: number) => LevelEntry, noteOf?: (chapter: number) => string): void;
}

/** Stations per row, before the path turns back. */
const ACROSS = 4;

/**
 * A map to choose a level from, with a station for each level. The stations are buttons with
 * `action` as `data-action` and the level as `data-level`. `traveller` is the URL of a figure at
 * the next level:
 *
 *     const map = createLevelMap(table, "choose", [{ title: "Gardens", levels: [1, 2, 3] }], kite);
 *     map.paint((level) => ({ stars: records[level - 1]!, isOpen: level <= open, … }));
 */
export function createLevelMap(
  table: { doc(): Document; fmt(): (value: number) => string },
  action: string,
  chapters: readonly Chapter[],
  traveller?: string,
): LevelMap {
  const page = table.doc();
  const number = table.fmt();
  const cells = new Map<number, { button: HTMLButtonElement; stars: StarRow; lock: Element }>();
  const me = traveller
    ? buildElement(page, "img", { className: "qeb-level-me", attrs: { src: traveller, alt: "" } })
    : null;

  const stationOf = (level: number, index: number) => {
    const stars = createStars(page);
    const lock = buildElement(page, "span", { className: "qeb-stars", html: LOCK });
    const button = buildElement(page, "button", {
      className: "qeb-level",
      attrs: { type: "button", "data-action": action, "data-level": level },
      children: [buildElement(page, "strong", { text: number(level) }), stars.element, lock],
    });
    const { column, row } = placeOf(index);
    button.style.gridArea = `${row + 1} / ${column + 1}`;
    cells.set(level, { button, stars, lock });
    return button;
  };

  const notes = chapters.map(() => buildElement(page, "small"));
  const ways = chapters.map(({ levels }) => {
    const rows = Math.ceil(levels.length / ACROSS);
    const element = buildElement(page, "span", {
      className: "qeb-way",
      html:
        `<svg viewBox="0 0 ${ACROSS} ${rows}" preserveAspectRatio="none" aria-hidden="true">` +
        `<path d="${wayThrough(levels.length)}"/><path/></svg>`,
    });
    return { levels, element, walked: element.querySelector("path:last-child")! };
  });
  const element = buildElement(page, "div", {
    className: "qeb-levels",
    children: chapters.map(({ title, levels, land }, index) =>
      buildElement(page, "section", {
        className: "qeb-chapter",
        children: [
          ...(land
            ? [buildElement(page, "img", { className: "qeb-land", attrs: { src: land, alt: "" } })]
            : []),
          // The space separates the title from the note for screen readers.
          buildElement(page, "h3", { text: `${title} `, children: [notes[index]!] }),
          buildElement(page, "div", {
            className: "qeb-level-grid",
            children: [ways[index]!.element, ...levels.map(stationOf)],
          }),
        ],
      }),
    ),
  });

  return {
    element,
    paint(entryOf, noteOf = () => "") {
      for (const [chapter, note] of notes.entries()) writeText(note, noteOf(chapter));
      const open = new Set<number>();
      for (const [level, { button, stars, lock }] of cells) {
        const { stars: won, isOpen, isNext, label } = entryOf(level);
        if (isOpen) open.add(level);
        button.disabled = !isOpen;
        button.toggleAttribute("data-first", isNext);
        button.setAttribute("aria-label", label);
        stars.light(won);
        stars.element.hidden = !isOpen;
        lock.toggleAttribute("hidden", isOpen);
        if (isNext && me) button.append(me);
      }
      for (const { levels, walked } of ways) {
        const reached = levels.filter((level) => open.has(level)).length;
        walked.setAttribute("d", wayThrough(reached));
      }
    },
  };
}

/** Every second row runs backwards, so that consecutive levels are neighbours. */
function placeOf(index: number): { column: number; row: number } {
  const row = Math.floor(index / ACROSS);
  const along = index % ACROSS;
  return { row, column: row % 2 === 0 ? along : ACROSS - 1 - along };
}

/** The SVG path through this many stations, in units of columns and rows. */
function wayThrough(count: number): string {
  let path = "";
  for (let index = 0; index < count; index += 1) {
    const { column, row } = placeOf(index);
    const [x, y] = [column + 0.5, row + 0.5];
    if (index === 0) path = `M${x} ${y}`;
    else if (index % ACROSS > 0)
      path += `S${x - (row % 2 === 0 ? 0.5 : -0.5)} ${y + (index % 2 === 0 ? 0.22 : -0.22)} ${x} ${y}`;
    else {
      const side = row % 2 === 0 ? x - 0.45 : x + 0.45;
      path += `C${side} ${y - 0.9} ${side} ${y - 0.1} ${x} ${y}`;
    }
  }
  return path;
}

import { latestAfterPaint } from "@/core/defer/afterPaint";
import { buildElement, writeText } from "../markup";

/** A cell for keyboard and screen reader users, in board units. */
export interface BoardTarget {
  row: number;
  col: number;
  x: number;
  y: number;
  width: number;
  height: number;
  /** Accessible name. */
  label: string;
  /** Visible text, for games that show their buttons. */
  text?: string;
  /** Can be played now. */
  available: boolean;
}

export interface BoardTargetsOptions {
  /** Accessible name of the whole board. */
  label: string;
  /** Size of the board in its own units. */
  width: number;
  height: number;
  /** Also called for unavailable cells, so that the game can say why they can't be played. */
  onActivate(row: number, col: number): void;
}

/**
 * Real buttons over the cells of a canvas, for keyboards and screen readers; pointer input passes
 * through them. They have a single tab stop. The arrow keys follow the screen in both languages.
 */
export class BoardTargets {
  readonly layer: HTMLElement;
  readonly buttons = new Map<string, HTMLButtonElement>();
  targets: BoardTarget[] = [];
  /** The key of the cell in the tab order. */
  current: string | null = null;
  private readonly later = latestAfterPaint();

  constructor(
    container: HTMLElement,
    readonly options: BoardTargetsOptions,
  ) {
    this.layer = buildElement(container.ownerDocument, "div", {
      className: "qeb-targets",
      attrs: { role: "group", "aria-label": options.label },
    });
    this.layer.addEventListener("keydown", (event) => this.handleKey(event));
    this.layer.addEventListener("click", (event) => {
      const target = this.targetOf(event.target);
      if (target) options.onActivate(target.row, target.col);
    });
    this.layer.addEventListener("focusin", (event) => {
      const target = this.targetOf(event.target);
      if (target) this.makeCurrent(cellKey(target));
    });
    container.append(this.layer);
  }

  /**
   * Updates the buttons to match the list. A function is called only after the next paint, and only
   * the latest one, because labelling all cells of a large board would delay its animation.
   */
  update(targets: readonly BoardTarget[] | (() => readonly BoardTarget[])): void {
    const isFirst = this.buttons.size === 0;
    const isNow = isFirst || typeof targets !== "function";
    this.later(() => {
      if (!isNow && !this.layer.isConnected) return;
      this.write(typeof targets === "function" ? targets() : targets);
    });
    if (isNow) this.later.flush();
  }

  private write(targets: readonly BoardTarget[]): void {
    const shown = new Map(this.targets.map((target) => [cellKey(target), target]));
    this.targets = [...targets];
    const hadFocus = this.layer.contains(this.layer.ownerDocument.activeElement);
    const listed = new Set(targets.map(cellKey));
    for (const [key, button] of this.buttons) {
      if (listed.has(key)) continue;
      button.remove();
      this.buttons.delete(key);
    }
    let previous: HTMLElement | null = null;
    for (const target of targets) {
      const key = cellKey(target);
      const button: HTMLElement = this.buttons.get(key) ?? this.addButton(target, previous);
      // A large board has hundreds of cells, and most of them don't change.
      const before = shown.get(key);
      if (!isSame(before, target)) this.writeCell(button, target, before);
      previous = button;
    }
    if (this.current === null || !this.buttons.has(this.current)) {
      const first = targets.find(({ available }) => available) ?? targets[0];
      this.current = first ? cellKey(first) : null;
      // The focused cell is gone. Without this, the focus would leave the board.
      if (hadFocus && this.current !== null) this.buttons.get(this.current)?.focus();
    }
    this.syncTabStop();
  }

  buttonAt(row: number, col: number): HTMLButtonElement | null {
    this.later.flush();
    return this.buttons.get(cellKey({ row, col })) ?? null;
  }

  syncTabStop(): void {
    for (const [key, button] of this.buttons) {
      const tabIndex = key === this.current ? 0 : -1;
      if (button.tabIndex !== tabIndex) button.tabIndex = tabIndex;
    }
  }

  /**
   * Returns null if there is no cell in that direction, and undefined for keys that don't navigate.
   */
  step(from: BoardTarget, key: string): BoardTarget | null | undefined {
    return stepTarget(this.targets, from, key);
  }

  private writeCell(
    button: HTMLElement,
    target: BoardTarget,
    before: BoardTarget | undefined,
  ): void {
    // Usually only the label changes.
    if (!PLACE.every((side) => before?.[side] === target[side])) this.place(button, target);
    button.setAttribute("aria-label", target.label);
    if (target.text !== undefined) writeText(button, target.text);
    if (target.available) button.removeAttribute("aria-disabled");
    else button.setAttribute("aria-disabled", "true");
  }

  private place({ style }: HTMLElement, target: BoardTarget): void {
    const { width, height } = this.options;
    style.left = percent(target.x, width);
    style.top = percent(target.y, height);
    style.width = percent(target.width, width);
    style.height = percent(target.height, height);
  }

  /** Screen readers read the cells in the order of their elements. */
  private addButton(target: BoardTarget, previous: HTMLElement | null): HTMLButtonElement {
    const button = buildElement(this.layer.ownerDocument, "button", {
      className: "qeb-target",
      attrs: { type: "button", "data-row": target.row, "data-col": target.col },
    });
    this.buttons.set(cellKey(target), button);
    if (previous) previous.after(button);
    else this.layer.prepend(button);
    return button;
  }

  private targetOf(element: EventTarget | null): BoardTarget | undefined {
    const button = element instanceof Element ? element.closest<HTMLElement>(".qeb-target") : null;
    if (!button) return undefined;
    const key = `${button.dataset.row},${button.dataset.col}`;
    return this.targets.find((target) => cellKey(target) === key);
  }

  /** Tab and the arrow keys continue from this cell. */
  makeCurrent(key: string): void {
    this.current = key;
    this.syncTabStop();
  }

  /** Can also be called for keys that were pressed outside the cells. */
  handleKey(event: KeyboardEvent): void {
    const from = this.targets.find((target) => cellKey(target) === this.current);
    const next = from && this.step(from, event.key);
    if (next === undefined) return;
    event.preventDefault();
    if (next === null) return;
    this.makeCurrent(cellKey(next));
    this.buttonAt(next.row, next.col)?.focus();
  }
}

const PLACE = ["x", "y", "width", "height"] as const;

function cellKey({ row, col }: Pick<BoardTarget, "row" | "col">): string {
  return `${row},${col}`;
}

function isSame(shown: BoardTarget | undefined, target: BoardTarget): boolean {
  if (!shown || shown === target) return shown === target;
  const facts = Object.keys(target) as (keyof BoardTarget)[];
  return facts.every((fact) => shown[fact] === target[fact]);
}

function percent(part: number, whole: number): string {
  return `${(part / whole) * 100}%`;
}

/** Handles the arrow keys, Home and End. */
function stepTarget(
  targets: readonly BoardTarget[],
  from: BoardTarget,
  key: string,
): BoardTarget | null | undefined {
  const row = targets.filter((target) => target.row === from.row);
  const distance = (target: BoardTarget) => Math.abs(target.col - from.col);
  switch (key) {
    case "ArrowRight":
      return least(
        row.filter(({ col }) => col > from.col),
        distance,
      );
    case "ArrowLeft":
      return least(
        row.filter(({ col }) => col < from.col),
        distance,
      );
    case "ArrowDown":
    case "ArrowUp": {
      const down = key === "ArrowDown";
      const beyond = targets.filter((target) =>
        down ? target.row > from.row : target.row < from.row,
      );
      const nearest = least(beyond, (target) => Math.abs(target.row - from.row));
      // Of two equally near columns, takes the smaller one.
      return least(
        beyond.filter((target) => target.row === nearest?.row).sort((a, b) => a.col - b.col),
        distance,
      );
    }
    case "Home":
      return least(row, ({ col }) => col);
    case "End":
      return least(row, ({ col }) => -col);
    default:
      return undefined;
  }
}

/** Returns the first item with the smallest measure. */
function least<Item>(items: readonly Item[], measure: (item: Item) => number): Item | null {
  let best: Item | null = null;
  for (const item of items) if (best === null || measure(item) < measure(best)) best = item;
  return best;
}

import { buildElement } from "../markup";

/** A card or tile as the player holds it. */
export interface RackItem {
  /** Tells it from every other one: "QH", "3-5". */
  key: string;
  /** The accessible name. */
  label: string;
  /** It can be chosen now. Others stay readable, but a tap on them does nothing. */
  available: boolean;
  /** It is chosen. */
  pressed?: boolean;
  /** Further marks for the style sheet, as `data-` attributes; null takes one away. */
  marks?: Readonly<Record<string, string | number | null>>;
}

export interface RackOptions {
  /** Holds the buttons. The game gives it its accessible name and its look. */
  element: HTMLElement;
  /** The class of each button. */
  className: string;
  /** Draws the face, once for each item that comes. */
  draw(button: HTMLButtonElement, key: string): void;
  onPick(key: string): void;
  /** A tap on one that cannot be chosen now: the game may say why. */
  onRefuse?(key: string): void;
}

export interface Rack {
  /** Makes the buttons match the list, in its order. Those that stay keep their element and focus. */
  update(items: readonly RackItem[]): void;
  buttonOf(key: string): HTMLButtonElement | null;
  /** Where the hand is longer than its place: brings what can be chosen into view, whenever that changes. */
  showChoice(): void;
  /** Brings a player at the keyboard to the hand, without scrolling the page. */
  focus(): void;
}

/**
 * A hand of cards or tiles: a row of real buttons with one tab stop, moved by the arrow keys as the
 * row lies on the screen, over several lines where it wraps.
 *
 *     this.hand = createRack({ element: this.els.hand, className: "qeb-playing-card", draw, onPick });
 *     this.hand.update(cards.map((key) => ({ key, label: nameOf(key), available: fits(key) })));
 */
export function createRack(options: RackOptions): Rack {
  const { element, className, draw } = options;
  const page = element.ownerDocument;
  const buttons = new Map<string, HTMLButtonElement>();
  /** The one that Tab reaches. */
  let current: string | null = null;
  /** What could be chosen when that was last brought into view. */
  let offered = "";

  element.setAttribute("role", "group");
  element.addEventListener("click", ({ target }) => {
    const button = buttonAround(target);
    if (!button) return;
    if (isAvailable(button)) options.onPick(keyOf(button));
    else options.onRefuse?.(keyOf(button));
  });
  element.addEventListener("focusin", ({ target }) => {
    const button = buttonAround(target);
    if (button) makeCurrent(keyOf(button));
  });
  element.addEventListener("keydown", (event) => {
    const from = buttonAround(event.target);
    const next = from ? neighbour([...buttons.values()], from, event.key) : undefined;
    if (next === undefined) return;
    event.preventDefault();
    next?.focus();
  });

  function buttonAround(target: EventTarget | null): HTMLButtonElement | null {
    const button = (target as Element | null)?.closest<HTMLButtonElement>("button[data-key]");
    return button && buttons.get(keyOf(button)) === button ? button : null;
  }

  function makeCurrent(key: string | null): void {
    current = key;
    for (const [other, button] of buttons) {
      const tabIndex = other === key ? 0 : -1;
      // Written anew on the focused one, it would make the browser lay out the page.
      if (button.tabIndex !== tabIndex) button.tabIndex = tabIndex;
    }
  }

  function focus(): void {
    buttons.get(current ?? "")?.focus({ preventScroll: true });
  }

  function add({ key }: RackItem): HTMLButtonElement {
    const attrs = { type: "button", "data-key": key, tabindex: -1 };
    const button = buildElement(page, "button", { className, attrs });
    draw(button, key);
    return button;
  }

  return {
    update(items) {
      const before = [...buttons.keys()];
      const focused = buttonAround(page.activeElement);
      const held = new Map(buttons);
      const keys = new Set(items.map(({ key }) => key));
      const leaving = new Set([...held.values()].filter((button) => !keys.has(keyOf(button))));
      buttons.clear();
      let place = element.firstElementChild;
      for (const item of items) {
        const button = held.get(item.key) ?? add(item);
        buttons.set(item.key, button);
        mark(button, item);
        while (place && leaving.has(place as HTMLButtonElement)) place = place.nextElementSibling;
        // A button that is moved loses the focus, and has to be laid out anew.
        if (place === button) place = place.nextElementSibling;
        else element.insertBefore(button, place);
      }

      if (current === null || !buttons.has(current)) {
        // Whoever played a card by keyboard goes on from the one beside it.
        const index = Math.min(before.indexOf(current ?? ""), items.length - 1);
        const first = items.find(({ available }) => available) ?? items[0];
        current = (items[index] ?? first)?.key ?? null;
      }
      makeCurrent(current);
      if (focused && page.activeElement !== buttons.get(current ?? "")) focus();
      // Last: a button that leaves with the focus would have the page laid out once more.
      for (const button of leaving) button.remove();
    },
    buttonOf: (key) => buttons.get(key) ?? null,
    showChoice() {
      const open = [...buttons.values()].filter(isAvailable);
      const keys = open.map(keyOf).join();
      if (keys !== offered) open[0]?.scrollIntoView?.({ block: "nearest", inline: "nearest" });
      offered = keys;
    },
    focus,
  };
}

function keyOf(button: HTMLElement): string {
  return button.dataset.key!;
}

const isAvailable = (button: HTMLElement) => button.getAttribute("aria-disabled") === "false";

function mark(button: HTMLButtonElement, { label, available, pressed, marks }: RackItem): void {
  button.setAttribute("aria-label", label);
  // A button that is really disabled would drop the focus in every turn of somebody else.
  button.setAttribute("aria-disabled", `${!available}`);
  if (pressed === undefined) button.removeAttribute("aria-pressed");
  else button.setAttribute("aria-pressed", `${pressed}`);
  for (const [name, value] of Object.entries(marks ?? {})) {
    if (value === null) button.removeAttribute(`data-${name}`);
    else button.setAttribute(`data-${name}`, `${value}`);
  }
}

/** Where the key leads on the screen: undefined for other keys, null when nothing lies there. */
function neighbour(
  buttons: readonly HTMLButtonElement[],
  from: HTMLButtonElement,
  key: string,
): HTMLButtonElement | null | undefined {
  if (key === "Home") return buttons[0];
  if (key === "End") return buttons.at(-1);
  const index = buttons.indexOf(from);
  const rightToLeft = getComputedStyle(from).direction === "rtl";
  if (key === "ArrowLeft") return buttons[index + (rightToLeft ? 1 : -1)] ?? null;
  if (key === "ArrowRight") return buttons[index + (rightToLeft ? -1 : 1)] ?? null;
  if (key !== "ArrowUp" && key !== "ArrowDown") return undefined;
  const down = key === "ArrowDown" ? 1 : -1;
  const start = from.getBoundingClientRect();
  const distances = buttons.map((button) => {
    const { left, top } = button.getBoundingClientRect();
    const lines = (top - start.top) * down;
    // Cards of one line may be raised a little; a line further counts more than any column.
    return lines > start.height / 2 ? lines * 1000 + Math.abs(left - start.left) : Infinity;
  });
  const nearest = Math.min(...distances);
  return nearest === Infinity ? null : buttons[distances.indexOf(nearest)]!;
}

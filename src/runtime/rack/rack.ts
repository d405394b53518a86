import { buildElement } from "../markup";

/** A card or tile in the player's hand. */
export interface RackItem {
  /** Unique in the hand, such as "QH" or "3-5". */
  key: string;
  /** Accessible name. */
  label: string;
  /** Can be chosen now. Other items stay readable, but a tap on them calls `onRefuse`. */
  available: boolean;
  pressed?: boolean;
  /** Further `data-` attributes for the style sheet; null removes one. */
  marks?: Readonly<Record<string, string | number | null>>;
}

export interface RackOptions {
  /** Contains the buttons. The game sets its accessible name and style. */
  element: HTMLElement;
  /** Class of each button. */
  className: string;
  /** Draws the face of a new button. */
  draw(button: HTMLButtonElement, key: string): void;
  onPick(key: string): void;
  /** Called for a tap on an unavailable item, so that the game can say why. */
  onRefuse?(key: string): void;
}

export interface Rack {
  /**
   * Updates the buttons to match the list and its order. Buttons that stay keep their element and
   * focus.
   */
  update(items: readonly RackItem[]): void;
  buttonOf(key: string): HTMLButtonElement | null;
  /**
   * For a hand that scrolls: brings the first available item into view whenever the available items
   * change.
   */
  showChoice(): void;
  /** Moves the keyboard focus into the hand without scrolling the page. */
  focus(): void;
}

/**
 * A hand of cards or tiles: real buttons with a single tab stop. The arrow keys move between them
 * as they lie on the screen, also if the hand wraps into several lines.
 *
 *     this.hand = createRack({ element: this.els.hand, className: "qeb-playing-card", draw, onPick });
 *     this.hand.update(cards.map((key) => ({ key, label: nameOf(key), available: fits(key) })));
 */
export function createRack(options: RackOptions): Rack {
  const { element, className, draw } = options;
  const page = element.ownerDocument;
  const buttons = new Map<string, HTMLButtonElement>();
  /** The key of the button in the tab order. */
  let current: string | null = null;
  /** The available keys at the last call of `showChoice`. */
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
      // Setting it again on the focused button would force a layout.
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
      const focused = buttonAround(page.activeElement);
      const held = new Map(buttons);
      const keys = new Set(items.map(({ key }) => key));
      if (current === null || !keys.has(current)) {
        // After a card is played by keyboard, its neighbour gets the focus.
        const index = Math.min([...buttons.keys()].indexOf(current ?? ""), items.length - 1);
        const first = items.find(({ available }) => available) ?? items[0];
        current = (items[index] ?? first)?.key ?? null;
      }
      // Moving the focus forces a layout, which costs least before anything has changed.
      if (focused) focus();
      const leaving = new Set([...held.values()].filter((button) => !keys.has(keyOf(button))));
      buttons.clear();
      let place = element.firstElementChild;
      for (const item of items) {
        const button = held.get(item.key) ?? add(item);
        buttons.set(item.key, button);
        mark(button, item);
        while (place && leaving.has(place as HTMLButtonElement)) place = place.nextElementSibling;
        // Moving a button would drop its focus and force a layout.
        if (place === button) place = place.nextElementSibling;
        else element.insertBefore(button, place);
      }
      makeCurrent(current);
      // The next button may be new.
      if (focused && page.activeElement !== buttons.get(current ?? "")) focus();
      // Removed last: removing a button that has the focus would force another layout.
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
  // `disabled` would drop the focus during every other player's turn.
  button.setAttribute("aria-disabled", `${!available}`);
  if (pressed === undefined) button.removeAttribute("aria-pressed");
  else button.setAttribute("aria-pressed", `${pressed}`);
  for (const [name, value] of Object.entries(marks ?? {})) {
    if (value === null) button.removeAttribute(`data-${name}`);
    else button.setAttribute(`data-${name}`, `${value}`);
  }
}

/** Undefined for keys that don't navigate; null if there is no button in that direction. */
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
    // Cards in the same line may be raised a little. Distance in lines counts more than any
    // distance in columns.
    return lines > start.height / 2 ? lines * 1000 + Math.abs(left - start.left) : Infinity;
  });
  const nearest = Math.min(...distances);
  return nearest === Infinity ? null : buttons[distances.indexOf(nearest)]!;
}

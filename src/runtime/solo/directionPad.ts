import "./directionPad.css";
import { DIRECTIONS, type Direction } from "../grid/directions";
import { buildElement } from "../markup";
import type { Table } from "../table/table";
import { bindHeldKeys, type KeyTable } from "./heldKeys";
import { bindThumbZone, createThumbPad } from "./thumbPads";

export const DIRECTION_KEYS: KeyTable<Direction> = {
  ArrowUp: "up",
  KeyW: "up",
  ArrowRight: "right",
  KeyD: "right",
  ArrowDown: "down",
  KeyS: "down",
  ArrowLeft: "left",
  KeyA: "left",
};

export interface DirectionPadOptions {
  /** Accessible name of the whole pad. */
  label: string;
  nameOf(direction: Direction): string;
  /** Called once per press of a button or key, at the start of a touch. */
  press(direction: Direction): void;
}

export interface DirectionPad {
  element: HTMLElement;
  buttons: Readonly<Record<Direction, HTMLButtonElement>>;
  /** Forgets fingers that are still down, for example when the run pauses. */
  letGo(): void;
}

/**
 * Four arrow buttons for one thumb, which also react to the arrow keys and WASD. They aren't
 * mirrored in right-to-left languages. Call this in `afterLayout` of a `RunModule`:
 *
 *     this.pad = addDirectionPad(this, { label, nameOf, press: (direction) => this.turn(direction) });
 *     this.els.board.append(this.pad.element);
 */
export function addDirectionPad(
  table: Table & { isPlaying(): boolean; pause(): void },
  { label, nameOf, press }: DirectionPadOptions,
): DirectionPad {
  const page = table.root!.ownerDocument;
  const buttons = Object.fromEntries(
    DIRECTIONS.map((direction) => [direction, buttonOf(direction)]),
  ) as Record<Direction, HTMLButtonElement>;
  const zone = buildElement(page, "div", {
    className: "qeb-thumb-zone qeb-direction-pad",
    attrs: { role: "group", "aria-label": label },
    children: Object.values(buttons),
  });
  const fingers = bindThumbZone<Direction>({
    zone,
    controls: DIRECTIONS,
    mode: "lock",
    live: () => table.isPlaying(),
    press: (_source, direction) => press(direction),
    release() {},
  });
  table.unsubscribers.push(fingers.stop);
  bindHeldKeys(table, DIRECTION_KEYS, (_source, direction) => direction && press(direction));

  function buttonOf(direction: Direction): HTMLButtonElement {
    const button = createThumbPad(page, {
      control: direction,
      label: nameOf(direction),
      icon: ARROW,
      shape: "square",
    });
    // Space, Enter or a screen reader. `pointerdown` has already handled fingers.
    button.addEventListener("click", ({ detail }) => {
      if (detail === 0 && table.isPlaying()) press(direction);
    });
    return button;
  }

  const element = buildElement(page, "div", {
    className: "qeb-thumb-pads qeb-viewport-controls qeb-direction-controls",
    attrs: { dir: "ltr" },
    children: [zone],
  });
  return { element, buttons, letGo: fingers.forget };
}

const ARROW =
  '<svg class="qeb-thumb-icon" viewBox="0 0 24 24" aria-hidden="true" focusable="false">' +
  '<path d="M12 20V5m-7 7 7-7 7 7" fill="none" stroke="currentColor" stroke-width="3" ' +
  'stroke-linecap="round" stroke-linejoin="round"/></svg>';

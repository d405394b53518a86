import { AIM_COUNT } from "../../rolling/aim";
import { bearing, fineTurn } from "./aiming";
import { bearingText, type DockParts, dockIcon } from "./dockParts";
import { holdPress } from "./heldPress";
import { clampNumber } from "./units";

/** A wheel beside the table that turns the aim in small steps. */
export interface FineWheel {
  element: HTMLElement;
  /** While it is turning, the table magnifies the contact. */
  isTurning(): boolean;
  show(): void;
  cancel(): void;
}

const PX_PER_STEP = 4;
/** In pixels per millisecond. Between these speeds, the gain grows from 1 to `MAX_GAIN`. */
const SLOW = 0.3;
const FAST = 1.2;
const MAX_GAIN = 6;
const RIDGE_PX = 12;

export const TURNING_KEYS: Readonly<Record<string, number>> = {
  ArrowUp: 1,
  ArrowRight: 1,
  ArrowDown: -1,
  ArrowLeft: -1,
  PageUp: 32,
  PageDown: -32,
};

export function createFineWheel(
  { table, aiming, signal, isOpen, changed }: DockParts,
  aim: (aim: number) => void,
): FineWheel {
  const element = table.el("div", {
    className: "pool-fine",
    attrs: {
      role: "slider",
      tabindex: 0,
      "aria-orientation": "vertical",
      "aria-valuemin": 0,
      "aria-valuemax": 360,
      "aria-label": table.text("ui.touch.fine"),
    },
    children: [dockIcon(table, "lens")],
  });
  let start = 0;
  let steps = 0;
  let last = { y: 0, time: 0, speed: 0 };
  let heldKey: string | null = null;

  const press = holdPress(
    element,
    {
      down({ clientY, timeStamp }) {
        if (!isOpen()) return false;
        start = aiming.strike.aim;
        steps = 0;
        last = { y: clientY, time: timeStamp, speed: 0 };
        return true;
      },
      move({ clientY, timeStamp }) {
        // Something covers the table now, so the player can't see the aim.
        if (!isOpen()) return press.cancel();
        const up = last.y - clientY;
        const passed = timeStamp - last.time;
        const speed = passed < 1 ? 0 : Math.abs(up) / passed;
        const haste = clampNumber((Math.min(speed, last.speed) - SLOW) / (FAST - SLOW), 0, 1);
        steps += (up / PX_PER_STEP) * (1 + (MAX_GAIN - 1) * haste);
        last = { y: clientY, time: timeStamp, speed };
        element.style.setProperty("--pool-fine", `${(-steps * PX_PER_STEP) % RIDGE_PX}px`);
        aim(fineTurn(start, steps));
      },
      up: changed,
      cancel: () => aim(start),
    },
    signal,
  );
  element.addEventListener(
    "keydown",
    (event) => {
      const by = TURNING_KEYS[event.key];
      if (!by || !isOpen()) return;
      event.preventDefault();
      heldKey = event.key;
      aim((aiming.strike.aim + by + AIM_COUNT) % AIM_COUNT);
    },
    { signal },
  );
  const letGo = () => {
    if (heldKey === null) return;
    heldKey = null;
    changed();
  };
  element.addEventListener("keyup", letGo, { signal });
  element.addEventListener("blur", letGo, { signal });

  return {
    element,
    isTurning: () => press.isHeld || heldKey !== null,
    show() {
      const { aim: shown } = aiming.strike;
      element.setAttribute("aria-valuenow", `${Math.round(bearing(shown))}`);
      element.setAttribute("aria-valuetext", bearingText(table, shown));
    },
    cancel: press.cancel,
  };
}

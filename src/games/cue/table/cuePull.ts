import { watchCover } from "@/runtime/table/watchCover";
import { type DockParts, dockButton, percentText } from "./dockParts";
import { holdPress } from "./heldPress";
import { clampNumber } from "./units";

/**
 * A cue beside the table. The player pulls it down and releases it to shoot, or taps it to open the
 * power slider.
 */
export interface CuePull {
  element: HTMLButtonElement;
  cancel(): void;
}

interface Pull {
  x: number;
  y: number;
  /** The drag distance for full power, limited by the room below the finger. */
  span: number;
  /** How far the finger may move sideways before the pull is cancelled. */
  corridor: number;
  power: number;
  isTap: boolean;
}

const SLOP_PX = 10;
const MAX_SPAN_PX = 130;
const BELOW_PX = 13;
/** Pushing the cue back to this distance cancels the pull. */
const CANCEL_PX = 6;
const TICKS = [0.25, 0.5, 0.75, 1];

export function createCuePull(
  { table, signal }: DockParts,
  steps: { draw(share: number): void; fire(power: number): void; tap(): void },
): CuePull {
  const meter = table.el("span", {
    className: "pool-cue-meter",
    text: table.text("ui.tools.power"),
  });
  const element = dockButton(
    table,
    "pool-cue",
    table.text("ui.touch.cueLabel"),
    table.el("i", { className: "pool-cue-scale" }),
    table.el("i", { className: "pool-cue-art" }),
    meter,
  );
  const view = element.ownerDocument.defaultView!;
  let pull: Pull | null = null;
  let endedAsTap = false;
  let drawn = 0;

  function draw(power: number): void {
    const share = power / 100;
    element.style.setProperty("--pool-draw", `${share}`);
    element.toggleAttribute("data-pulling", pull !== null);
    if (pull) {
      const top = element.getBoundingClientRect().top;
      element.style.setProperty("--pool-origin", `${Math.round(pull.y - top)}px`);
      element.style.setProperty("--pool-span", `${Math.round(pull.span)}px`);
    }
    meter.textContent = power > 0 ? percentText(table, share) : table.text("ui.tools.power");
    const tick = TICKS.findLast((each) => drawn < each && share >= each);
    if (tick) table.host?.haptic(tick === 1 ? "medium" : "light");
    drawn = share;
    steps.draw(share);
  }

  function end(): void {
    pull = null;
    draw(0);
  }

  const press = holdPress(
    element,
    {
      down({ clientX, clientY }) {
        endedAsTap = false;
        if (element.disabled) return false;
        const { visualViewport: seen, innerHeight } = view;
        const bottom = seen ? seen.offsetTop + seen.height : innerHeight;
        pull = {
          x: clientX,
          y: clientY,
          span: Math.max(1, Math.min(MAX_SPAN_PX, bottom - clientY - BELOW_PX)),
          corridor: Math.max(32, Math.min(64, element.clientWidth / 2 + 12)),
          power: 0,
          isTap: true,
        };
        draw(0);
        return true;
      },
      move,
      up(event) {
        move(event);
        const held = pull;
        if (!held) return;
        endedAsTap = held.isTap;
        // Must come before `end`, which resets the power: the ball named in the shot depends on it.
        if (held.power > 0 && !element.disabled) steps.fire(held.power);
        end();
      },
      cancel: end,
    },
    signal,
  );

  function move({ clientX, clientY }: PointerEvent): void {
    if (!pull) return;
    const aside = Math.abs(clientX - pull.x);
    const down = clientY - pull.y;
    const isBack = pull.power > 0 && down <= CANCEL_PX;
    if (element.disabled || aside > pull.corridor || down < -SLOP_PX || isBack) {
      end();
      press.cancel();
      return;
    }
    if (Math.hypot(aside, down) > SLOP_PX) pull.isTap = false;
    if (down <= SLOP_PX && pull.power === 0) return;
    const wanted = Math.round(((down - SLOP_PX) * 100) / pull.span);
    const power = clampNumber(wanted, 1, 100);
    if (power === pull.power) return;
    pull.power = power;
    draw(power);
  }

  element.addEventListener(
    "click",
    ({ detail }) => {
      // Keyboard clicks have `detail` 0. The click that follows a pull is ignored.
      if (detail === 0 || endedAsTap) steps.tap();
      endedAsTap = false;
    },
    { signal },
  );
  watchCover(table, () => {
    if (table.overlayOpen()) press.cancel();
  });
  return { element, cancel: press.cancel };
}

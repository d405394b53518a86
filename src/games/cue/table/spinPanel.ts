/*
 * Turns drags and key presses on a picture of the ball into spin. Both ways, and the centre
 * button, end in `choose`, which writes the tip to `aiming` and calls `changed`. `show` then draws
 * from `aiming.strike`, so the picture follows the stored value and not the finger. `before` holds
 * the spin from the start of a press, for when that press is cancelled.
 */
import { setTip } from "./aiming";
import { backButton, type DockParts, dockButton, dockPanel } from "./dockParts";
import { holdPress } from "./heldPress";
import { markTip, tipText, whiteFace } from "./spinButton";

/** A large cue ball on which the player chooses where the tip hits it, by finger or by keyboard. */
export interface SpinPanel {
  element: HTMLElement;
  show(): void;
  /** Cancels a drag, and restores the previous spin. */
  cancel(): void;
}

/** A finger this close to the middle means no spin. */
const CENTRE = 0.1;
/** The ball's radius as a share of the pad's width. */
const REACH = 0.4;
/**
 * The furthest spin in any direction. It belongs together with `REACH` and the 5% per step in
 * `markTip`: 8 × 5% is 40% of the width, so the mark stays under the finger.
 */
const STEPS = 8;

const KEYS: Readonly<Record<string, readonly [follow: number, side: number]>> = {
  ArrowUp: [1, 0],
  ArrowDown: [-1, 0],
  ArrowRight: [0, 1],
  ArrowLeft: [0, -1],
};

export function createSpinPanel({ table, aiming, signal, changed }: DockParts): SpinPanel {
  const face = whiteFace(table);
  face.classList.add("pool-spin-pad");
  face.tabIndex = 0;
  face.setAttribute("role", "group");
  face.setAttribute("aria-label", table.text("ui.touch.spinKeys"));
  face.setAttribute("aria-keyshortcuts", "ArrowUp ArrowDown ArrowLeft ArrowRight Home");
  let before = { follow: 0, side: 0 };
  const press = holdPress(
    face,
    {
      down() {
        const { follow, side } = aiming.strike;
        // Copies the two numbers, so later changes of the strike can't alter what a cancel
        // restores.
        before = { follow, side };
        return true;
      },
      move({ clientX, clientY }) {
        const { left, top, width, height } = face.getBoundingClientRect();
        const x = (clientX - left - width / 2) / (REACH * width);
        const y = (top + height / 2 - clientY) / (REACH * height);
        const far = Math.hypot(x, y);
        // Inside the ball, spin grows with the distance: `x` at 0.5 gives side 4. Outside it, the
        // direction is kept and the length is held at 8: `x` at 2 has a scale of 4, which gives
        // side 8 again.
        const scale = far < CENTRE ? 0 : STEPS / Math.max(1, far);
        choose({ follow: y * scale, side: x * scale });
      },
      up: () => table.host?.haptic("light"),
      cancel: () => choose(before),
    },
    signal,
  );
  face.addEventListener(
    "keydown",
    (event) => {
      const step = KEYS[event.key];
      // Keys are ignored during a press, whose next move or cancel would overwrite them. Other
      // keys, such as Tab, keep their normal effect.
      if (press.isHeld || (!step && event.key !== "Home")) return;
      event.preventDefault();
      const { follow, side } = aiming.strike;
      if (!step) choose({ follow: 0, side: 0 });
      else if (step[0]) choose({ follow: follow + step[0] });
      else choose({ side: side + step[1] });
      // Read from `aiming` after `choose`, so the spoken text matches the stored spin.
      table.speak(tipText(table, aiming.strike));
    },
    { signal },
  );
  const centre = dockButton(table, "qeb-btn--ghost", table.text("ui.touch.spinCentre"));
  centre.append(table.text("ui.touch.spinCentre"));
  centre.addEventListener("click", () => {
    // Must come first: a cancelled press puts back the spin in `before`, which would undo the
    // centring.
    press.cancel();
    choose({ follow: 0, side: 0 });
  });
  const value = table.el("p", { className: "pool-spin-value" });
  const hint = table.el("p", {
    className: "qeb-sheet-copy",
    text: table.text("ui.touch.spinHint"),
  });

  function choose(tip: { follow?: number; side?: number }): void {
    setTip(aiming, tip);
    changed();
  }

  return {
    element: dockPanel(
      table,
      "ui.touch.spinTitle",
      "pool-spin-panel",
      [hint, face, value],
      [centre, backButton(table, "primary")],
    ),
    show() {
      markTip(face, aiming.strike);
      value.textContent = tipText(table, aiming.strike);
    },
    cancel: press.cancel,
  };
}

/*
 * Builds a vertical power slider whose range input holds the current value, from 1 to 100. Keys
 * arrive through the input's own event and drags through `holdPress`; both end in `show`, which
 * updates the text and the level, and in `onInput`. A caller that sets the power uses `show`
 * alone, so nothing is reported back to it.
 */
import { caption, type DockParts, dockIcon, percentText } from "./dockParts";
import { holdPress } from "./heldPress";
import { clampNumber } from "./units";

export interface PowerRail {
  element: HTMLElement;
  power(): number;
  show(power: number): void;
  focus(): void;
}

export function createPowerRail(
  { table, signal, isOpen }: DockParts,
  onInput: (power: number) => void,
): PowerRail {
  const range = table.el("input", {
    className: "pool-strength",
    attrs: {
      type: "range",
      min: 1,
      max: 100,
      dir: "ltr",
      "aria-orientation": "vertical",
      "aria-label": table.text("ui.tools.power"),
    },
  });
  const reading = table.el("output", { className: "pool-reading" });
  const track = table.el("div", {
    className: "pool-track",
    children: [table.el("i", { className: "pool-level" }), range],
  });
  const element = table.el("div", {
    className: "pool-power",
    children: [dockIcon(table, "power"), caption(table, "ui.tools.power"), reading, track],
  });

  function show(power: number): void {
    const text = percentText(table, power / 100);
    range.value = `${power}`;
    range.setAttribute("aria-valuetext", text);
    reading.textContent = text;
    element.style.setProperty("--pool-level", `${power}%`);
  }
  // For drags, which often round to the same percent again. The key listener can't use this,
  // because the input already has its new value by then.
  function choose(power: number): void {
    if (power === Number(range.value)) return;
    show(power);
    onInput(power);
  }

  range.addEventListener(
    "input",
    () => {
      show(Number(range.value));
      onInput(Number(range.value));
    },
    { signal },
  );
  // Browsers differ in how they handle vertical sliders, so dragging is handled here, and only keys
  // by the input element.
  let before = 1;
  holdPress(
    track,
    {
      down() {
        before = Number(range.value);
        return isOpen();
      },
      move({ clientY }) {
        const { top, height } = track.getBoundingClientRect();
        // Counted from the bottom edge: top 100, height 200 and clientY 150 give (300 - 150) /
        // 200, so 75.
        const share = (top + height - clientY) / height;
        choose(clampNumber(Math.round(share * 100), 1, 100));
      },
      up() {},
      // Returns to the power from before the press, and reports it if the drag had changed it.
      cancel: () => choose(before),
    },
    signal,
  );
  return { element, power: () => Number(range.value), show, focus: () => range.focus() };
}

import { setTip } from "./aiming";
import { caption, type DockParts, dockButton, dockPanel } from "./dockParts";
import { type HeldPress, holdPress } from "./heldPress";

/** Where the tip meets the white: a button that shows it, and a large white to choose on. */
export interface SpinChoice {
  button: HTMLButtonElement;
  panel(): HTMLElement;
  show(): void;
  cancel(): void;
}

/** A finger so near to the middle means the middle. */
const CENTRE = 0.1;
/** Of the pad, the white takes so much from its middle to each side. */
const REACH = 0.4;
const STEPS = 8;

const KEYS: Readonly<Record<string, readonly [follow: number, side: number]>> = {
  ArrowUp: [1, 0],
  ArrowDown: [-1, 0],
  ArrowRight: [0, 1],
  ArrowLeft: [0, -1],
};

export function createSpinChoice(parts: DockParts): SpinChoice {
  const { table, aiming, signal, changed } = parts;
  const ball = () =>
    table.el("span", {
      className: "pool-ball-face",
      attrs: { dir: "ltr" },
      children: [table.el("i", { className: "pool-spin-tip" })],
    });
  const button = dockButton(
    table,
    "qeb-btn--ghost pool-spin",
    "",
    ball(),
    caption(table, "ui.touch.spin"),
  );
  let pad: HTMLElement | null = null;
  let value: HTMLElement | null = null;
  let panel: HTMLElement | null = null;
  let held: HeldPress | null = null;

  function choose(tip: { follow?: number; side?: number }): void {
    setTip(aiming, tip);
    changed();
  }

  function createPanel(): HTMLElement {
    const face = ball();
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
          before = { follow, side };
          return true;
        },
        move({ clientX, clientY }) {
          const { left, top, width, height } = face.getBoundingClientRect();
          const x = (clientX - left - width / 2) / (REACH * width);
          const y = (top + height / 2 - clientY) / (REACH * height);
          const far = Math.hypot(x, y);
          const scale = far < CENTRE ? 0 : STEPS / Math.max(1, far);
          choose({ follow: y * scale, side: x * scale });
        },
        up: () => table.host?.haptic("light"),
        cancel: () => choose(before),
      },
      signal,
    );
    held = press;
    face.addEventListener(
      "keydown",
      (event) => {
        const step = KEYS[event.key];
        if (press.isHeld || (!step && event.key !== "Home")) return;
        event.preventDefault();
        const { follow, side } = aiming.strike;
        if (!step) choose({ follow: 0, side: 0 });
        else if (step[0]) choose({ follow: follow + step[0] });
        else choose({ side: side + step[1] });
        table.speak(tipText());
      },
      { signal },
    );
    const centre = dockButton(table, "qeb-btn--ghost", table.text("ui.touch.spinCentre"));
    centre.append(table.text("ui.touch.spinCentre"));
    centre.addEventListener("click", () => {
      press.cancel();
      choose({ follow: 0, side: 0 });
    });
    pad = face;
    value = table.el("p", { className: "pool-spin-value" });
    const hint = table.el("p", {
      className: "qeb-sheet-copy",
      text: table.text("ui.touch.spinHint"),
    });
    const body = [hint, face, value];
    return dockPanel(table, "ui.touch.spinTitle", "pool-spin-panel", body, [centre]);
  }

  function tipText(): string {
    const { follow, side } = aiming.strike;
    const ways = [
      follow > 0 ? "follow" : follow < 0 ? "draw" : "",
      side > 0 ? "right" : side < 0 ? "left" : "",
    ].flatMap((way) => (way ? table.text(`ui.spin.${way}`) : []));
    return table.joined(...ways) || table.text("ui.spin.centre");
  }

  function show(): void {
    const { follow, side } = aiming.strike;
    for (const element of [button, pad]) {
      element?.style.setProperty("--pool-tip-x", `${50 + side * 5}%`);
      element?.style.setProperty("--pool-tip-y", `${50 - follow * 5}%`);
    }
    button.toggleAttribute("data-offset", follow !== 0 || side !== 0);
    const text = tipText();
    button.setAttribute("aria-label", `${table.text("ui.touch.spin")}: ${text}`);
    if (value) value.textContent = text;
  }

  return {
    button,
    panel() {
      panel ??= createPanel();
      show();
      return panel;
    },
    show,
    cancel: () => held?.cancel(),
  };
}

import { buildElement } from "@/runtime/markup";
import { bindHeldKeys } from "@/runtime/solo/heldKeys";
import { createInputSources } from "@/runtime/solo/inputSources";
import {
  bindThumbZone,
  createThumbPad,
  paintPadPresses,
  type ReleaseReason,
} from "@/runtime/solo/thumbPads";
import type { HillTable } from "./hillTable";
import { BOOST_RING, controlIcon, type HillControl } from "./icons";

const KEYS: Readonly<Record<string, HillControl>> = {
  ArrowUp: "throttle",
  KeyW: "throttle",
  ArrowDown: "brake",
  KeyS: "brake",
  ArrowLeft: "back",
  KeyA: "back",
  ArrowRight: "forward",
  KeyD: "forward",
};

/** From left to right in every language, because the course always runs to the right. */
const ZONES = {
  lean: ["back", "forward"],
  drive: ["brake", "throttle"],
} as const satisfies Record<string, readonly HillControl[]>;

export interface HillControls {
  /** Contains all pads. Its data attributes reflect the state of the ride. */
  element: HTMLElement;
  throttle: HTMLElement;
  /** Releases all controls without sending anything. */
  clear(): void;
}

/** Several fingers and keys can hold the same control. */
export function addControls(table: HillTable): HillControls {
  const page = table.doc();
  const held = createInputSources<HillControl>();
  const pads = buildElement(page, "div", {
    className: "hill-pads qeb-thumb-pads qeb-viewport-controls",
    attrs: { dir: "ltr" },
  });
  const hints = buildElement(page, "p", {
    className: "qeb-viewport-keyboard",
    attrs: { dir: table.host!.dir },
    text: table.text("ui.keyboard"),
  });
  const zones = Object.entries(ZONES).map(([name, controls]) => {
    const zone = buildElement(page, "div", {
      className: `qeb-thumb-zone hill-zone hill-zone--${name}`,
      children: [...controls.map(pad), ...controls.map(coach)],
    });
    const binding = bindThumbZone<HillControl>({
      zone,
      controls,
      mode: "slide",
      live: () => table.isPlaying(),
      press: hold,
      release: (source, _control, reason) => release(source, reason),
    });
    table.unsubscribers.push(binding.stop);
    return { zone, binding };
  });
  pads.append(...zones.map(({ zone }) => zone), hints);
  bindHeldKeys(table, KEYS, hold);

  function pad(control: HillControl): HTMLElement {
    const button = createThumbPad(page, {
      control,
      label: table.text(`ui.control.${control}`),
      icon: (control === "throttle" ? BOOST_RING : "") + controlIcon(control),
      shape: control === "brake" ? "square" : "round",
      className: `hill-pad--${control}`,
      key: { throttle: "↑", brake: "↓", back: "←", forward: "→" }[control],
    });
    // Space or Enter on a focused pad toggles it.
    button.addEventListener("click", ({ detail }) => {
      if (detail > 0 || !table.isPlaying()) return;
      const source = `activate:${control}`;
      hold(source, held.of(source) ? null : control);
    });
    return button;
  }

  function coach(control: HillControl): HTMLElement {
    return buildElement(page, "span", {
      className: `hill-coach hill-coach--${control}`,
      attrs: { "aria-hidden": "true" },
      text: table.text(`ui.coach.${control}`),
    });
  }

  function release(source: string, reason: ReleaseReason): void {
    // Don't send anything yet: the zone presses the next pad immediately.
    if (reason === "slide") held.set(source, null);
    else if (reason === "cancel") table.pause();
    else hold(source, null);
  }

  function hold(source: string, control: HillControl | null): void {
    if (!held.set(source, control)) return;
    paint();
    if (!table.isPlaying()) return;
    table.control({
      type: "control",
      throttle: held.has("throttle"),
      brake: held.has("brake"),
      lean: Number(held.has("back")) - Number(held.has("forward")),
    });
  }

  function paint(): void {
    paintPadPresses(pads, (control) => held.has(control as HillControl));
  }

  return {
    element: pads,
    throttle: pads.querySelector<HTMLElement>('[data-control="throttle"]')!,
    clear() {
      held.clear();
      for (const { binding } of zones) binding.forget();
      paint();
    },
  };
}

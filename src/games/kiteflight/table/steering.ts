import { buildElement } from "@/runtime/markup";
import { bindHeldKeys } from "@/runtime/solo/heldKeys";
import { createInputSources } from "@/runtime/solo/inputSources";
import { bindThumbZone, createThumbPad, paintPadPresses } from "@/runtime/solo/thumbPads";
import type { Table } from "@/runtime/table/table";

const KEYS = { ArrowLeft: -1, KeyA: -1, ArrowRight: 1, KeyD: 1 } as const;
const SIDES = ["left", "right"] as const;
/** Drag distance for full steering, in CSS pixels. */
const FULL_DRAG = 64;

export interface Steering {
  element: HTMLElement;
  first: HTMLElement;
  paint(): void;
  /** Releases all inputs without sending a steering command. */
  letGo(): void;
}

/** Opposite inputs cancel each other; otherwise the strongest wins. */
export function steeringOf(values: Iterable<number>): number {
  let [left, right] = [0, 0];
  for (const value of values) {
    left = Math.min(left, value);
    right = Math.max(right, value);
  }
  return left < 0 && right > 0 ? 0 : left + right;
}

/**
 * Steering by two buttons, by keys and by dragging on the sky. Several inputs can be active at
 * once.
 */
export function addSteering(
  table: Table & { isPlaying(): boolean; pause(): void; text(key: string): string },
  steer: (value: number) => void,
): Steering {
  const page = table.root!.ownerDocument;
  const held = createInputSources<number>();
  const hold = (source: string, value: number | null) => {
    if (!held.set(source, value)) return;
    paint();
    if (table.isPlaying()) steer(steeringOf(held.values()));
  };

  const pads = SIDES.map((side) => {
    const value = side === "left" ? -1 : 1;
    const pad = createThumbPad(page, {
      control: side,
      label: table.text(`ui.${side}`),
      icon: ARROW,
      shape: "round",
      className: `kite-pad--${side}`,
      key: side === "left" ? "←" : "→",
    });
    // Space or Enter toggles the button.
    pad.addEventListener("click", ({ detail }) => {
      if (detail > 0 || !table.isPlaying()) return;
      hold(`activate:${side}`, isHeld(side) ? null : value);
    });
    return pad;
  });
  const element = buildElement(page, "div", {
    className: "kite-pads qeb-thumb-pads qeb-viewport-controls",
    attrs: { dir: "ltr" },
  });
  const zones = pads.map((pad, index) => {
    const side = SIDES[index]!;
    const zone = buildElement(page, "div", {
      className: `qeb-thumb-zone kite-zone--${side}`,
      children: [pad],
    });
    const binding = bindThumbZone({
      zone,
      controls: [side],
      mode: "lock",
      live: () => table.isPlaying(),
      press: (source) => hold(source, side === "left" ? -1 : 1),
      release: (source, _control, reason) =>
        reason === "cancel" ? table.pause() : hold(source, null),
    });
    table.unsubscribers.push(binding.stop);
    element.append(zone);
    return binding;
  });
  const keyboard = buildElement(page, "p", {
    className: "qeb-viewport-keyboard",
    text: table.text("ui.keyboard"),
  });
  element.append(keyboard);
  bindHeldKeys<number>(table, KEYS, hold);

  let drag: { id: number; from: number } | null = null;
  const { board } = table.els;
  function follow(event: PointerEvent): void {
    if (event.pointerId !== drag?.id) return;
    const share = (event.clientX - drag.from) / FULL_DRAG;
    hold("drag", Math.min(Math.max(share, -1), 1) || null);
  }
  const pointer = (step: (event: PointerEvent) => void) => (event: Event) =>
    step(event as PointerEvent);
  if (board) {
    const begin = (event: PointerEvent) => {
      const isOnSky = (event.target as Element).tagName === "CANVAS";
      if (!isOnSky || event.button > 0 || drag || !table.isPlaying()) return;
      drag = { id: event.pointerId, from: event.clientX };
      board.setPointerCapture?.(event.pointerId);
    };
    const end = ({ pointerId }: PointerEvent) => {
      if (pointerId !== drag?.id) return;
      drag = null;
      hold("drag", null);
    };
    table.listen(board, "pointerdown", pointer(begin));
    table.listen(board, "pointermove", pointer(follow));
    table.listen(board, "pointerup", pointer(end));
    const lose = ({ pointerId }: PointerEvent) => pointerId === drag?.id && table.pause();
    table.listen(board, "pointercancel", pointer(lose));
    table.listen(board, "lostpointercapture", pointer(lose));
  }

  function isHeld(side: string): boolean {
    for (const value of held.values()) if (side === "left" ? value < 0 : value > 0) return true;
    return false;
  }

  function paint(): void {
    paintPadPresses(pads, isHeld);
    for (const pad of pads) pad.setAttribute("aria-disabled", `${!table.isPlaying()}`);
  }

  return {
    element,
    first: pads[0]!,
    paint,
    letGo() {
      drag = null;
      held.clear();
      for (const zone of zones) zone.forget();
      paint();
    },
  };
}

const ARROW =
  '<svg class="qeb-thumb-icon" viewBox="0 0 24 24" aria-hidden="true" focusable="false">' +
  '<path d="M15 4 7 12l8 8" fill="none" stroke="currentColor" stroke-width="3.2" ' +
  'stroke-linecap="round" stroke-linejoin="round"/></svg>';

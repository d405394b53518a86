import "../table/styles/viewport.css";
import "./thumbPads.css";
import { listenTo } from "@/core/events";
import { appendHtml, buildElement } from "../markup";

/*
 * Pads for both thumbs. `held` is a record from `createInputSources`:
 *
 *     <div class="qeb-thumb-pads qeb-viewport-controls" dir="ltr">
 *       <div class="qeb-thumb-zone">…pads of `createThumbPad`…</div>
 *
 *     const hold = (source, control) => held.set(source, control) && this.sendControls();
 *     bindThumbZone({
 *       zone, controls: ["left", "right"], mode: "slide",
 *       live: () => this.isPlaying(),
 *       press: (source, control) => hold(source, control),
 *       release: (source, _control, reason) => reason === "cancel" ? this.pause() : hold(source, null),
 *     });
 *
 * A touch anywhere in a zone presses its nearest pad. Call `paintPadPresses` after every change.
 */

/** `slide`: the finger moved on to another pad. `cancel`: the browser took over the gesture. */
export type ReleaseReason = "lift" | "slide" | "cancel";

export interface ThumbZoneOptions<Control extends string> {
  zone: HTMLElement;
  controls: readonly Control[];
  /** `slide`: the finger can move on to another pad. `lock`: it stays with the first one. */
  mode: "slide" | "lock";
  /** Return false if the control can't be pressed now. */
  live(control: Control): boolean;
  press(source: string, control: Control, event: PointerEvent): void;
  move?(source: string, control: Control, event: PointerEvent): void;
  release(source: string, control: Control, reason: ReleaseReason): void;
}

export interface ThumbZone {
  /** Forgets all fingers without calling `release`. */
  forget(): void;
  /** Number of fingers that are down. */
  held(): number;
  stop(): void;
}

interface PadCentre<Control> {
  control: Control;
  x: number;
  y: number;
}

export function bindThumbZone<Control extends string>({
  zone,
  controls,
  mode,
  live,
  press,
  move,
  release,
}: ThumbZoneOptions<Control>): ThumbZone {
  const held = new Map<number, Control>();
  let centres: PadCentre<Control>[] = [];
  const sourceOf = ({ pointerId }: PointerEvent) => `pointer:${pointerId}`;

  function controlOf(element: Element | null): Control | null {
    const name = element?.getAttribute("data-control");
    return controls.find((control) => control === name) ?? null;
  }

  function down(event: PointerEvent): void {
    const { button, pointerId, target } = event;
    if (button > 0 || held.has(pointerId)) return;
    event.preventDefault();
    centres = measure();
    const pad = (target as Element).closest("[data-control]");
    const control = (zone.contains(pad) ? controlOf(pad) : null) ?? nearest(centres, event);
    if (control === null || !live(control)) return;
    held.set(pointerId, control);
    try {
      zone.setPointerCapture(pointerId);
    } catch {
      // Without capture, the finger is followed only within the zone.
    }
    press(sourceOf(event), control, event);
  }

  function measure(): PadCentre<Control>[] {
    return [...zone.querySelectorAll("[data-control]")].flatMap((pad) => {
      const control = controlOf(pad);
      const { left, top, width, height } = pad.getBoundingClientRect();
      return control === null ? [] : { control, x: left + width / 2, y: top + height / 2 };
    });
  }

  function follow(event: PointerEvent): void {
    const source = sourceOf(event);
    let control = held.get(event.pointerId);
    if (control === undefined) return;
    const next = mode === "slide" ? nearest(centres, event) : control;
    if (next !== null && next !== control && live(next)) {
      release(source, control, "slide");
      control = next;
      held.set(event.pointerId, control);
      press(source, control, event);
    }
    move?.(source, control, event);
  }

  const end = (reason: ReleaseReason) => (event: PointerEvent) => {
    const control = held.get(event.pointerId);
    // Lifting a finger also fires `lostpointercapture`.
    if (held.delete(event.pointerId)) release(sourceOf(event), control!, reason);
  };

  const steps = {
    pointerdown: down,
    pointermove: follow,
    pointerup: end("lift"),
    pointercancel: end("cancel"),
    lostpointercapture: end("cancel"),
  };
  const stops = Object.entries(steps).map(([name, step]) =>
    listenTo(zone, name, (event) => step(event as PointerEvent)),
  );
  return {
    forget: () => held.clear(),
    held: () => held.size,
    stop() {
      held.clear();
      for (const stop of stops) stop();
    },
  };
}

function nearest<Control>(
  centres: readonly PadCentre<Control>[],
  { clientX, clientY }: PointerEvent,
): Control | null {
  let best: Control | null = null;
  let least = Infinity;
  for (const { control, x, y } of centres) {
    const distance = Math.hypot(clientX - x, clientY - y);
    if (distance >= least) continue;
    best = control;
    least = distance;
  }
  return best;
}

export interface ThumbPadSpec {
  /** Name of the pad's key, shown if there is a mouse. */
  key?: string;
  control: string;
  /** Accessible name. */
  label: string;
  /** SVG markup with the class `qeb-thumb-icon`. */
  icon: string;
  shape: "round" | "square" | "capsule";
  className?: string;
  attrs?: Readonly<Record<string, string>>;
  /** Adds a ring around the pad, which `setPadMeter` fills. */
  meter?: "ring";
}

export const THUMB_RING_MARKUP =
  '<svg class="qeb-thumb-ring" viewBox="0 0 100 100" aria-hidden="true" focusable="false">' +
  '<circle class="qeb-thumb-ring-track" cx="50" cy="50" r="46"/>' +
  '<circle class="qeb-thumb-ring-fill" cx="50" cy="50" r="46" pathLength="100"/></svg>';

export function createThumbPad(
  page: Document,
  { control, label, icon, shape, className, attrs, meter, key }: ThumbPadSpec,
): HTMLButtonElement {
  const pad = buildElement(page, "button", {
    className: ["qeb-thumb-pad", `qeb-thumb-pad--${shape}`, className].filter(Boolean).join(" "),
    attrs: {
      type: "button",
      "data-control": control,
      "aria-label": label,
      "aria-pressed": "false",
      ...(key && { "data-shortcut": key }),
      ...attrs,
    },
  });
  if (meter === "ring") appendHtml(pad, THUMB_RING_MARKUP);
  appendHtml(pad, icon);
  return pad;
}

/**
 * Holds a focused pad while Enter is down; without this, Enter only clicks. Calls `cancel` if the
 * pad loses the focus before the key is released.
 */
export function bindPadEnter(
  pad: HTMLElement,
  live: () => boolean,
  hold: (source: string, isDown: boolean) => void,
  cancel: () => void,
): void {
  let isHeld = false;
  const set = (isDown: boolean) => {
    isHeld = isDown;
    hold(source, isDown);
  };
  const source = `enter:${pad.dataset.control}`;
  pad.addEventListener("keydown", (event) => {
    if (event.key !== "Enter") return;
    event.preventDefault();
    if (!event.repeat && live()) set(true);
  });
  pad.addEventListener("keyup", ({ key }) => key === "Enter" && set(false));
  pad.addEventListener("blur", () => {
    if (isHeld) cancel();
    isHeld = false;
  });
}

/** `fraction` is from 0 to 1. Can be called in every frame. */
export function setPadMeter(
  pad: HTMLElement,
  fraction: number,
  state: "idle" | "ready" | "cooling" = "idle",
): void {
  const share = Number.isFinite(fraction) ? Math.min(Math.max(fraction, 0), 1) : 0;
  const percent = Math.round(100 * share);
  if (pad.dataset.meter !== `${percent}`) {
    pad.dataset.meter = `${percent}`;
    pad.style.setProperty("--qeb-pad-meter", `${percent / 100}`);
    pad.style.setProperty("--qeb-pad-meter-offset", `${100 - percent}`);
  }
  if (pad.dataset.meterState !== state) pad.dataset.meterState = state;
}

/** Shows which pads are held. */
export function paintPadPresses(
  pads: ParentNode | Iterable<Element>,
  isHeld: (control: string) => boolean,
): void {
  const list =
    "querySelectorAll" in pads ? pads.querySelectorAll(".qeb-thumb-pad[data-control]") : pads;
  for (const pad of list) {
    const pressed = `${isHeld(pad.getAttribute("data-control") ?? "")}`;
    if (pad.getAttribute("aria-pressed") !== pressed) pad.setAttribute("aria-pressed", pressed);
  }
}

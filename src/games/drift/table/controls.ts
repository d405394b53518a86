import { buildElement } from "@/runtime/markup";
import { bindHeldKeys } from "@/runtime/solo/heldKeys";
import { createInputSources } from "@/runtime/solo/inputSources";
import {
  bindPadEnter,
  bindThumbZone,
  createThumbPad,
  paintPadPresses,
  type ReleaseReason,
  setPadMeter,
  THUMB_RING_MARKUP,
} from "@/runtime/solo/thumbPads";
import type { Table } from "@/runtime/table/table";
import { DRIFT_READY } from "../car";

const STEERING = { left: -1, right: 1 } as const;
type Side = keyof typeof STEERING;
const KEYS = { ArrowLeft: -1, KeyA: -1, ArrowRight: 1, KeyD: 1 } as const;
/** Fractions of the board's width. The dead zone ignores the tremor of a resting thumb. */
const DRAG = { dead: 0.025, full: 0.18 };
/** Smaller changes aren't visible and aren't sent. */
const MIN_TURN = 0.02;

export interface DriftControls {
  element: HTMLElement;
  pad: HTMLElement;
  paintCharge(charge: number, isCoached: boolean): void;
  /** Disables the pads and stops their highlight during a pause. */
  allow(isLive: boolean): void;
  letGo(): void;
}

export function steeringFromDrag(distance: number, width: number): number {
  const share = width > 0 ? distance / width : 0;
  if (!(Math.abs(share) >= DRAG.dead && Math.abs(share) < Infinity)) return 0;
  const past = (share - Math.sign(share) * DRAG.dead) / DRAG.full;
  return Math.min(Math.max(past, -1), 1);
}

/**
 * Two pads steer; the third drifts, and steers while it is dragged. Drags on the road steer too.
 * All inputs are added up.
 */
export function addControls(
  table: Table & { isPlaying(): boolean; pause(): void; text(key: string): string },
  send: (held: boolean, steering: number) => void,
): DriftControls {
  const page = table.root!.ownerDocument;
  const drifting = createInputSources<true>();
  /** `steering` is for pads and keys, `dragging` for drags. */
  const steering = createInputSources<number>();
  const dragging = createInputSources<number>();
  let sent = { held: false, steering: 0 };

  function update(): void {
    const held = drifting.has(true);
    const sum = [...steering.values(), ...dragging.values()].reduce(
      (total, each) => total + each,
      0,
    );
    const wheel = Math.min(Math.max(sum, -1), 1);
    paint(held);
    const turn = Math.abs(wheel - sent.steering);
    const isSame = held === sent.held && (turn === 0 || (wheel !== 0 && turn < MIN_TURN));
    if (isSame || !table.isPlaying()) return;
    sent = { held, steering: wheel };
    send(held, wheel);
  }
  function drift(source: string, held: boolean): void {
    if (drifting.set(source, held || null)) update();
  }
  function steer(source: string, value: number): void {
    if (steering.set(source, value || null)) update();
  }
  function drag(source: string, value: number): void {
    if (dragging.set(source, value || null)) update();
  }

  const sides = (Object.keys(STEERING) as Side[]).map((side) =>
    createThumbPad(page, {
      control: side,
      label: table.text(`ui.${side}`),
      icon: CHEVRON,
      key: side === "left" ? "←" : "→",
      shape: "round",
      className: `drift-steer--${side}`,
    }),
  );
  const pad = createThumbPad(page, {
    control: "drift",
    label: table.text("ui.hold"),
    icon: `<span class="drift-track">${CHEVRON}${CHEVRON}</span><span class="drift-knob">${THUMB_RING_MARKUP}${CAR}</span>`,
    shape: "capsule",
    className: "drift-pad",
    key: table.text("ui.driftKey"),
  });
  for (const button of [...sides, pad]) {
    const control = button.dataset.control as Side | "drift";
    const hold = (source: string, isDown: boolean) => {
      if (control === "drift") drift(source, isDown);
      else steer(source, isDown ? STEERING[control] : 0);
    };
    bindPadEnter(
      button,
      () => table.isPlaying(),
      hold,
      () => table.pause(),
    );
    // Activation by a screen reader toggles the pad.
    button.addEventListener("click", ({ detail }) => {
      const source = `activate:${control}`;
      const isHeld = drifting.of(source) ?? steering.of(source);
      if (detail === 0 && table.isPlaying()) hold(source, !isHeld);
    });
  }

  const lift = (reason: ReleaseReason, release: () => void) => {
    if (reason === "cancel") table.pause();
    else release();
  };
  const live = () => table.isPlaying();
  const steerZone = buildElement(page, "div", {
    className: "qeb-thumb-zone drift-zone--steer",
    children: sides,
  });
  const driftZone = buildElement(page, "div", {
    className: "qeb-thumb-zone drift-zone--drift",
    children: [pad],
  });
  const drags = new Map<string, number>();
  const widthOf = () => table.els.board?.clientWidth ?? 0;
  const zones = [
    bindThumbZone<Side>({
      zone: steerZone,
      controls: ["left", "right"],
      mode: "slide",
      live,
      press: (source, side) => steer(source, STEERING[side]),
      release: (source, _side, reason) => lift(reason, () => steer(source, 0)),
    }),
    bindThumbZone({
      zone: driftZone,
      controls: ["drift"],
      mode: "lock",
      live,
      press(source, _control, { clientX }) {
        drags.set(source, clientX);
        drift(source, true);
      },
      move(source, _control, { clientX }) {
        drag(source, steeringFromDrag(clientX - drags.get(source)!, widthOf()));
      },
      release: (source, _control, reason) =>
        lift(reason, () => {
          drift(source, false);
          drag(source, 0);
          drags.delete(source);
        }),
    }),
  ];
  for (const zone of zones) table.unsubscribers.push(zone.stop);
  bindHeldKeys<number>(table, KEYS, (source, value) => steer(source, value ?? 0));
  bindHeldKeys<true>(table, { Space: true }, (source, held) => drift(source, held === true));

  let finger: { id: number; from: number } | null = null;
  const { board } = table.els;
  const onPointer = (type: string, step: (event: PointerEvent) => void) => {
    if (board) table.listen(board, type, (event) => step(event as PointerEvent));
  };
  onPointer("pointerdown", ({ target, button, pointerId, clientX }) => {
    const isOnRoad = (target as Element).tagName === "CANVAS";
    if (!isOnRoad || button > 0 || finger || !live()) return;
    finger = { id: pointerId, from: clientX };
    board?.setPointerCapture?.(pointerId);
    drift("road", true);
  });
  onPointer("pointermove", ({ pointerId, clientX }) => {
    if (pointerId !== finger?.id) return;
    drag("road", steeringFromDrag(clientX - finger.from, widthOf()));
  });
  onPointer("pointerup", ({ pointerId }) => {
    if (pointerId !== finger?.id) return;
    finger = null;
    drift("road", false);
    drag("road", 0);
  });
  onPointer("pointercancel", () => finger && table.pause());

  function paint(held: boolean): void {
    paintPadPresses([...sides, pad], (control) => {
      if (control === "drift") return held;
      const way = STEERING[control as Side];
      return [...steering.values()].includes(way);
    });
    const dragged = [...drags.keys()].reduce((sum, id) => sum + (dragging.of(id) ?? 0), 0);
    const knob = `${Math.round(20 * Math.min(Math.max(dragged, -1), 1)) / 20}`;
    if (pad.dataset.drag !== knob) {
      pad.dataset.drag = knob;
      pad.style.setProperty("--drift-drag", knob);
    }
  }

  function coach(isCoached: boolean): void {
    if (pad.dataset.coach !== `${isCoached}`) pad.dataset.coach = `${isCoached}`;
  }

  const element = buildElement(page, "div", {
    className: "drift-controls qeb-thumb-pads qeb-viewport-controls",
    attrs: { dir: "ltr" },
    children: [
      steerZone,
      driftZone,
      buildElement(page, "p", {
        className: "qeb-viewport-keyboard",
        text: table.text("ui.keyboard"),
      }),
    ],
  });
  return {
    element,
    pad,
    paintCharge(charge, isCoached) {
      setPadMeter(pad, charge / DRIFT_READY, charge >= DRIFT_READY ? "ready" : "idle");
      coach(isCoached);
    },
    allow(isLive) {
      for (const button of [...sides, pad]) button.setAttribute("aria-disabled", `${!isLive}`);
      if (!isLive) coach(false);
    },
    letGo() {
      finger = null;
      drags.clear();
      drifting.clear();
      steering.clear();
      dragging.clear();
      sent = { held: false, steering: 0 };
      for (const zone of zones) zone.forget();
      paint(false);
    },
  };
}

const CHEVRON =
  '<svg class="qeb-thumb-icon" viewBox="0 0 24 24" aria-hidden="true" focusable="false">' +
  '<path d="M15 4 7 12l8 8" fill="none" stroke="currentColor" stroke-width="3.2" ' +
  'stroke-linecap="round" stroke-linejoin="round"/></svg>';
const CAR =
  '<svg class="qeb-thumb-icon" viewBox="0 0 48 48" aria-hidden="true" focusable="false">' +
  '<g transform="rotate(24 24 24)" fill="currentColor"><rect x="15" y="6" width="18" height="30" rx="6"/>' +
  '<path d="M16 39q-4 3-3 8M32 39q-4 3-3 8" fill="none" stroke="currentColor" stroke-width="3" stroke-linecap="round"/></g></svg>';

import type { Engine } from "@/runtime/engine/engine";
import { onSceneEnd } from "./sceneEnd";

/** In board units; can be passed to `pointerTravel`. */
export interface TablePoint {
  x: number;
  y: number;
  downX: number;
  downY: number;
  /** Time of the input event, as in `event.timeStamp`. A busy page handles it later. */
  time: number;
}

export interface TableDragHandlers {
  /** Return true to start a drag. `onCanvas` is false in the free space around the board. */
  down(point: TablePoint, onCanvas: boolean): boolean;
  move(point: TablePoint): void;
  up(point: TablePoint): void;
  /** Undo everything since `down`. */
  cancel(): void;
}

interface Held {
  id: number;
  element: Element;
  pointAt(event: PointerEvent): TablePoint;
}

/**
 * A drag that may start and continue anywhere on the table, for aiming and pulling back, which need
 * more room than the board has. Stops when the scene ends.
 *
 *     bindTableDrag(this, {
 *       down: (point, onCanvas) => this.beginPull(point, onCanvas),
 *       move: (point) => this.pull(pointerTravel(this, point)),
 *       up: () => this.flick(),
 *       cancel: () => this.dropPull(),
 *     });
 */
export function bindTableDrag(scene: Engine.Scene, handlers: TableDragHandlers): void {
  const { canvas } = scene.game;
  const container = canvas.parentElement ?? canvas;
  const surface = canvas.closest<HTMLElement>("[data-table-page], .qeb-game") ?? canvas;
  const view = canvas.ownerDocument.defaultView!;
  let held: Held | null = null;

  /**
   * Clears `held` first, because releasing the pointer fires an event that would cancel the drag.
   */
  function release(): boolean {
    const ended = held;
    held = null;
    if (ended?.element.hasPointerCapture(ended.id)) ended.element.releasePointerCapture(ended.id);
    return ended !== null;
  }

  function cancel(): void {
    if (release()) handlers.cancel();
  }

  function down(event: PointerEvent): void {
    const { target, pointerId, isPrimary, button } = event;
    if (held || !isPrimary || button !== 0 || !(target instanceof view.Element)) return;
    const onCanvas = container.contains(target);
    if (!onCanvas && !target.hasAttribute("data-table-space")) return;
    const pointAt = pointsFrom(scene, event);
    if (!handlers.down(pointAt(event), onCanvas)) return;
    held = { id: pointerId, element: target, pointAt };
    target.setPointerCapture(pointerId);
  }

  function move(event: PointerEvent): void {
    if (event.pointerId !== held?.id) return;
    if (event.buttons === 0) cancel();
    else handlers.move(held.pointAt(event));
  }

  function up(event: PointerEvent): void {
    if (event.pointerId !== held?.id) return;
    const point = held.pointAt(event);
    release();
    handlers.up(point);
  }

  const cancelOwn = (event: PointerEvent) => {
    if (event.pointerId === held?.id) cancel();
  };
  const cancelOther = (event: PointerEvent) => {
    if (event.pointerId !== held?.id) cancel();
  };
  const keepPage = (event: TouchEvent) => {
    if (event.target === held?.element && event.cancelable) event.preventDefault();
  };

  const ending = new AbortController();
  const { signal } = ending;
  surface.addEventListener("pointerdown", down, { signal });
  surface.addEventListener("pointermove", move, { signal });
  surface.addEventListener("pointerup", up, { signal });
  surface.addEventListener("pointercancel", cancelOwn, { signal });
  surface.addEventListener("lostpointercapture", cancelOwn, { signal });
  surface.addEventListener("touchstart", keepPage, { signal, passive: false });
  view.addEventListener("pointerdown", cancelOther, { signal, capture: true });
  view.addEventListener("blur", cancel, { signal });
  view.addEventListener("resize", cancel, { signal });
  view.document.addEventListener("visibilitychange", cancel, { signal });
  onSceneEnd(scene, () => ending.abort());
}

/** Converts positions to board units, based on the board's place at the time of the press. */
function pointsFrom(scene: Engine.Scene, press: PointerEvent): (event: PointerEvent) => TablePoint {
  const { left, top } = scene.game.canvas.getBoundingClientRect();
  const { x: scaleX, y: scaleY } = scene.scale.displayScale;
  const place = ({ clientX, clientY }: PointerEvent) => ({
    x: (clientX - left) * scaleX,
    y: (clientY - top) * scaleY,
  });
  const { x: downX, y: downY } = place(press);
  return (event) => ({ ...place(event), downX, downY, time: event.timeStamp });
}

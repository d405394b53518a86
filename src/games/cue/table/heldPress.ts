/**
 * Callbacks for a control that is pressed and dragged. `move` is also called for the first
 * position.
 */
export interface PressSteps {
  /** Returns whether a press may begin now. */
  down(event: PointerEvent): boolean;
  move(event: PointerEvent): void;
  up(event: PointerEvent): void;
  /** The press was interrupted: restore the value from before it. */
  cancel(): void;
}

export interface HeldPress {
  readonly isHeld: boolean;
  cancel(): void;
}

/**
 * Follows one finger from its press on an element until it is lifted, wherever that is. The press
 * is cancelled by a second finger, by leaving the page, or by the browser. Aborting the signal
 * removes the listeners.
 */
export function holdPress(element: HTMLElement, steps: PressSteps, signal: AbortSignal): HeldPress {
  let held: number | null = null;
  const view = element.ownerDocument.defaultView!;

  function release(): boolean {
    const id = held;
    held = null;
    if (id !== null && element.hasPointerCapture(id)) element.releasePointerCapture(id);
    return id !== null;
  }
  function cancel(): void {
    if (release()) steps.cancel();
  }
  const own = (action: (event: PointerEvent) => void) => (event: PointerEvent) => {
    if (event.pointerId === held) action(event);
  };

  element.addEventListener(
    "pointerdown",
    (event) => {
      if (held !== null || !event.isPrimary || event.button !== 0 || !steps.down(event)) return;
      held = event.pointerId;
      element.setPointerCapture(held);
      steps.move(event);
    },
    { signal },
  );
  element.addEventListener("pointermove", own(steps.move), { signal });
  element.addEventListener(
    "pointerup",
    own((event) => {
      release();
      steps.up(event);
    }),
    { signal },
  );
  for (const lost of ["pointercancel", "lostpointercapture"] as const) {
    element.addEventListener(lost, own(cancel), { signal });
  }
  const other = (event: PointerEvent) => {
    if (held !== null && event.pointerId !== held) cancel();
  };
  view.addEventListener("pointerdown", other, { signal, capture: true });
  view.addEventListener("blur", cancel, { signal });
  view.document.addEventListener("visibilitychange", cancel, { signal });
  return {
    get isHeld() {
      return held !== null;
    },
    cancel,
  };
}

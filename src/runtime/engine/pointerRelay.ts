/** Prevents the click that browsers send after a touch. */
export function suppressTouchEnd(element: HTMLElement | null | undefined): void {
  element?.addEventListener(
    "touchend",
    (event) => {
      if (event.cancelable) event.preventDefault();
    },
    { passive: false },
  );
}

/**
 * The engine listens only on its canvas. This forwards mouse releases that happen outside it.
 * Returns a function that stops forwarding.
 */
export function redispatchPointerUp(
  canvas: HTMLCanvasElement | null | undefined,
  isPointerDown: () => boolean,
): () => void {
  const view = canvas?.ownerDocument.defaultView;
  if (!canvas || !view) return () => {};
  const relay = (event: MouseEvent) => {
    if (event.target === canvas || !isPointerDown()) return;
    const { clientX, clientY, screenX, screenY, button, buttons } = event;
    const place = { clientX, clientY, screenX, screenY, button, buttons };
    canvas.dispatchEvent(new MouseEvent("mouseup", { cancelable: true, ...place }));
  };
  const relayMouse = (event: PointerEvent) => {
    if (event.pointerType === "mouse") relay(event);
  };
  view.addEventListener("pointerup", relayMouse, true);
  view.addEventListener("mouseup", relay);
  return () => {
    view.removeEventListener("pointerup", relayMouse, true);
    view.removeEventListener("mouseup", relay);
  };
}

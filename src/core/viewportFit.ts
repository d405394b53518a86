/**
 * Keeps an element within the visible area while the on-screen keyboard is open. Returns a function
 * that stops it.
 */
export function fitToViewport(element: HTMLElement): () => void {
  const viewport = window.visualViewport;
  if (!viewport) return () => {};
  const place = () => {
    element.style.insetBlockStart = `${viewport.offsetTop}px`;
    element.style.height = `${viewport.height}px`;
  };
  place();
  viewport.addEventListener("resize", place);
  viewport.addEventListener("scroll", place);
  return () => {
    viewport.removeEventListener("resize", place);
    viewport.removeEventListener("scroll", place);
    element.style.removeProperty("inset-block-start");
    element.style.removeProperty("height");
  };
}

/** Keeps an element inside what is left of the screen while the on-screen keyboard is up; answers how to stop. */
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

import { prefersReducedMotion } from "@/ui/foundations/motion";

const FADE_MS = 180;

/** The `ref` of a picture that appears as a whole, not line by line as it comes over the network. */
export function showWhole(image: HTMLImageElement | null): void {
  if (!image || image.complete) return;
  image.style.opacity = "0";
  const show = () => {
    image.style.opacity = "";
    // Up to its own opacity: what lies behind a title is faint.
    if (!prefersReducedMotion()) image.animate([{ opacity: 0, offset: 0 }], FADE_MS);
  };
  image.addEventListener("load", show, { once: true });
}

import { prefersReducedMotion } from "@/ui/foundations/motion";

const FADE_MS = 180;

/** A `ref` that fades an image in once it has loaded, instead of showing it line by line. */
export function fadeInWhenLoaded(image: HTMLImageElement | null): void {
  if (!image || image.complete) return;
  image.style.opacity = "0";
  // Not `addEventListener`: refs are attached again whenever a hidden screen reappears, and that would
  // add a handler each time.
  image.onload = () => {
    image.onload = null;
    image.style.opacity = "";
    // No end value, because some images have an opacity of their own.
    if (!prefersReducedMotion()) image.animate([{ opacity: 0, offset: 0 }], FADE_MS);
  };
}

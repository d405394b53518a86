/** Whether the page or the platform asks for stillness. */
export function prefersReducedMotion(): boolean {
  if (typeof document === "undefined") return false;
  if (document.documentElement.dataset.reducedMotion === "true") return true;
  return globalThis.matchMedia?.("(prefers-reduced-motion: reduce)").matches ?? false;
}

/** How the page scrolls to what the player has asked for. */
export function scrollBehavior(): "smooth" | "instant" {
  return prefersReducedMotion() ? "instant" : "smooth";
}

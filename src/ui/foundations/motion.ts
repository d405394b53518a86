import { prefersReducedMotionIn } from "@/core/reducedMotion";

export function prefersReducedMotion(): boolean {
  return prefersReducedMotionIn(globalThis.document);
}

/** Scroll behaviour for scrolling that the player has asked for. */
export function scrollBehavior(): "smooth" | "instant" {
  return prefersReducedMotion() ? "instant" : "smooth";
}

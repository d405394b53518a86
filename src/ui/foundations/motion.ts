import { prefersReducedMotionIn } from "@/core/reducedMotion";

/** Whether the page or the platform asks for stillness. */
export function prefersReducedMotion(): boolean {
  return prefersReducedMotionIn(globalThis.document);
}

/** How the page scrolls to what the player has asked for. */
export function scrollBehavior(): "smooth" | "instant" {
  return prefersReducedMotion() ? "instant" : "smooth";
}

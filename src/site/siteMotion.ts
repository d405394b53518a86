import { type RefObject, useLayoutEffect } from "react";

const SCROLLED_PX = 8;
const REDUCED_MOTION_QUERY = "(prefers-reduced-motion: reduce)";
const REVEAL_SELECTOR = "[data-reveal], [data-reveal-group]";
/** Elements just above the bottom edge don't count as visible yet. */
const IN_VIEW = "0px 0px -6% 0px";

/**
 * Adds scrolling effects to a public page: the header's state, smooth scrolling to sections, and
 * entry animations.
 */
export function useSiteMotion(rootRef: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const root = rootRef.current!;
    const stops = [markScrolled(root)];
    if (!window.matchMedia?.(REDUCED_MOTION_QUERY).matches) stops.push(glide(), reveal(root));
    return () => {
      for (const stop of stops) stop();
    };
  }, [rootRef]);
}

function markScrolled(root: HTMLElement): () => void {
  const mark = () => root.toggleAttribute("data-scrolled", window.scrollY > SCROLLED_PX);
  mark();
  window.addEventListener("scroll", mark, { passive: true });
  return () => window.removeEventListener("scroll", mark);
}

function glide(): () => void {
  const { style } = document.documentElement;
  const before = style.scrollBehavior;
  style.scrollBehavior = "smooth";
  return () => {
    style.scrollBehavior = before;
  };
}

/** Hides only elements below the viewport, because the visitor may already be reading. */
function reveal(root: HTMLElement): () => void {
  if (!("IntersectionObserver" in window)) return () => {};
  const observer = new IntersectionObserver(
    (entries) => {
      for (const { isIntersecting, target } of entries) {
        if (!isIntersecting) continue;
        target.setAttribute("data-revealed", "");
        observer.unobserve(target);
      }
    },
    { rootMargin: IN_VIEW },
  );
  for (const part of root.querySelectorAll(REVEAL_SELECTOR)) {
    if (part.getBoundingClientRect().top < window.innerHeight) {
      part.setAttribute("data-revealed", "");
    } else observer.observe(part);
  }
  root.dataset.motion = "ready";
  return () => {
    observer.disconnect();
    delete root.dataset.motion;
  };
}

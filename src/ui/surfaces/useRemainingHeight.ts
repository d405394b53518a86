/*
 * Keeps an element exactly as tall as the visible space below its top edge. An effect measures
 * once before the first paint and again whenever the window, the visual viewport, the header or
 * the tab bar changes.
 */
import { type RefObject, useLayoutEffect } from "react";

/** Sets an element's height to the space above the keyboard and the tab bar. */
export function useRemainingHeight(ref: RefObject<HTMLElement | null>, active: boolean): void {
  useLayoutEffect(() => {
    const element = ref.current;
    if (!active || !element) return;
    // Only the inline height is remembered, and the cleanup puts it back.
    const earlierHeight = element.style.height;
    const navigation = element.closest(".ds-shell")?.querySelector(".ds-navbar") ?? null;
    const header = document.querySelector(".ds-app-header");

    const measure = () => {
      const bottom = visibleBottom(navigation);
      // While zoomed in, the last height stays.
      if (bottom === null) return;
      const height = bottom - element.getBoundingClientRect().top;
      if (height > 0) element.style.height = `${height}px`;
    };

    // One signal removes all the listeners at once; the observer has to be disconnected
    // separately.
    const listening = new AbortController();
    const { signal } = listening;
    window.addEventListener("resize", measure, { signal });
    window.addEventListener("pageshow", measure, { signal });
    document.addEventListener("visibilitychange", measure, { signal });
    window.visualViewport?.addEventListener("resize", measure, { signal });
    window.visualViewport?.addEventListener("scroll", measure, { signal });
    const sizes = new ResizeObserver(measure);
    if (navigation) sizes.observe(navigation);
    if (header) sizes.observe(header);
    measure();

    return () => {
      listening.abort();
      sizes.disconnect();
      element.style.height = earlierHeight;
    };
  }, [ref, active]);
}

/**
 * The lowest visible line; null while the player has zoomed in, because nothing should move then.
 */
function visibleBottom(navigation: Element | null): number | null {
  const viewport = window.visualViewport;
  if (viewport && viewport.scale !== 1) return null;
  const top = viewport?.offsetTop ?? 0;
  const height = viewport?.height ?? window.innerHeight;
  if (height <= 0) return null;
  const padding = Number.parseFloat(getComputedStyle(document.body).paddingBottom) || 0;
  const bottom = top + height - padding;
  const bar = navigation?.getBoundingClientRect();
  // The bar counts only where it overlaps the visible area. With a height of 800 and a padding of
  // 20, the bottom is 780, and a bar from 720 to 800 moves it to 720. If a keyboard cuts the
  // height to 450, that bar lies below the bottom of 430 and is ignored.
  return bar && bar.top < bottom && bar.bottom > top ? bar.top : bottom;
}

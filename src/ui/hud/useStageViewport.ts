/*
 * Keeps two CSS properties on the nearest `.game-page` equal to the height and offset of the
 * visible screen. It measures once before the first paint, then after each relevant event, and
 * puts the earlier values back on cleanup.
 */
import { type RefObject, useLayoutEffect } from "react";

const HEIGHT = "--game-viewport-height";
const OFFSET = "--game-viewport-offset";

/** Writes the visible height of the screen to the page's style while the stage fills it. */
export function useStageViewport(fit: boolean, stage: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const page = stage.current?.closest<HTMLElement>(".game-page");
    if (!fit) return;
    const toTop = () => window.scrollTo({ top: 0, behavior: "instant" });
    // Without a page around the stage there is nothing to size, so only the scrolling remains.
    if (!page) return toTop();

    const { style } = page;
    // Read before the first `measure`, which would overwrite them.
    const before = [HEIGHT, OFFSET].map((name) => [name, style.getPropertyValue(name)] as const);
    const measure = () => {
      const viewport = visibleViewport();
      // Keeps the last written values during a zoom.
      if (!viewport) return;
      style.setProperty(HEIGHT, `${viewport.height}px`);
      style.setProperty(OFFSET, `${viewport.offset}px`);
    };
    measure();
    // Last, because scrolling forces a layout.
    toTop();
    const stop = onViewportChange(measure);
    return () => {
      stop();
      for (const [name, value] of before) {
        if (value) style.setProperty(name, value);
        else style.removeProperty(name);
      }
    };
  }, [fit, stage]);
}

/** Null while the player has zoomed in, because the stage must not change then. */
function visibleViewport(): { height: number; offset: number } | null {
  const viewport = window.visualViewport;
  const height = viewport?.height ?? window.innerHeight;
  // At a scale of 2, for example, the visible height is about half, and the stage would shrink
  // while the player looks closer.
  if ((viewport && viewport.scale !== 1) || height <= 0) return null;
  return { height, offset: viewport?.offsetTop ?? 0 };
}

function onViewportChange(listener: () => void): () => void {
  // `visualViewport` can be null in older browsers; its entries are then skipped.
  const sources: [EventTarget | null, string][] = [
    [window, "resize"],
    [window, "pageshow"],
    [document, "visibilitychange"],
    [window.visualViewport, "resize"],
    [window.visualViewport, "scroll"],
  ];
  for (const [source, type] of sources) source?.addEventListener(type, listener);
  return () => {
    for (const [source, type] of sources) source?.removeEventListener(type, listener);
  };
}

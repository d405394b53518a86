import { type RefCallback, useCallback, useEffect, useEffectEvent, useRef, useState } from "react";
import { onBecomeVisible } from "@/core/appActivity";

const HALF = 0.5;

/**
 * Calls `onSeen` once per key, when half of the element is visible. If `onSeen` returns false, it
 * is called again when the player returns to the page. Does nothing while the key is null.
 *
 *     const seen = useSeenOnce(offline ? null : `${token} ${id}`, () => sendFrameEvent(id, "exposure"));
 *     return <div ref={seen} />;
 */
export function useSeenOnce(key: string | null, onSeen: () => boolean): RefCallback<Element> {
  const [element, setElement] = useState<Element | null>(null);
  const reported = useRef(new Set<string>());
  const report = useEffectEvent(onSeen);

  useEffect(() => {
    if (!element || key === null || !("IntersectionObserver" in window)) return;
    let visible = false;
    const look = () => {
      if (visible && !reported.current.has(key) && report()) reported.current.add(key);
    };
    const observer = new IntersectionObserver(
      (entries) => {
        visible = (entries.at(-1)?.intersectionRatio ?? 0) >= HALF;
        look();
      },
      { threshold: HALF },
    );
    observer.observe(element);
    const stopListening = onBecomeVisible(look);
    return () => {
      observer.disconnect();
      stopListening();
    };
  }, [element, key]);

  return useCallback((next: Element | null) => setElement(next), []);
}

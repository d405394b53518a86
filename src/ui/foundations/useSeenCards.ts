/*
 * Times how long cards stay visible. The refs register their elements with one shared
 * `IntersectionObserver`, whose callback starts or cancels a timer per card; a timer that runs out
 * reports the key and slot.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { isAppActive } from "@/core/appActivity";

const SEEN_SHARE = 0.5;
const SEEN_MS = 1000;

type Seen = (key: string, slot: number) => void;
type SeenRef = (element: Element | null) => void;

/**
 * Reports each card of which half was visible for a second, every time it happens. Returns a
 * function that gives the `ref` for a card; it is stable per key and slot.
 */
export function useSeenCards(onSeen: Seen): (key: string, slot: number) => SeenRef {
  const report = useEffectEvent(onSeen);
  // Created once per component, so cards and refs outlast renders, while `report` reaches the
  // latest `onSeen`.
  const [watch] = useState(() => createWatch((key, slot) => report(key, slot)));
  useEffect(() => watch.stop, [watch]);
  return watch.refOf;
}

function createWatch(onSeen: Seen) {
  const refs = new Map<string, SeenRef>();
  const cards = new Map<
    Element,
    { key: string; slot: number; timer?: ReturnType<typeof setTimeout> }
  >();
  let observer: IntersectionObserver | null = null;

  function look(entries: readonly IntersectionObserverEntry[]): void {
    for (const { target, intersectionRatio } of entries) {
      const card = cards.get(target);
      if (!card) continue;
      // Each new entry restarts the count, so two visits of 600 ms don't add up to a second.
      clearTimeout(card.timer);
      if (intersectionRatio < SEEN_SHARE) continue;
      card.timer = setTimeout(() => {
        // Checked when the time is up, not when it starts.
        if (isAppActive()) onSeen(card.key, card.slot);
      }, SEEN_MS);
    }
  }

  return {
    refOf(key: string, slot: number): SeenRef {
      // The slot comes first because a number contains no space, so different pairs can't give the
      // same string.
      const place = `${slot} ${key}`;
      const known = refs.get(place);
      // A new function on each render would make React detach and attach the element again, which
      // restarts its timer.
      if (known) return known;
      let shown: Element | null = null;
      const ref: SeenRef = (element) => {
        // Forgets the previous element, both on removal, when `element` is null, and when another
        // one takes its place.
        if (shown) {
          clearTimeout(cards.get(shown)?.timer);
          cards.delete(shown);
          observer?.unobserve(shown);
        }
        shown = element;
        if (!element || typeof IntersectionObserver === "undefined") return;
        observer ??= new IntersectionObserver(look, { threshold: SEEN_SHARE });
        cards.set(element, { key, slot });
        observer.observe(element);
      };
      refs.set(place, ref);
      return ref;
    },
    stop(): void {
      for (const { timer } of cards.values()) clearTimeout(timer);
    },
  };
}

import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { GameCard } from "@/catalog/gameCard";
import { systemClock } from "@/core/clock";
import type { HeroPick, HomePicks } from "./heroPick";

/** After this time, the player may be about to press something. */
const AIM_MS = 700;
/**
 * People need this long to notice a change, so an earlier press was meant for the previous content.
 */
const NOTICE_MS = 400;

/**
 * Keeps the suggestions in place once they can be pressed, even if the server answers later. New
 * suggestions appear when home is opened again, or when `among` changes (other games or another
 * player). `ready` is true once there is something to keep.
 */
export function useSteadyPicks(picks: HomePicks, ready: boolean, among: unknown): HomePicks {
  const [shown, setShown] = useState<HomePicks | null>(null);
  const keep = useEffectEvent(() => setShown(picks));
  // biome-ignore lint/correctness/useExhaustiveDependencies: resets when `among` changes.
  useEffect(() => {
    if (!ready) return;
    const cancel = systemClock.after(AIM_MS, () => keep());
    return () => {
      cancel();
      setShown(null);
    };
  }, [ready, among]);
  return shown ? steadyPicks(shown, picks) : picks;
}

/** Updates each game in place; new games are added at the end. */
export function steadyPicks(shown: HomePicks, next: HomePicks): HomePicks {
  const hero = steadyHero(shown.hero, next);
  const places = new Map(shown.others.map(({ id }, place) => [id, place]));
  const placeOf = ({ id }: GameCard) => places.get(id) ?? places.size;
  const others = next.rail
    .filter(({ id }) => places.has(id) || id !== hero.card?.id)
    .sort((one, other) => placeOf(one) - placeOf(other));
  return { ...next, hero, others };
}

/**
 * While the player is looking, an online match may replace the main suggestion, because others are
 * waiting there. A saved game may replace a recommendation, because the account's saves load after
 * signing in.
 */
function steadyHero(shown: HeroPick, { hero, rail }: HomePicks): HeroPick {
  if (shown.kind === "table" || hero.kind === "table" || shown.kind === "none") return hero;
  if (shown.kind === "game" && hero.kind === "saved") return hero;
  const card = rail.find(({ id }) => id === shown.card.id);
  return card?.available ? { ...shown, card } : hero;
}

/**
 * Returns a function that gives the value that a press was meant for: the one visible when the
 * player decided. `name` identifies the value; null means that nothing can be pressed.
 */
export function useIntendedValue<Value>(value: Value, name: string | null): () => Value {
  const seen = useRef({ value, name, before: value, since: Number.NEGATIVE_INFINITY });
  useEffect(() => {
    const last = seen.current;
    if (last.name === name) last.value = value;
    else {
      const since = last.name === null ? Number.NEGATIVE_INFINITY : performance.now();
      seen.current = { value, name, before: last.value, since };
    }
  }, [value, name]);
  return () => {
    const { value: now, before, since } = seen.current;
    return performance.now() - since < NOTICE_MS ? before : now;
  };
}

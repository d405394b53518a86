import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { GameCard } from "@/catalog/gameCard";
import { systemClock } from "@/core/clock";
import type { HeroPick, HomePicks } from "./heroPick";

/** So long after home has opened somebody may be about to press what they see. */
const AIM_MS = 700;
/** Nobody notices a change sooner: a press before that was meant for what had been there. */
const NOTICE_MS = 400;

/**
 * What home offers stays in its place once it can be pressed, however late the server answers. Newer
 * picks are there when home is opened again, and when `among` changes: other games, or another player.
 * `ready` says that there is something to keep.
 */
export function useSteadyPicks(picks: HomePicks, ready: boolean, among: unknown): HomePicks {
  const [shown, setShown] = useState<HomePicks | null>(null);
  const keep = useEffectEvent(() => setShown(picks));
  // biome-ignore lint/correctness/useExhaustiveDependencies: other games are another choice.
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

/** The newer picks, each game where it is shown; what is new comes last. */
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
 * While somebody looks, an online table takes the stage, since others wait there, and a saved game takes
 * it from a suggestion: an account's saves come some time after its player has signed in.
 */
function steadyHero(shown: HeroPick, { hero, rail }: HomePicks): HeroPick {
  if (shown.kind === "table" || hero.kind === "table" || shown.kind === "none") return hero;
  if (shown.kind === "game" && hero.kind === "saved") return hero;
  const card = rail.find(({ id }) => id === shown.card.id);
  return card?.available ? { ...shown, card } : hero;
}

/**
 * Answers what somebody meant who presses now: what stood there when they made up their mind. `name`
 * tells one thing from another; it is null while nothing can be pressed.
 */
export function useMeant<Value>(value: Value, name: string | null): () => Value {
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

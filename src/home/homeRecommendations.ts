import type { GameCard } from "@/catalog/gameCard";
import {
  type DeviceActivities,
  type PlayedMatches,
  recentGameOrder,
  type SavedSession,
} from "@/progress/deviceActivity";

export interface HomeRecommendations {
  /** All games: recommended ones first, unavailable ones last. */
  rail: readonly GameCard[];
  /** Recently played, latest first. */
  recent: readonly GameCard[];
  recommendation: GameCard | null;
  /** The newest unfinished game on this device. */
  resume: SavedSession | null;
}

/** Number of recommended games; the others follow in the catalog's order. */
export const HOME_RAIL_HEAD = 6;
const RECENT_PICKS = 2;

/** `day` is a day number; the first recommendation for new players changes daily. */
export function homeRecommendations(
  cards: readonly GameCard[],
  matches: PlayedMatches | null,
  activity: DeviceActivities,
  day: number,
): HomeRecommendations {
  const playable = cards.filter(({ available }) => available);
  const byId = new Map(playable.map((card) => [card.id, card]));
  const recent = recentGameOrder(matches, activity).flatMap((id) => byId.get(id) ?? []);
  const featured = rotated(
    playable.filter((card) => card.featured),
    day,
  );
  const others = playable.filter((card) => !card.featured).sort(byPopularity);
  const pool = [...rotated(others, day), ...featured];

  const head = [...new Set([...recent.slice(0, RECENT_PICKS), ...featured.slice(0, 1)])];
  while (head.length < HOME_RAIL_HEAD) {
    const next = nextPick(pool, head, recent);
    if (!next) break;
    head.push(next);
  }

  return {
    rail: [
      ...head,
      ...playable.filter((card) => !head.includes(card)),
      ...cards.filter(({ available }) => !available),
    ],
    recent,
    recommendation: recent[0] ?? featured[0] ?? head[0] ?? null,
    resume: newestResumable(activity, byId),
  };
}

/** Prefers an unplayed game of another category, then any unplayed game, then any game. */
function nextPick(
  pool: readonly GameCard[],
  head: readonly GameCard[],
  recent: readonly GameCard[],
): GameCard | undefined {
  const kinds = new Set(head.flatMap(({ categories }) => categories));
  const left = pool.filter((card) => !head.includes(card));
  const unplayed = left.filter((card) => !recent.includes(card));
  return (
    unplayed.find(({ categories }) => categories.some((kind) => !kinds.has(kind))) ??
    unplayed[0] ??
    left[0]
  );
}

function newestResumable(
  activity: DeviceActivities,
  playable: ReadonlyMap<string, GameCard>,
): SavedSession | null {
  let newest: SavedSession | null = null;
  for (const { resume } of activity.values()) {
    if (!resume || !playable.has(resume.gameId)) continue;
    if (!newest || resume.savedAt > newest.savedAt) newest = resume;
  }
  return newest;
}

function rotated<Item>(items: readonly Item[], day: number): readonly Item[] {
  const start = Math.abs(day) % (items.length || 1);
  return [...items.slice(start), ...items.slice(0, start)];
}

const byPopularity = (a: GameCard, b: GameCard) => rankOf(a) - rankOf(b);
const rankOf = ({ popularity }: GameCard) => popularity ?? Number.MAX_SAFE_INTEGER;

/*
 * Chooses the one main suggestion for the home screen and knows the path it leads to. The
 * recommendations are computed first; the hero is then taken from them or from an active match,
 * and its game is removed from the row. The kind of a HeroPick determines which other fields
 * exist, so callers must check it before reading a session or a turn.
 */
import { type MyMatches, primaryActiveMatch } from "@/account/myMatches";
import { cardRouteOf } from "@/catalog/cardRoutes";
import type { GameCard } from "@/catalog/gameCard";
import { paths } from "@/catalog/paths";
import { modePath } from "@/library/hub/modePath";
import type { DeviceActivities, SavedSession } from "@/progress/deviceActivity";
import { type HomeRecommendations, homeRecommendations } from "./homeRecommendations";

/** The main suggestion on the home screen. */
export type HeroPick =
  /** An unfinished online match. */
  | { kind: "table"; card: GameCard; myTurn: boolean }
  /** An unfinished game on this device. */
  | { kind: "saved"; card: GameCard; session: SavedSession }
  | { kind: "game"; card: GameCard; returning: boolean }
  | { kind: "none"; card: null };

export interface HomePicks extends HomeRecommendations {
  hero: HeroPick;
  /** All games except the suggested one. */
  others: readonly GameCard[];
}

/** Unfinished games come before recommendations. */
export function homePicks(
  cards: readonly GameCard[],
  matches: MyMatches | null,
  activity: DeviceActivities,
  day: number,
): HomePicks {
  const picks = homeRecommendations(cards, matches, activity, day);
  const hero = heroOf(picks, cards, matches);
  // Filtering keeps the order of the rail. A hero without a card has no id to match, so all games
  // remain.
  return { ...picks, hero, others: picks.rail.filter(({ id }) => id !== hero.card?.id) };
}

function heroOf(
  { resume, recommendation, recent }: HomeRecommendations,
  cards: readonly GameCard[],
  matches: MyMatches | null,
): HeroPick {
  // Searches all cards, including unavailable ones, so an online match that has already started
  // can still be continued.
  const cardOf = (gameId?: string) => cards.find(({ id }) => id === gameId);
  const match = primaryActiveMatch(matches);
  const table = cardOf(match?.gameId);
  // A match whose game isn't among the cards is passed over, and the next kind gets its chance.
  if (match && table) return { kind: "table", card: table, myTurn: match.myTurn };
  const saved = cardOf(resume?.gameId);
  if (resume && saved) return { kind: "saved", card: saved, session: resume };
  if (recommendation) {
    return { kind: "game", card: recommendation, returning: recent.length > 0 };
  }
  return { kind: "none", card: null };
}

/** Returns the path that the main button opens. */
export function heroPath(hero: HeroPick): string {
  // A saved game is opened by the session's own mode, whereas a table needs only the id of its
  // game.
  switch (hero.kind) {
    case "table":
      return paths.game.resume(hero.card.id);
    case "saved":
      return modePath(hero.session.gameId, hero.session.mode, hero.session);
    case "game":
      return cardRouteOf(hero.card);
    case "none":
      return paths.games;
  }
}

import { type MyMatches, primaryActiveMatch } from "@/account/myMatches";
import { cardRouteOf } from "@/catalog/cardRoutes";
import type { GameCard } from "@/catalog/gameCard";
import { paths } from "@/catalog/paths";
import { modePath } from "@/library/hub/modePath";
import type { DeviceActivities, SavedSession } from "@/progress/deviceActivity";
import { type HomeRecommendations, homeRecommendations } from "./homeRecommendations";

/** The one thing to do that home opens with. */
export type HeroPick =
  /** An online table that is still open. */
  | { kind: "table"; card: GameCard; myTurn: boolean }
  /** A game on this device that was left before its end. */
  | { kind: "saved"; card: GameCard; session: SavedSession }
  | { kind: "game"; card: GameCard; returning: boolean }
  | { kind: "none"; card: null };

export interface HomePicks extends HomeRecommendations {
  hero: HeroPick;
  /** The games beside it: the one on the stage need not stand there once more. */
  others: readonly GameCard[];
}

/** What waits for the player goes before what they might like. */
export function homePicks(
  cards: readonly GameCard[],
  matches: MyMatches | null,
  activity: DeviceActivities,
  day: number,
): HomePicks {
  const picks = homeRecommendations(cards, matches, activity, day);
  const hero = heroOf(picks, cards, matches);
  return { ...picks, hero, others: picks.rail.filter(({ id }) => id !== hero.card?.id) };
}

function heroOf(
  { resume, recommendation, recent }: HomeRecommendations,
  cards: readonly GameCard[],
  matches: MyMatches | null,
): HeroPick {
  const cardOf = (gameId?: string) => cards.find(({ id }) => id === gameId);
  const match = primaryActiveMatch(matches);
  const table = cardOf(match?.gameId);
  if (match && table) return { kind: "table", card: table, myTurn: match.myTurn };
  const saved = cardOf(resume?.gameId);
  if (resume && saved) return { kind: "saved", card: saved, session: resume };
  if (recommendation) {
    return { kind: "game", card: recommendation, returning: recent.length > 0 };
  }
  return { kind: "none", card: null };
}

/** Where the hero's button leads. */
export function heroPath(hero: HeroPick): string {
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

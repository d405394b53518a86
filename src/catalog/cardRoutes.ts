import type { GameCard } from "./gameCard";
import { paths } from "./paths";

type Card = Pick<GameCard, "id" | "listed" | "online" | "solo" | "bot">;

/** The game's page, or the game itself if it can only be played alone. */
export function cardRouteOf({ id, listed, online, solo }: Card): string {
  const needsNoServer = !listed && !online && solo;
  return needsNoServer ? paths.game.solo(id) : paths.game.hub(id);
}

/**
 * Returns null if the player must choose something first. Games with bots always ask for their
 * level or number.
 */
export function deviceRouteOf({ id, solo, bot }: Pick<Card, "id" | "solo" | "bot">): string | null {
  return solo && !bot ? paths.game.solo(id) : null;
}

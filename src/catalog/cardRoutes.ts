import type { GameCard } from "./gameCard";
import { paths } from "./paths";

type Card = Pick<GameCard, "id" | "listed" | "online" | "solo" | "bot">;

/** Where a game's card leads: to its page, or straight into a game that needs no server. */
export function cardRouteOf({ id, listed, online, solo }: Card): string {
  const needsNoServer = !listed && !online && solo;
  return needsNoServer ? paths.game.solo(id) : paths.game.hub(id);
}

/**
 * The only way to play this game on this device, or null where the player has a choice: every game
 * with bots asks at least for their level or number.
 */
export function deviceRouteOf({ id, solo, bot }: Pick<Card, "id" | "solo" | "bot">): string | null {
  return solo && !bot ? paths.game.solo(id) : null;
}

import { paths } from "./paths";

interface Card {
  id: string;
  /** Absent on a game that the server has not told of. */
  available?: boolean;
  online: boolean;
  solo: boolean;
  bot: boolean;
}

/** Where a game's card leads: to its page, or straight into a game that needs no server. */
export function cardRouteOf({ id, available, online, solo }: Card): string {
  const needsNoServer = available === undefined && !online && solo;
  return needsNoServer ? paths.game.solo(id) : paths.game.hub(id);
}

/**
 * The only way to play this game on this device, or null where the player has a choice: every game
 * with bots asks at least for their level or number.
 */
export function deviceRouteOf({ id, solo, bot }: Card): string | null {
  return solo && !bot ? paths.game.solo(id) : null;
}

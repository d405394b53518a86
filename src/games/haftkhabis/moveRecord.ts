/*
 * Describes the last action as a union told apart by `type`, and recognises such a record in
 * unknown data for a given list of players.
 */
import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import type { PlayerId } from "@/runtime/rules/state";
import { type CardCode, isCardCode } from "../cards/identity";

/** The last action, as public information. */
export type MoveRecord =
  | {
      type: "play";
      player: PlayerId;
      card: CardCode;
      /** The player kept one card without announcing it. */
      missedLastCard: boolean;
      lastCard: boolean;
      /** The player who draws a card for a two. */
      target?: PlayerId;
    }
  | { type: "draw"; player: PlayerId; count: number }
  | { type: "pass"; player: PlayerId }
  | { type: "catch_last_card"; player: PlayerId; target: PlayerId; count: number };

export function isMoveRecord(value: unknown, players: readonly PlayerId[]): value is MoveRecord {
  if (!isRecord(value)) return false;
  const { type, card, count } = value;
  // The cast lets `includes` take an unknown value; anything that isn't in the list, such as
  // undefined, is simply not found.
  const isSeated = (player: unknown) => (players as readonly unknown[]).includes(player);
  if (!isSeated(value.player)) return false;
  // A target is optional here, since only a two names one, while a catch below must name a seated
  // player.
  if (type === "play")
    return isCardCode(card) && (value.target === undefined || isSeated(value.target));
  if (type === "catch_last_card") return isSeated(value.target) && isCount(count);
  return type === "pass" || (type === "draw" && isCount(count));
}

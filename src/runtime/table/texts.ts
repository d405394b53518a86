import { isolateText, listFormat, numberFormat } from "@/core/format";
import { isMissing, missingValue } from "@/core/missingValue";
import type { GameHost, TextOptions } from "../contract";
import type { PlayerId } from "../rules/state";
import type { Winner } from "./outcome";

export function formatNumber(host: GameHost | null): (value: number) => string {
  const { format } = numberFormat(host?.locale === "en" ? "en" : "fa");
  return (value) => (isMissing(value) ? missingValue("a number") : format(value));
}

/** The text of a key that counts something: `n` is the number in the language's digits, `count` picks the plural. */
export function countedText(
  host: GameHost | null,
  key: string,
  count: number,
  options?: TextOptions,
): string {
  return host?.t(key, { ...options, n: formatNumber(host)(count), count }) ?? "";
}

/** The text of a key that names a cell by its `row` and `col`, counted from one. */
export function cellText(
  host: GameHost | null,
  key: string,
  { row, col }: { row: number; col: number },
  options?: TextOptions,
): string {
  const number = formatNumber(host);
  return host?.t(key, { row: number(row + 1), col: number(col + 1), ...options }) ?? "";
}

/** Things read out one after the other. */
export function listText(host: GameHost | null, items: readonly string[]): string {
  return listFormat(host?.locale === "en" ? "en" : "fa", { type: "unit" }).format(items);
}

/** The player's name in the roster, or their number. */
export function playerName(host: GameHost | null, playerId: PlayerId): string {
  if (!host) return "";
  const player = host.match.players.find(({ id }) => id === playerId);
  return player?.name ?? host.t("ui.player", { n: formatNumber(host)(playerId) });
}

/** What a text about that player asks for: see `BaseGameModule.about`. */
export function aboutPlayer(
  host: GameHost | null,
  playerId: PlayerId,
): { name: string; you: boolean } {
  const you = playerId === host?.match.myPlayerId;
  return { name: you ? host!.t("ui.you") : isolateText(playerName(host, playerId)), you };
}

/** The title of the results, as seen by the player of this device. */
export function outcomeHeading(
  host: GameHost | null,
  winner: Winner,
  players: readonly PlayerId[],
): string {
  if (!host) return "";
  const { myPlayerId } = host.match;
  if (winner === "draw") return host.t("ui.draw");
  if (winner === myPlayerId) return host.t("ui.youWin");
  if (myPlayerId !== null && players.includes(myPlayerId)) return host.t("ui.youLose");
  return host.t("ui.winner", aboutPlayer(host, winner));
}

import { MOST_MISSED_TURNS, type PlayerId } from "../rules/state";
import { showFeedback } from "./feedback";
import type { Table } from "./table";
import { aboutPlayer } from "./texts";

/** A warning that is worth more time than the news beside it. */
const WARNING_MS = 6000;

/** A turn that ran out and was played without its player. */
export interface MissedTurn {
  player: PlayerId;
  /** The next one will lose them the game. */
  isLastWarning: boolean;
}

/** Takes the counts that come with a state; answers whose has risen since the one before. */
export function noteMissedTurns(table: Table, counts: Table["missedTurns"]): MissedTurn | null {
  const { missedTurns: before, host } = table;
  if (!counts || !host) return null;
  table.missedTurns = counts;
  const rises = (player: PlayerId) => (counts[player] ?? 0) > (before?.[player] ?? 0);
  // Whoever comes back learns what they have missed; of the others, only what is new.
  const { myPlayerId: me, players } = host.match;
  const isInDanger = me !== null && (counts[me] ?? 0) >= MOST_MISSED_TURNS - 1;
  const others = before && !isInDanger ? players.map(({ id }) => id) : [];
  const player = (me === null ? others : [me, ...others]).find(rises);
  if (player === undefined || counts[player]! >= MOST_MISSED_TURNS) return null;
  return { player, isLastWarning: counts[player] === MOST_MISSED_TURNS - 1 };
}

export function tellMissedTurn(table: Table, { player, isLastWarning }: MissedTurn): void {
  const { host, cfg } = table;
  if (!host) return;
  const text = host.t(isLastWarning ? "ui.lastChance" : "ui.turnPlayed", aboutPlayer(host, player));
  if (isLastWarning) showFeedback(table, "toast", text, "turn", "danger", WARNING_MS);
  else showFeedback(table, "toast", text, "turn", "info", cfg.toastMs);
}

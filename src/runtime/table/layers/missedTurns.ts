import type { FeedbackIcon } from "../../feedbackIcons";
import { MOST_MISSED_TURNS, type PlayerId } from "../../rules/state";
import type { Table } from "../table";

type Counts = NonNullable<Table["missedTurns"]>;

/** A warning that is worth more time than the news beside it. */
const WARNING_MS = 6000;

/**
 * Whose turn ran out and was played without them, as `showFeedback` takes it; null when nobody's
 * did, or when the game has said it in its own words. `before` is null at a table that opens.
 */
export function missedTurnLine(
  table: Table,
  counts: Counts,
  before: Counts | null,
  isTold: boolean,
): [text: string, icon: FeedbackIcon, tone: string, holdMs?: number] | null {
  const { host, cfg } = table;
  const player = whoMissed(table, counts, before);
  if (!host || player === null || counts[player]! >= MOST_MISSED_TURNS) return null;
  const about = table.about(player);
  // No game has anything to say that is as important.
  if (counts[player] === MOST_MISSED_TURNS - 1) {
    return [host.t("ui.lastChance", about), "turn", "danger", WARNING_MS];
  }
  return isTold ? null : [host.t("ui.turnPlayed", about), "turn", "info", cfg.toastMs];
}

function whoMissed({ host }: Table, counts: Counts, before: Counts | null): PlayerId | null {
  if (!host) return null;
  const rises = (player: PlayerId) => (counts[player] ?? 0) > (before?.[player] ?? 0);
  const { myPlayerId: me, players } = host.match;
  // Whoever comes back learns what they have missed; of the others, only what is new.
  if (me !== null && rises(me)) return me;
  const isInDanger = me !== null && (counts[me] ?? 0) >= MOST_MISSED_TURNS - 1;
  if (!before || isInDanger) return null;
  return players.find(({ id }) => rises(id))?.id ?? null;
}

import type { FeedbackIcon } from "../../feedbackIcons";
import { MAX_MISSED_TURNS, type PlayerId } from "../../rules/state";
import type { Table } from "../table";
import { MISSED_TURN_TEXTS } from "./missedTurnTexts";

type Counts = NonNullable<Table["missedTurns"]>;

/** Longer than other notices, because the next missed turn loses the game. */
const WARNING_MS = 6000;

/**
 * The notice about a missed turn, as arguments for `showFeedback`. Null if nobody missed a turn, or
 * if the game has already said so itself. `before` is null when the table opens.
 */
export function missedTurnLine(
  table: Table,
  counts: Counts,
  before: Counts | null,
  hasNotice: boolean,
): [text: string, icon: FeedbackIcon, tone: string, holdMs?: number] | null {
  const { host, cfg } = table;
  const player = whoMissed(table, counts, before);
  if (!host || player === null) return null;
  const staying = host.match.players.filter(({ id }) => (counts[id] ?? 0) < MAX_MISSED_TURNS);
  // The game has ended, and its result gives the reason.
  if (staying.length < 2) return null;
  const about = table.about(player);
  const text = (key: string) => {
    const defaultValue = MISSED_TURN_TEXTS[host.locale][about.you ? `${key}You` : key];
    return host.t(`ui.${key}`, { ...about, defaultValue });
  };
  // More important than any notice of the game, so `hasNotice` doesn't matter.
  if (counts[player] === MAX_MISSED_TURNS - 1) {
    return [text("lastChance"), "turn", "danger", WARNING_MS];
  }
  return hasNotice ? null : [text("turnPlayed"), "turn", "info", cfg.toastMs];
}

function whoMissed({ host }: Table, counts: Counts, before: Counts | null): PlayerId | null {
  if (!host) return null;
  const rises = (player: PlayerId) => (counts[player] ?? 0) > (before?.[player] ?? 0);
  const { myPlayerId: me, players } = host.match;
  // Returning players are told about all turns they have missed; for other players, only new ones
  // count.
  if (me !== null && rises(me)) return me;
  const isInDanger = me !== null && (counts[me] ?? 0) >= MAX_MISSED_TURNS - 1;
  if (!before || isInDanger) return null;
  return players.find(({ id }) => rises(id))?.id ?? null;
}

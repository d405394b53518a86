import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { filledCount, MAX_ROLLS, UPPER_GOAL, upperSubtotal } from "../card";
import { ALL_HELD, type DiceScoreState } from "../state";

export type Table = BaseGameModule<DiceScoreState>;

export const isSolo = ({ host }: Table) => host?.mode === "solo";

export function diceSummary(table: Table, { dice, rolls }: DiceScoreState): string {
  const number = table.fmt();
  const faces = dice.map(number).join(table.text("ui.listSeparator"));
  return table.text("ui.a11y.summary", { dice: faces, rolls: number(rolls) });
}

export function hintFor(table: Table, state: DiceScoreState, keepMask: number): string {
  const key = () => {
    if (table.pending) return "sending";
    if (state.phase === "finished") return "complete";
    if (table.spectating()) return "watching";
    if (!table.isOwnTurn(state)) return "waitOpponent";
    if (state.forcedScore) return "forced";
    if (state.rolls === 0) return "rollFirst";
    if (keepMask === ALL_HELD) return "allHeld";
    return state.rolls === MAX_ROLLS ? "chooseScore" : "holdHint";
  };
  return table.text(`ui.${key()}`);
}

export function progressLine(table: Table, state: DiceScoreState, owner: PlayerId): string {
  const card = state.cards[owner]!;
  const number = table.fmt();
  const [filled, upper] = [filledCount(card), upperSubtotal(card)];
  const progress =
    upper >= UPPER_GOAL
      ? table.text("ui.progressBonus", { filled: number(filled) })
      : table.text("ui.progress", { filled: number(filled), upper: number(upper) });
  const isOwn = isSolo(table) || table.host?.match.myPlayerId != null;
  return isOwn
    ? progress
    : table.text("ui.cardOf", { player: table.isolatedName(owner), progress });
}

/** Announces the last record, without what the player who made it already knows. */
export function scoredLines(table: Table, state: DiceScoreState): string[] {
  const { lastScore } = state;
  if (!lastScore) return [];
  const { player, fiveKindBonus, upperBonus } = lastScore;
  const number = table.fmt();
  const points = (key: string, value: number) => table.text(key, { points: number(value) });
  const isOwn = isSolo(table) || player === table.host?.match.myPlayerId;
  return [
    ...(isOwn ? [] : [scoredText(table, lastScore)]),
    ...(fiveKindBonus > 0 ? [points("ui.fiveBonusLine", fiveKindBonus)] : []),
    ...(upperBonus > 0 ? [points("ui.upperBonusLine", upperBonus)] : []),
  ];
}

export function scoredText(table: Table, score: NonNullable<DiceScoreState["lastScore"]>): string {
  return table.text("ui.scored", {
    player: table.isolatedName(score.player),
    you: table.about(score.player).you,
    points: table.fmt()(score.points),
    category: table.text(`ui.categories.${score.category}`),
  });
}

export function soloEndText(table: Table, { scores, players, soloIsBest }: DiceScoreState): string {
  const points = table.fmt()(scores[players[0]!]!);
  return table.text(soloIsBest ? "ui.solo.doneBest" : "ui.solo.done", { points });
}

export function resultLine(table: Table, state: DiceScoreState): string {
  const { winner, players, scores, endReason } = state;
  if (winner === null) return "";
  const ranked = winner === players[1] ? [...players].reverse() : players;
  const listed = ranked.map((player) => table.fmt()(scores[player]!)).join(" – ");
  const reason = table.text(`ui.reason.${endReason ?? "complete"}`);
  return table.joined(table.text("ui.finalScore", { scores: listed }), reason);
}

/*
 * Turns rounds of the balloon game into localized sentences. Ticks count hundredths of a second,
 * and every time passes through `seconds` before it goes into a text. A full round line is built
 * in layers: the verdict, then the pop time, then one entry per player in the order of
 * `state.players`.
 */
import { numberFormat } from "@/core/format";
import type { PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { BalloonState, RoundRecord } from "../rules";

type BalloonTable = BaseGameModule<BalloonState>;

const HUNDREDTHS = { minimumFractionDigits: 2, maximumFractionDigits: 2 };

export const seconds = ({ host }: BalloonTable, tick: number) =>
  numberFormat(host?.locale ?? "fa", HUNDREDTHS).format(tick / 100);

export const roundText = (table: BalloonTable, round: number) =>
  table.text("ui.round", { n: table.fmt()(round) });

/** The player of this device. Null for spectators and on a shared phone. */
export const ownPlayer = (table: BalloonTable): PlayerId | null =>
  table.spectating() ? null : (table.host?.match.myPlayerId ?? null);

export const shownName = (table: BalloonTable, player: PlayerId) =>
  player === ownPlayer(table) ? table.text("ui.you") : table.nameOf(player);

export function stopText(table: BalloonTable, { stops, burst }: RoundRecord, player: PlayerId) {
  // The comparison below is strict, so a stop on the very tick of the pop is late: with a burst at
  // 450, 449 is safe and 450 is not.
  const stop = stops[player]!;
  return table.text(stop < burst ? "ui.safe" : "ui.tooLate", { n: seconds(table, stop) });
}

export const burstText = (table: BalloonTable, { burst }: RoundRecord) =>
  table.text("ui.burstAt", { n: seconds(table, burst) });

export function verdictText(table: BalloonTable, round: RoundRecord): string {
  const { winner, stops, burst } = round;
  // No winner means two late stops or a tie. With a burst at 480, stops of 500 and 620 give
  // `ui.bothPop`, while two stops at 400 give `ui.tied`.
  if (winner === null) {
    const isLate = Object.values(stops).every((stop) => stop >= burst);
    return table.text(isLate ? "ui.bothPop" : "ui.tied");
  }
  // `ownPlayer` is null for spectators and on a shared phone. The winner can't be null here, so
  // they get the sentence with the name.
  if (winner === ownPlayer(table)) return table.text("ui.wonRound");
  return table.text("ui.tookRound", { name: table.isolatedName(winner) });
}

export const roundLine = (table: BalloonTable, state: BalloonState, round: RoundRecord) =>
  table.joined(verdictText(table, round), stopsLine(table, state, round));

export const stopsLine = (table: BalloonTable, state: BalloonState, round: RoundRecord) =>
  table.joined(
    burstText(table, round),
    ...state.players.map(
      (player) => `${shownName(table, player)}: ${stopText(table, round, player)}`,
    ),
  );

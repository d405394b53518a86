import type { PlayTip, TableOutcome, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { suitName } from "../../cards/cardName";
import { SUIT_SYMBOLS, type Suit, suitOf } from "../../cards/identity";
import type { HokmState } from "../rules";
import { otherTeam, teamOfSeat } from "../tricks";
import { commandMode, type HokmTable, mayPlayCard, ownTeam } from "./view";
import { holdLine, holdsLedSuit, mustFollow, playLine, statusLine } from "./words";

/** Partners have suits of the same colour. */
const SEAT_SUITS: readonly Suit[] = ["S", "H", "C", "D"];

export function present(table: HokmTable): TablePresentation<HokmState> {
  return {
    ...table.presentationBase(),
    seating: "around",
    meanwhile: () =>
      table.isTableClear || table.isRevealing || !table.state ? null : holdLine(table, table.state),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        const team = teamOfSeat(seat);
        const name = table.isolatedName(state.players[team]!);
        const isOurs = team === ownTeam(table, state);
        const label = isOurs ? table.text("ui.teamYou") : table.text("ui.teamOf", { name });
        const isHakem = seat === state.hakemSeat && state.phase !== FINISHED_PHASE;
        return {
          seat,
          playerId,
          team: { id: `team-${team}`, label },
          mark: { kind: "label", text: SUIT_SYMBOLS[SEAT_SUITS[seat]!] },
          ...(isHakem && { role: table.text("ui.hakemBadge") }),
        };
      }),
    activeSeats: (state) => (table.isTableClear ? table.seatsOnTurn(state) : []),
    status(state) {
      const text = state.phase === FINISHED_PHASE ? "" : statusLine(table, state);
      if (!text) return null;
      const mode = commandMode(table, state);
      const isBound = mode === "choose-card" && mustFollow(table, state);
      const acts = mayPlayCard(table, state) || mode === "choose-trump";
      return { text, tone: isBound ? "alert" : acts ? "active" : "idle" };
    },
    lastMove(state) {
      const { trick, lastTrick, lastHand } = state;
      // After the last trick of a hand the next hand is dealt at once, so read `lastHand`.
      const done = trick.plays.length > 0 ? null : (lastTrick ?? lastHand?.finalTrick);
      const last = (done ?? trick).plays.at(-1);
      return last ? playLine(table, state, last, done?.winnerSeat === last.seat) : null;
    },
    guidance: (state) => tipFor(table, state),
    outcome: (state) => outcomeOf(table, state),
  };
}

function tipFor(table: HokmTable, state: HokmState): PlayTip | null {
  const mode = commandMode(table, state);
  if (mode === "choose-trump") return table.playTip("trump");
  if (mode === "confirm") return table.playTip("confirm");
  if (mode !== "choose-card") return null;
  const [lead] = state.trick.plays;
  if (!lead) return table.playTip("lead");
  if (!holdsLedSuit(table, state)) return table.playTip("free");
  return table.playTip("follow", { suit: suitName(table, suitOf(lead.card)) });
}

/** Lists the winner's team first. When an online match ends, `winner` is only one player. */
function outcomeOf(table: HokmTable, state: HokmState): TableOutcome | null {
  const { players, winner, scores, endReason, resignedSeat } = state;
  if (winner === null || winner === "draw") return null;
  const team = teamOfSeat(players.indexOf(winner));
  const playersOf = (side: number) => players.filter((_, seat) => teamOfSeat(seat) === side);
  const number = table.fmt();
  const score = table.text("ui.finalScore", {
    a: number(scores[team]!),
    b: number(scores[otherTeam(team)]!),
  });
  const isOwnTeams = resignedSeat !== null && teamOfSeat(resignedSeat) === ownTeam(table, state);
  const reason = isOwnTeams ? "ui.ownResignation" : `ui.reason.${endReason}`;
  return {
    ranking: [...playersOf(team), ...playersOf(otherTeam(team))],
    draw: false,
    tiers: [2, 2],
    subtitle: table.joined(score, endReason !== "target" && table.text(reason)),
  };
}

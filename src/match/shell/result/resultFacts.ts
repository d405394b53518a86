import type { SeatMetric, TableOutcome } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import { isDrawOutcome, outcomeWinners, placeOf } from "@/runtime/table/outcome";
import type { SeatView } from "../seats/seatView";

export type Verdict =
  | "win"
  | "teamWin"
  | "lose"
  | "teamLose"
  /** Didn't win, in a game with more than two sides. */
  | "place"
  | "draw"
  | "watch";

/** Players who share a place: a team, or one player. */
export interface ResultGroup {
  /** 0-based. */
  place: number;
  members: SeatView[];
}

/** Everything that the result panel shows, before translation. */
export interface ResultFacts {
  verdict: Verdict;
  tone: "win" | "lose" | "draw" | "plain";
  draw: boolean;
  winners: readonly PlayerId[];
  /** 1-based; 0 for spectators. */
  myPlace: number;
  /** The viewer's teammates. */
  partners: SeatView[];
  groups: ResultGroup[];
  /** Two sides face each other. Otherwise the panel shows a ranking. */
  duel: boolean;
}

const TONES: Record<Verdict, ResultFacts["tone"]> = {
  win: "win",
  teamWin: "win",
  draw: "draw",
  watch: "plain",
  lose: "lose",
  teamLose: "lose",
  place: "lose",
};

/** Evaluates an outcome from the viewer's point of view. */
export function resultFacts(
  outcome: TableOutcome,
  seats: readonly SeatView[],
  myPlayerId: PlayerId | null,
): ResultFacts {
  const draw = isDrawOutcome(outcome);
  const winners = outcomeWinners(outcome);
  const groups = groupsOf(outcome, seats);
  const mine = groups.find(({ members }) => members.some(isPlayer(myPlayerId)));
  const partners = mine ? mine.members.filter((seat) => seat.playerId !== myPlayerId) : [];
  const myIndex = myPlayerId === null ? -1 : outcome.ranking.indexOf(myPlayerId);
  const twoSided = groups.length === 2;

  function judge(): Verdict {
    if (draw) return "draw";
    if (myIndex < 0) return "watch";
    const inTeam = partners.length > 0;
    if (winners.includes(myPlayerId!)) return inTeam ? "teamWin" : "win";
    if (!twoSided) return "place";
    return inTeam ? "teamLose" : "lose";
  }

  const verdict = judge();
  const duel = twoSided && (!draw || outcome.ranking.length === 2);
  return {
    verdict,
    tone: TONES[verdict],
    draw,
    winners,
    myPlace: myIndex < 0 ? 0 : placeOf(outcome, myIndex) + 1,
    partners,
    // Players see their own side first.
    groups: duel && mine === groups[1] ? [groups[1]!, groups[0]!] : groups,
    duel,
  };
}

/** The score that all members share, as in a team; null if they differ. */
export function commonMetric(members: readonly SeatView[]): SeatMetric | null {
  const first = members[0]?.metric;
  if (!first) return null;
  const same = members.every(
    ({ metric }) => metric?.value === first.value && metric.label === first.label,
  );
  return same ? first : null;
}

/** Groups neighbours in the ranking that have the same place and the same team. */
function groupsOf(outcome: TableOutcome, seats: readonly SeatView[]): ResultGroup[] {
  const groups: ResultGroup[] = [];
  outcome.ranking.forEach((player, index) => {
    const seat = seats.find(isPlayer(player));
    if (!seat) return;
    const place = isDrawOutcome(outcome) ? 0 : placeOf(outcome, index);
    const last = groups.at(-1);
    const team = seat.team?.id;
    const joins =
      last?.place === place &&
      team !== undefined &&
      last.members.every((member) => member.team?.id === team);
    if (joins) last.members.push(seat);
    else groups.push({ place, members: [seat] });
  });
  return groups;
}

function isPlayer(id: PlayerId | null) {
  return (seat: SeatView) => seat.playerId === id;
}

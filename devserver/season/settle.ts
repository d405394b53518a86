/*
 * Turns the places of a finished match into new skill points, season heights and conduct.
 * `verdictOn` first splits the match into duels, one per opponent that counts for a player, and
 * decides whether the result is accepted; `record` then applies it. Skill goes through `playedOn`
 * and height through `climbOn`, while conduct is updated even when the result isn't accepted.
 * Standings are changed in place, so a match must be settled only once.
 */
import type { RankResult } from "../../src/match/online/receipts/rewardRecords";
import { dayAt, seasonAt } from "./calendar";
import { weightOf } from "./gameWeights";
import { climb, GUIDE } from "./mountain";
import { isSettled, PLACEMENT_MATCHES, type Skill, skillAfter, tierOf } from "./skill";
import { type Climb, climbOf, type GameRecord, gameRecordOf, type Standing } from "./standing";

export interface PlayedMatch {
  gameId: string;
  /** Epoch seconds. The match counts for the season in which it started. */
  startedAt: number;
  endedAt: number;
  seats: readonly PlayedSeat[];
}

export interface PlayedSeat {
  publicId: string;
  standing: Standing;
  /** Starts at 1. A shared first place is a draw. */
  place: number;
  team: number | null;
  /** False for players who made too few moves in a match that somebody quit. */
  tookPart: boolean;
  /** Quit without having taken part, or was removed for missing turns. */
  deserted: boolean;
}

/**
 * A desertion takes four later matches to make up. Below 60 the gate closes, so wins bring no
 * height while losses still count: from 75, one desertion leads to 55.
 */
const CONDUCT = { lost: 20, regained: 5, most: 100, trusted: 60 } as const;

/** Updates the standings of all players and returns each player's changes. */
export function settleMatch(match: PlayedMatch): RankResult[] {
  const skills = match.seats.map(({ standing }) => gameRecordOf(standing, match.gameId).skill);
  // Calculated for all players before any standing changes.
  const verdicts = match.seats.map((seat) => verdictOn(match, seat, skills));
  return match.seats.map((seat, index) => record(match, seat, verdicts[index]!));
}

interface Verdict {
  decision: RankResult["decision"];
  duels: readonly Duel[];
}

interface Duel {
  publicId: string;
  opponent: Skill;
  isSettled: boolean;
  /** 1 for a win, 0.5 for a draw, 0 for a loss. */
  score: number;
}

function verdictOn({ gameId, seats }: PlayedMatch, me: PlayedSeat, skills: Skill[]): Verdict {
  const duels = seats.flatMap((seat, index) => {
    if (seat === me || (me.team !== null && seat.team === me.team)) return [];
    const score = me.place < seat.place ? 1 : me.place === seat.place ? 0.5 : 0;
    // Results against opponents who didn't take part only count if they are losses.
    if (!seat.tookPart && score > 0) return [];
    const { matches } = gameRecordOf(seat.standing, gameId);
    const opponent = skills[index]!;
    return { publicId: seat.publicId, opponent, isSettled: isSettled(opponent, matches), score };
  });
  if (!me.tookPart) return { decision: "insufficient", duels };
  // `walkover` means that no duel is left, for instance when the only opponent was beaten without
  // having taken part.
  return { decision: duels.length > 0 ? "accepted" : "walkover", duels };
}

function record(match: PlayedMatch, me: PlayedSeat, { decision, duels }: Verdict): RankResult {
  const { standing } = me;
  const { gameId, endedAt, startedAt } = match;
  const before = gameRecordOf(standing, gameId);
  const season = seasonAt(startedAt).key;
  const isAccepted = decision === "accepted";
  // Runs before `keepConduct`, so this match is gated by the conduct from before it and a
  // desertion takes effect from the next match.
  const ascent = isAccepted ? climbOn(match, me, before.skill, duels) : null;
  keepConduct(standing, me.deserted);

  const after = isAccepted
    ? playedOn(before, { gameId, season, endedAt, duels, place: me.place })
    : before;
  if (isAccepted) standing.games.set(gameId, after);
  // Rounded before subtracting, so the figures add up: 1000.4 to 1012.6 is reported as 1000, 1013
  // and a delta of 13.
  const [from, to] = [before, after].map(({ skill }) => Math.round(skill.points));
  return {
    delta: to! - from!,
    before: from!,
    total: to!,
    tier: isSettled(after.skill, after.matches) ? tierOf(to!) : null,
    decision,
    matches: after.matches,
    requiredMatches: PLACEMENT_MATCHES,
    ascent,
  };
}

function keepConduct(standing: Standing, deserted: boolean): void {
  const change = deserted ? -CONDUCT.lost : CONDUCT.regained;
  standing.conduct = Math.min(CONDUCT.most, Math.max(0, standing.conduct + change));
}

function playedOn(
  { skill, matches, wins, lastPlayedAt, season }: GameRecord,
  now: { gameId: string; season: string; endedAt: number; duels: readonly Duel[]; place: number },
): GameRecord {
  // A late result of an earlier season doesn't replace the current season's count.
  const isOld = now.season < season.key;
  // Keys compare as text in order of time because months have two digits. The first result of a
  // season starts from 0, so the count becomes 1.
  const played = season.key === now.season ? season.matches : 0;
  return {
    skill: skillAfter(skill, now.duels, weightOf(now.gameId).weight),
    matches: matches + 1,
    wins: wins + (isWin(now) ? 1 : 0),
    lastPlayedAt: Math.max(lastPlayedAt, now.endedAt),
    season: isOld ? season : { key: now.season, matches: played + 1 },
  };
}

/**
 * Sharing first place with everybody is a draw, so somebody must have been beaten too.
 */
const isWin = ({ place, duels }: { place: number; duels: readonly Duel[] }) =>
  place === 1 && duels.some(({ score }) => score === 1);

/**
 * Needs at least one duel, because `mean` of an empty list is NaN; an accepted result guarantees
 * that.
 */
function climbOn(match: PlayedMatch, me: PlayedSeat, skill: Skill, duels: readonly Duel[]) {
  const { standing, place } = me;
  const season = seasonAt(match.startedAt).key;
  const before = climbOf(standing, season);
  const day = dayAt(match.startedAt);
  const breaths = before.breath.day === day ? before.breath.left : new Map<string, number>();
  const breath = breaths.get(match.gameId) ?? 1;
  // Second of four has scores 0, 1 and 1, so `won` is about 0.67 and `lost` 0.33.
  const won = mean(duels.map(({ score }) => score));
  const lostTo = duels.filter(({ score }) => score < 1);

  // The least favourable opponent sets `pair`. A second win of the day in the same game, with
  // breath 0.9 and the other factors at 1, gains 15,000 × 0.9 = 13,500 cm below the first camp.
  const receipt = climb(before, {
    won,
    lost: 1 - won,
    gate: standing.conduct >= CONDUCT.trusted ? 1 : 0,
    factors: {
      strength: twoDigits(mean(duels.map(strengthOf))),
      breath,
      game: weightOf(match.gameId).weight,
      pair: Math.min(...duels.map(({ publicId }) => pairFactor(before, publicId))),
      relief: lostTo.length > 0 ? twoDigits(mean(lostTo.map((duel) => reliefOf(skill, duel)))) : 1,
    },
  });

  const { afterCm, arrowAfterCm, deltaCm } = receipt;
  // `since` breaks ties in the ranking, so a result without movement keeps the earlier time; the
  // first result sets it in any case.
  const hasMoved = deltaCm !== 0 || arrowAfterCm !== before.arrowCm;
  standing.climbs.set(season, {
    altitudeCm: afterCm,
    arrowCm: arrowAfterCm,
    peakCm: Math.max(before.peakCm, afterCm),
    results: before.results + 1,
    wins: before.wins + (isWin({ place, duels }) ? 1 : 0),
    since: hasMoved || before.results === 0 ? match.endedAt : before.since,
    meetings: before.meetings,
    breath: { day, left: breaths },
  });
  // The maps are updated after `climb`, since this match must still be scaled by the breath and
  // meetings from before it. The stored climb holds the same maps and so sees these changes.
  breaths.set(match.gameId, breathAfter(breath, won));
  for (const { publicId } of duels) {
    before.meetings.set(publicId, (before.meetings.get(publicId) ?? 0) + 1);
  }
  return receipt;
}

function breathAfter(breath: number, won: number): number {
  const { floor, winCost } = GUIDE.breath;
  // A win from 1 leaves 0.9, a draw 0.95, and a loss costs nothing; the floor is 0.4.
  return twoDigits(Math.max(floor, breath - won * winCost));
}

function pairFactor({ meetings }: Climb, publicId: string): number {
  const { fullMeetings, factors } = GUIDE.pair;
  // Three matches against the same opponent in a season count in full; the fourth gets 0.6, the
  // fifth 0.3 and later ones 0.1.
  const reduced = (meetings.get(publicId) ?? 0) - fullMeetings;
  return reduced < 0 ? 1 : factors[Math.min(reduced, factors.length - 1)]!;
}

const STRENGTH = { span: 500, least: 0.5, most: 1.5 } as const;

/** Opponents whose skill is still uncertain can't increase a gain. */
function strengthOf({ opponent, isSettled: known }: Duel): number {
  // 1100 points give 1.2 and 1250 or more 1.5, but at most 1 while the skill is unsettled.
  const factor = 1 + (opponent.points - GUIDE.strengthPivot) / STRENGTH.span;
  return Math.min(known ? STRENGTH.most : 1, Math.max(STRENGTH.least, factor));
}

const RELIEF = { from: 100, span: 400, least: 0.5 } as const;

/** Reduces the loss against a much stronger opponent. */
function reliefOf({ points }: Skill, { opponent }: Duel): number {
  // Up to 100 points behind gives 1, 200 gives 0.75, and 300 or more 0.5.
  const ahead = opponent.points - points - RELIEF.from;
  return Math.min(1, Math.max(RELIEF.least, 1 - ahead / RELIEF.span));
}

const mean = (values: readonly number[]) =>
  values.reduce((sum, value) => sum + value, 0) / values.length;

/** Factors are rounded as players see them, so that they can check the result. */
const twoDigits = (value: number) => Math.round(value * 100) / 100;

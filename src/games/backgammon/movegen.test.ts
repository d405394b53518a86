/*
 * Compares the move search with a brute-force one in random positions. Each random table is played
 * out by trying every order of the dice, and `legalPlays` then keeps what the dice rules permit.
 * `positionOf` converts tables to the form that the move search takes, so that end positions can
 * be matched by key. The possible first steps and the best value under a score must agree as well.
 */
import { expect, it } from "vitest";
import { diceToPlay, positionKey, type SeatPosition } from "./board";
import { allowedSeatMoves, bestEndPosition, endPositions } from "./movegen";
import { chance } from "./testPosition";

/**
 * A slow reference implementation that shares no code with `movegen.ts`. Each list holds the point
 * of every checker, both in the mover's numbering.
 */
interface Table {
  mine: number[];
  theirs: number[];
}

const BAR = 25;
const OFF = 0;

/**
 * Starting points from which `die` can be played, each once however many checkers stand there.
 * While a checker is on the bar, no other may move.
 */
function stepsWith({ mine, theirs }: Table, die: number): number[] {
  return [...new Set(mine)].filter((from) => {
    if (from === OFF || (mine.includes(BAR) && from !== BAR)) return false;
    if (from > die) return theirs.filter((point) => point === from - die).length < 2;
    // A die higher than needed bears off only from the rearmost point: with checkers on 4 and 2, a
    // 6 takes off the one on 4, not the one on 2.
    const isLast = mine.every((point) => point <= from);
    return mine.every((point) => point <= 6) && (from === die || isLast);
  });
}

function afterStep({ mine, theirs }: Table, from: number, die: number): Table {
  // Overshooting ends at 0 too: from 3 with a 5 gives 0, not -2, so `positionOf` counts the
  // checker as off.
  const to = Math.max(OFF, from - die);
  const rest = [...mine];
  rest[rest.indexOf(from)] = to;
  // A hit checker starts again at 0, which is the opponent's bar in this numbering.
  return { mine: rest, theirs: theirs.map((point) => (to !== OFF && point === to ? 0 : point)) };
}

interface ForcedPlay {
  /** Point and die of the first step; null when nothing can be played. */
  first: string | null;
  length: number;
  end: Table;
}

/** Tries every order of the dice with every checker. */
function playsByForce(table: Table, dice: readonly number[]): ForcedPlay[] {
  const plays = [...new Set(dice)].flatMap((die) => {
    // Removes one copy of the die, so a double still leaves three to play.
    const left = dice.toSpliced(dice.indexOf(die), 1);
    return stepsWith(table, die).flatMap((from) =>
      playsByForce(afterStep(table, from, die), left).map(({ length, end }) => ({
        first: `${from}:${die}`,
        length: length + 1,
        end,
      })),
    );
  });
  // A dead end counts as a play of length 0, which lets the callers above add their own step to
  // it.
  return plays.length > 0 ? plays : [{ first: null, length: 0, end: table }];
}

function legalPlays(table: Table, dice: readonly number[]): ForcedPlay[] {
  const plays = playsByForce(table, dice);
  const most = plays.reduce((high, { length }) => Math.max(high, length), 0);
  const longest = plays.filter(({ length }) => length === most && most > 0);
  const highest = longest.filter(({ first }) => first!.endsWith(`:${Math.max(...dice)}`));
  // If a 5 or a 2 can be played but not both, only plays with the 5 remain. If only the 2 fits,
  // `highest` is empty and `longest` applies.
  return most === 1 && highest.length > 0 ? highest : longest;
}

function positionOf({ mine, theirs }: Table): SeatPosition {
  const countOf = (points: readonly number[]) =>
    Array.from({ length: 26 }, (_, point) =>
      point === OFF || point === BAR ? 0 : points.filter((at) => at === point).length,
    );
  const at = (points: readonly number[], point: number) =>
    points.filter((standing) => standing === point).length;
  // The opponent moves upwards in this numbering, so 0 and 25 swap their meaning for `theirs`.
  return {
    own: countOf(mine),
    opp: countOf(theirs),
    bar: at(mine, BAR),
    off: at(mine, OFF),
    oppBar: at(theirs, OFF),
    oppOff: at(theirs, BAR),
  };
}

it("finds the same plays as brute force in a thousand positions", () => {
  const random = chance();
  const seen = { none: 0, higherOnly: 0, lastOff: 0 };
  for (let count = 0; count < 1000; count++) {
    // Few distinct points, so that blocked and nearly finished positions are frequent.
    const reach = random.oneOf([3, 6, 12, 24]);
    const isBarred = random.below(4) === 0;
    const spots = random.dice(random.intBetween(1, 5), reach);
    const left = random.oneOf([1, 2, 8, 15]);
    const mine = Array.from({ length: 15 }, (_, n) => (n < left ? random.oneOf(spots) : OFF));
    if (isBarred) mine[0] = BAR;
    // With a checker on the bar, blocks go to 19 to 24, where it has to enter. Points that the
    // mover holds are dropped, since both sides can't share one.
    const blocks = random
      .dice(random.intBetween(1, 12), isBarred ? 6 : 24)
      .map((at) => (isBarred ? BAR - at : at))
      .filter((at) => !mine.includes(at));
    const theirs = Array.from({ length: 15 }, () => random.oneOf([BAR, ...blocks, ...blocks]));
    const table = { mine, theirs };
    const dice = diceToPlay([random.rollDie(), random.rollDie()]);

    const plays = legalPlays(table, dice);
    const position = positionOf(table);
    const ends = endPositions(position, dice);
    // Different plays may end in the same position, which `endPositions` lists once.
    const expected = new Set(plays.map(({ end }) => positionKey(positionOf(end))));
    const label = JSON.stringify({ mine, theirs, dice });
    expect(ends.map(({ pos }) => positionKey(pos)).sort(), label).toEqual([...expected].sort());
    const first = allowedSeatMoves(position, dice).map(({ from, die }) => `${from}:${die}`);
    expect(first.sort(), label).toEqual([...new Set(plays.map((play) => play.first))].sort());

    // An arbitrary score that differs between positions.
    const measure = (end: SeatPosition) =>
      end.own.reduce((sum, own, point) => sum + own * ((point * 7919) % 101), 13 * end.oppBar);
    const best = bestEndPosition(position, dice, measure);
    expect(best?.value ?? null, label).toBe(
      ends.length === 0 ? null : Math.max(...ends.map(({ pos }) => measure(pos))),
    );

    if (plays.length === 0) seen.none += 1;
    // Legal plays all have the same length, so the first shows whether just one of two different
    // dice was usable.
    if (plays[0]?.length === 1 && dice.length === 2) seen.higherOnly += 1;
    if (plays.some(({ end }) => end.mine.every((point) => point === OFF))) seen.lastOff += 1;
  }
  // Makes sure that the random positions covered the rare rules.
  for (const [rule, times] of Object.entries(seen)) expect(times, rule).toBeGreaterThan(15);
});

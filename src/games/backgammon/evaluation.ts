import { BAR_POINT, HOME, POINTS, pipCount, rearmost, type SeatPosition } from "./board";

const OFF_WORTH = 20;
const PIP_WORTH = { race: 0.5, contact: 0.25 };
const BAR_WORTH = { theirs: 12, own: 4 };
/** Penalty for a lone checker: `base` always, `perPip` for each pip lost if it is hit. */
const BLOT = { base: 2, perPip: 0.5 };
/** Bonus for a row of at least `from` made points, which blocks opposing checkers. */
const PRIME = { from: 3, perPoint: 5 };

/**
 * Value of a point held by two or more own checkers: in the home board, in the outer board, on the
 * opponent's side, and highest in the opponent's home board.
 */
const MADE_POINT = Array.from({ length: POINTS + 1 }, (_, point) => {
  if (point <= HOME) return 6;
  if (point <= 12) return 3;
  return point <= 18 ? 1.5 : 8;
});

/** Higher is better for the seat. `blotCare` scales the penalty for checkers that may be hit. */
export function positionValue(position: SeatPosition, blotCare = 1): number {
  const { own, bar, oppBar, off, oppOff } = position;
  const lead = oppPipCount(position) - pipCount(position);
  const race = OFF_WORTH * (off - oppOff);
  if (!inContact(position)) return race + PIP_WORTH.race * lead;

  let value = race + PIP_WORTH.contact * lead + BAR_WORTH.theirs * oppBar - BAR_WORTH.own * bar;
  let run = 0;
  let longest = 0;
  for (let point = 1; point <= POINTS; point++) {
    const count = own[point]!;
    if (count >= 2) value += MADE_POINT[point]!;
    run = count >= 2 && point <= 12 ? run + 1 : 0;
    if (run > longest) longest = run;
    if (count === 1) {
      const loss = (BAR_POINT - point) * BLOT.perPip;
      value -= BLOT.base + blotCare * hitChance(position, point) * loss;
    }
  }
  if (longest >= PRIME.from) value += PRIME.perPoint * (longest - PRIME.from + 1);
  return value;
}

/** False once the two sides have passed each other, so that no checker can be hit any more. */
export function inContact(position: SeatPosition): boolean {
  const { opp, oppBar } = position;
  let theirs = oppBar > 0 ? 0 : 1;
  while (theirs > 0 && theirs < BAR_POINT && opp[theirs] === 0) theirs++;
  return theirs < rearmost(position);
}

const HIT = { direct: 11 / 36, indirect: 2 / 36, reach: 12 };

/** Rough probability that a lone checker on `point` is hit by the next roll. */
function hitChance({ opp, oppBar }: SeatPosition, point: number): number {
  let chance = 0;
  for (let distance = 1; distance <= HIT.reach && distance <= point; distance++) {
    const from = point - distance;
    if (from === 0 ? oppBar > 0 : opp[from]! > 0) {
      chance += distance <= 6 ? HIT.direct : HIT.indirect;
    }
  }
  return Math.min(1, chance);
}

export function oppPipCount({ opp, oppBar }: SeatPosition): number {
  let pips = BAR_POINT * oppBar;
  for (let point = 1; point <= POINTS; point++) pips += (BAR_POINT - point) * opp[point]!;
  return pips;
}

/** The same board in the other seat's numbering. */
export function flipPosition(position: SeatPosition): SeatPosition {
  const { own, opp, bar, oppBar, off, oppOff } = position;
  return {
    own: opp.slice().reverse(),
    opp: own.slice().reverse(),
    bar: oppBar,
    oppBar: bar,
    off: oppOff,
    oppOff: off,
  };
}

/** Estimated probability that the seat wins when it rolls next. */
export function winChance(position: SeatPosition): number {
  const [own, theirs] = [pipCount(position), oppPipCount(position)];
  if (!inContact(position)) {
    return logistic((1.438 * (theirs - own) + 3.498) / Math.sqrt(own + theirs));
  }
  const edge = positionValue(position) - positionValue(flipPosition(position));
  return logistic(0.123 + 0.686 * Math.asinh(edge / 20));
}

const logistic = (x: number) => 1 / (1 + Math.exp(-x));

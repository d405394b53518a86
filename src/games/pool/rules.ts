/*
 * Turns pool moves into new game states. A move is checked against the current state and applied
 * to a clone, and the counters and `targets` are brought up to date last. A strike is simulated
 * first, then judged; the verdict decides whether the balls are racked again, the game ends, the
 * turn passes or the shooter goes on. A rack starts in the place phase and goes through the break
 * to play, while a ball in hand leads back to placing. Applying a move and the numbered list of
 * legal actions share the same checks for strikes and called pockets.
 */
import { type Check, oneOf } from "@/core/checks";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { ActionDomain } from "@/runtime/rules/legalActions";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { type GameMove, type GameState, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import { type PlaceMove, placementGrid } from "../cue/placement";
import { decodeStrike, encodeStrike, isStrike, strikeCount } from "../cue/strike";
import type { BallPosition } from "../cue/tablePhysics";
import { isqrt } from "../rolling/bodies";
import { EIGHT, type Group, isOnEight, judgePoolShot } from "./judgement";
import { arePlayers, FOOT_SPOT, rackedBalls, shuffledRack } from "./opening";
import { headStringY, poolPlacementLegal, poolTable } from "./poolTable";
import { isPocket, readPoolState } from "./savedState";
import { simulatePool } from "./shots";
import { MAX_DRY, type PoolShot, type PoolState, type ShotMove, targetsOf } from "./state";

const kit = createRulesKit<PoolState>("pool");

const rules: GameRules<PoolState> = {
  gameId: kit.gameId,
  version: 2,

  initialState(players, _options, random) {
    if (!arePlayers(players)) throw new RangeError("Pool requires two different players");
    const breaker = random.startingPlayer(players);
    const opened = { ...kit.newState(players, breaker, "place"), lastShot: null };
    const openingSeat = players.indexOf(breaker) as 0 | 1;
    // The shuffled order is the game's only random rack. Later racks reuse `state.order`, so
    // applying a move needs no random source.
    return rack({ ...opened, openingSeat }, shuffledRack(random), breaker);
  },

  // Validation reads the move exactly as `applyPoolMove` does and drops the result; an illegal
  // move shows itself by the exception.
  validateMove: (state, player, move) => void readMove(state, player, move),

  applyMove: applyPoolMove,

  checkResult: kit.standardResult,
  legalActions,
  currentActors: kit.actorFromTurn,
  readState: readPoolState,

  // A new rack restarts the clock when the cue ball is to be placed, but not again for the break
  // itself. Later, only a shot restarts it: one played at `moveSeq` 7 stores `seq` 8, which
  // matches the new count. Placing a ball in hand then raises the count to 9, so it no longer
  // matches.
  restartsTurnClock: (_previous, { lastShot, moveSeq, phase, breaking }) =>
    breaking ? phase === "place" : phase === "play" && lastShot?.seq === moveSeq,
};

export default rules;

/** Contains no random events, so that bots can look ahead. */
export function applyPoolMove(before: PoolState, player: PlayerId, move: GameMove): PoolState {
  const read = readMove(before, player, move);
  const state = cloneState(before);
  let after: PoolState;
  if (read === null) after = kit.finishByResign(state, player);
  else if (read.type === "place") after = placeWhite(state, read);
  else after = playShot(state, player, read);
  // A turn that stays with the same player counts as a further action, any other change as a move.
  // A rerack can also leave the turn where it was.
  const counted = after.turn === before.turn ? kit.bumpAction(after) : kit.bumpMove(after);
  // Comes last because the targets depend on the final turn, groups and balls. `readPoolState`
  // rejects a save in which they differ from this result.
  return { ...counted, targets: targetsOf(counted) };
}

/** Racks the balls, and resets everything that belongs to a rack. */
function rack(
  state: Pick<PoolState, "openingSeat" | "lastShot"> & GameState,
  order: number[],
  breaker: PlayerId,
): PoolState {
  const { players } = state;
  // The spread carries `openingSeat` and `lastShot` over, so the shot that led to a rerack stays
  // visible. The empty `targets` must equal what `targetsOf` gives during a break, since the
  // opening state doesn't pass through `applyPoolMove`.
  return {
    ...state,
    turn: breaker,
    phase: "place",
    breaker,
    order,
    balls: rackedBalls(order),
    groups: Object.fromEntries(players.map((player) => [player, 0])),
    breaking: true,
    hand: "head",
    dry: 0,
    endReason: null,
    targets: [],
  };
}

/**
 * The exact number of keys in each kind of move, `type` included. Together with the tests for
 * named fields, this keeps extra fields out.
 */
const FIELDS: Readonly<Record<string, number>> = { place: 3, shot: 6, [RESIGN_INTENT]: 1 };

/** Returns null for a resignation. Throws if the move is illegal. */
function readMove(state: PoolState, player: PlayerId, move: GameMove): PlaceMove | ShotMove | null {
  const type = kit.guardApplyOnTurn(state, player, move);
  // `Object.hasOwn` keeps inherited names such as "toString" from passing as kinds of moves.
  const isKnown = type !== null && Object.hasOwn(FIELDS, type);
  if (!isKnown || Object.keys(move).length !== FIELDS[type]) kit.illegal("bad_intent");
  if (type === RESIGN_INTENT) return null;
  const { phase, balls, hand, targets } = state;
  if (type === "place") {
    const { x, y } = move as PlaceMove;
    if (!("x" in move && "y" in move)) kit.illegal("bad_intent");
    const isFree = phase === "place" && poolPlacementLegal(balls, hand === "head", x, y);
    return isFree ? { type, x, y } : kit.illegal("bad_placement");
  }
  const isShot = ["aim", "power", "follow", "side", "pocket"].every((field) => field in move);
  if (!isShot) return kit.illegal("bad_intent");
  if (phase === "place" || !isStrike(move)) return kit.illegal("bad_strike");
  const { aim, power, follow, side, pocket } = move;
  // The phase counts as well as the targets, so a break is accepted only with a null pocket.
  const isCall = callOf(phase === "play" && isOnEight(targets));
  return isCall(pocket)
    ? { type: "shot", aim, power, follow, side, pocket }
    : kit.illegal("bad_call");
}

/** A pocket must be called for the eight, and only for it. */
const callOf = (isNamed: boolean): Check<number | null> => (isNamed ? isPocket : oneOf(null));

function placeWhite(state: PoolState, { x, y }: PlaceMove): PoolState {
  // The old cue ball is removed first, because a fresh rack already contains one. `hand` stays set
  // until the shot is played.
  const balls: BallPosition[] = [[0, x, y], ...state.balls.filter(([id]) => id !== 0)];
  return { ...state, balls, phase: state.breaking ? "break" : "play" };
}

function playShot(state: PoolState, player: PlayerId, shot: ShotMove): PoolState {
  const { balls, breaking, breaker, groups, dry, moveSeq, order } = state;
  const rival = kit.opponentOf(state, player);
  const { balls: left, ...result } = simulatePool(balls, shot);
  const judged = judgePoolShot(balls, result, breaking, groups[player]!, shot.pocket);
  // A fallen cue ball alone doesn't make a visit productive.
  const isDry = !result.pots.some(([id]) => id !== 0);
  const passes = judged.next === "pass" || judged.next === "ball_in_hand";
  // With `dry` at 19, another dry visit that ends the turn makes 20 and replaces the verdict by a
  // rerack, even if it was a foul. The stored count therefore stays below `MAX_DRY`.
  const isStale = isDry && passes && dry + 1 >= MAX_DRY;
  const { next, reason, assigned } = isStale
    ? ({ next: "rerack", reason: "stalemate", assigned: null } as const)
    : judged;
  const { first, rails, pots, ticks, paths, contacts } = result;
  const { pocket } = shot;
  const record = { first, rails, pots, ticks, paths, contacts, pocket, next, reason, assigned };
  const lastShot: PoolShot = { shooter: player, seq: moveSeq + 1, ...record };
  if (next === "rerack") {
    // After a stalemate the same player breaks again; after any other rerack the break goes to the
    // opponent of the last breaker.
    return rack({ ...state, lastShot }, order, reason === "stalemate" ? breaker : rivalOf(breaker));
  }

  // When play goes on after a break that potted the eight, the eight must return, since a running
  // game without it can't be loaded.
  const hasFallen = breaking && pots.some(([id]) => id === EIGHT);
  // The opponent gets the other group: 3 - 1 = 2 and 3 - 2 = 1. A potted ball clears `dry`, a dry
  // visit adds one only if the turn passes. `targets` is still the old list here and is replaced
  // by `applyPoolMove`.
  const after: PoolState = {
    ...state,
    lastShot,
    balls: hasFallen ? respotEight(left) : left,
    groups: assigned ? { [player]: assigned, [rival]: (3 - assigned) as Group } : groups,
    breaking: false,
    hand: null,
    phase: "play",
    dry: !isDry ? 0 : passes ? dry + 1 : dry,
  };
  switch (next) {
    case "win":
      return kit.finish(after, player, "called_eight");
    case "lose":
      return kit.finish(after, rival, "illegal_eight");
    case "ball_in_hand":
      return { ...after, phase: "place", hand: "any", turn: rival };
    case "pass":
      return { ...after, turn: rival };
    default:
      return after;
  }

  function rivalOf(of: PlayerId): PlayerId {
    return kit.opponentOf(state, of);
  }
}

/**
 * Puts the eight on the foot spot. If that isn't free, it goes to the nearest free place behind the
 * spot, or else in front of it.
 */
export function respotEight(balls: readonly BallPosition[]): BallPosition[] {
  // The eight must not be among `balls`, or it would be on the table twice.
  const { x, y: spot } = FOOT_SPOT;
  const { radius, height } = poolTable;
  const blocked = balls.flatMap(([id, ballX, ballY]) => {
    // Finds the stretch of the spot's vertical line that this ball blocks. With a radius of 10 and
    // a ball on that line, room is 400 and half is 19, so the eight may touch it at distance 20.
    // The cue ball needs one unit more: 441 gives 20, and 21 is free.
    const room = (2 * radius + (id === 0 ? 1 : 0)) ** 2 - (ballX - x) ** 2;
    if (room <= 0) return [];
    const half = isqrt(room - 1);
    return [{ from: ballY - half, to: ballY + half }];
  });
  // The nearest free place is either the spot or directly next to a blocked stretch, so these few
  // candidates are enough. Sorting puts those closest to the spot first.
  const before = [spot, ...blocked.map(({ from }) => from - 1)]
    .filter((y) => y >= radius && y <= spot)
    .sort((one, other) => other - one);
  const beyond = blocked
    .map(({ to }) => to + 1)
    .filter((y) => y > spot && y <= height - radius)
    .sort((one, other) => one - other);
  // Stretches can overlap, so the edge of one may lie inside another and each candidate is tested
  // against all of them.
  const isFree = (y: number) => !blocked.some(({ from, to }) => y >= from && y <= to);
  const place = [...before, ...beyond].find(isFree);
  if (place === undefined) throw new RangeError("No spotting position on a sixteen-ball table");
  const eight: BallPosition = [EIGHT, x, place];
  return [...balls, eight].sort(([one], [other]) => one - other);
}

function legalActions(state: PoolState, player: PlayerId): ActionDomain {
  if (!kit.actsNow(state, player)) return [];
  const { phase, hand, balls, targets } = state;
  if (phase === "place") {
    // Larger y lies behind the head string, so this lower bound keeps the placements for a break
    // there.
    const minY = hand === "head" ? headStringY + 100 : 0;
    const grid = placementGrid(poolTable, balls, minY, poolTable.height);
    return {
      kinds: { place: grid.count },
      at(type, index) {
        if (type !== "place" || !isBelow(index, grid.count)) throw invalidIndex();
        return grid.at(index);
      },
      indexOf: (move: GameMove) =>
        move.type === "place" && Object.keys(move).length === 3
          ? grid.indexOf(move.x, move.y)
          : null,
    };
  }
  const calls = phase === "play" && isOnEight(targets);
  const isCall = callOf(calls);
  const count = strikeCount * (calls ? poolTable.pockets.length : 1);
  return {
    kinds: { shot: count },
    at(type, index) {
      if (type !== "shot" || !isBelow(index, count)) throw invalidIndex();
      // Strikes are numbered pocket by pocket: index 2 * strikeCount + 5 means strike 5 into
      // pocket 2. Without a call there is just one such block, and the pocket is null.
      const pocket = calls ? Math.floor(index / strikeCount) : null;
      return { type: "shot", ...decodeStrike(index % strikeCount), pocket };
    },
    indexOf(move: GameMove) {
      const { pocket } = move;
      const isShot = move.type === "shot" && Object.keys(move).length === FIELDS.shot;
      if (!isShot || !isCall(pocket) || !isStrike(move)) return null;
      // The inverse of `at`. A null pocket counts as block 0, and moves that aren't in the list
      // have already returned null.
      return (pocket ?? 0) * strikeCount + encodeStrike(move);
    },
  };
}

/**
 * Also refuses fractions, NaN and negative numbers, for which `at` throws.
 */
const isBelow = (index: number, count: number) =>
  Number.isSafeInteger(index) && index >= 0 && index < count;
const invalidIndex = () => new RangeError("Invalid move index");

import { oneOf } from "@/core/checks";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { ActionDomain } from "@/runtime/rules/legalActions";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { type GameMove, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import type { PlaceMove } from "../cue/placement";
import type { ShotResult } from "../cue/shot";
import { decodeStrike, encodeStrike, isStrike, strikeCount } from "../cue/strike";
import { judgeSnookerShot, type SnookerJudgement } from "./judgement";
import { readSnookerState } from "./savedState";
import { snookerShots } from "./shots";
import { cueInHandGrid, freeBallAwarded } from "./sight";
import {
  BLACK,
  colourSpots,
  putBall,
  snookerOpening,
  snookerPlacementLegal,
  YELLOW,
} from "./snookerTable";
import {
  type ChoiceMove,
  deriveSnookerFields,
  isDecided,
  leadOf,
  MAX_DRY,
  onlyBlackLeft,
  type ShotMove,
  type SnookerChoice,
  type SnookerShot,
  type SnookerState,
  seatOfTurn,
  targetsOf,
} from "./state";

type ResignMove = { type: "resign" };
export type SnookerMove = ShotMove | PlaceMove | ChoiceMove | ResignMove;

const kit = createRulesKit<SnookerState>("snooker");

const MAX_MISSES = 5;
const MAX_FULL_MISSES = 3;

const rules: GameRules<SnookerState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    const opener = random.startingPlayer(players);
    return initialFrame(players, opener, random.startingPlayer(players));
  },

  validateMove: (state, player, move) => void readMove(state, player, move),
  applyMove: applySnookerMove,

  checkResult: kit.standardResult,
  legalActions,
  currentActors: kit.actorFromTurn,
  readState: readSnookerState,

  restartsTurnClock: (_previous, { phase, lastShot, moveSeq }) =>
    phase !== "finished" && lastShot?.seq === moveSeq,
};

export default rules;

/** `tieChooser` decides who plays first on the black if the frame ends in a tie. */
export function initialFrame(
  players: readonly PlayerId[],
  opener: PlayerId,
  tieChooser: PlayerId,
): SnookerState {
  const areSeated =
    players.length === 2 &&
    players.every(Number.isSafeInteger) &&
    players[0] !== players[1] &&
    players.includes(opener) &&
    players.includes(tieChooser);
  if (!areSeated) throw new RangeError("Invalid snooker seats");
  return deriveSnookerFields({
    ...kit.newState(players, opener, "place"),
    openingSeat: players.indexOf(opener) as 0 | 1,
    tieChooser,
    tieBreaker: null,
    dryVisits: 0,
    balls: snookerOpening(),
    on: "red",
    colourOn: YELLOW,
    hand: "d",
    choices: [],
    scores: [0, 0],
    visitBreak: 0,
    freeBall: false,
    misses: 0,
    fullMisses: 0,
    tieBlack: false,
    restore: null,
    lastShot: null,
    targets: [],
    nominations: [],
  });
}

/** Returns null if the move is illegal. */
export function parseSnookerMove(state: SnookerState, move: GameMove): SnookerMove | null {
  const { phase, choices, balls, hand, on, nominations } = state;
  const fields = Object.keys(move).length;
  switch (move.type) {
    case RESIGN_INTENT:
      return fields === 1 ? { type: "resign" } : null;
    case "choice": {
      const option = choices.find((choice) => choice === move.option);
      return fields === 2 && option ? { type: "choice", option } : null;
    }
    case "place": {
      const { x, y } = move as PlaceMove;
      const isFree = fields === 3 && phase === "place" && snookerPlacementLegal(balls, hand, x, y);
      return isFree ? { type: "place", x, y } : null;
    }
    case "shot": {
      const named = on === "colour" ? nominations : [null, ...nominations];
      const isNamed = oneOf<(number | null)[]>(...named);
      if (fields !== 6 || phase !== "play" || !isStrike(move) || !isNamed(move.nominate)) {
        return null;
      }
      const { aim, power, follow, side, nominate } = move;
      return { type: "shot", aim, power, follow, side, nominate };
    }
    default:
      return null;
  }
}

const REFUSALS = new Map([
  ["shot", "bad_strike"],
  ["place", "bad_placement"],
  ["choice", "bad_choice"],
]);

function readMove(state: SnookerState, player: PlayerId, move: GameMove): SnookerMove {
  const type = kit.guardApplyOnTurn(state, player, move);
  return parseSnookerMove(state, move) ?? kit.illegal(REFUSALS.get(type ?? "") ?? "bad_intent");
}

/** Contains no random events, so that bots can look ahead. */
export function applySnookerMove(
  before: SnookerState,
  player: PlayerId,
  move: GameMove,
): SnookerState {
  const read = readMove(before, player, move);
  const after = applyRead(cloneState(before), player, read);
  const isStale = read.type === "shot" && after.lastShot?.reason === "stalemate";
  const goesOn = after.turn === before.turn && !isStale;
  return deriveSnookerFields(goesOn ? kit.bumpAction(after) : kit.bumpMove(after));
}

function applyRead(state: SnookerState, player: PlayerId, move: SnookerMove): SnookerState {
  switch (move.type) {
    case "resign":
      return { ...kit.finishByResign(state, player), restore: null, choices: [] };
    case "place":
      return {
        ...state,
        balls: putBall(state.balls, [0, move.x, move.y]),
        hand: null,
        phase: "play",
      };
    case "choice":
      return applyChoice(state, move.option);
    default:
      return applySnookerShot(state, move, snookerShots.play(state.balls, move));
  }
}

/**
 * Applies a shot that has already been simulated. Doesn't update the move counters and the derived
 * fields.
 */
export function applySnookerShot(
  state: SnookerState,
  shot: ShotMove,
  result: ShotResult,
): SnookerState {
  const judged = judgeSnookerShot(state, result, shot);
  const { reason, points, penalty, scratch } = judged;
  const shooter = state.turn!;
  const seat = seatOfTurn(state);
  const scores: [number, number] = [...state.scores];
  scores[seat] += points;
  scores[1 - seat]! += penalty;
  const next: SnookerState = {
    ...state,
    balls: judged.balls,
    on: judged.on,
    colourOn: judged.colourOn,
    scores,
    dryVisits: reason === "safety" ? state.dryVisits + 1 : 0,
    visitBreak: points > 0 ? state.visitBreak + points : 0,
    freeBall: false,
    choices: [],
    restore: null,
    misses: 0,
    fullMisses: 0,
    hand: scratch ? "d" : null,
    phase: "play",
    turn: points > 0 ? shooter : kit.opponentOf(state, shooter),
  };
  const needsSnookers = isBeyondReach(state) || isBeyondReach(next);
  const isMiss = judged.visible && (!needsSnookers || (judged.full && state.fullMisses > 0));
  const lastShot = recordOf(state, shot, result, judged, isMiss);
  const played = { ...next, lastShot };

  const lead = leadOf(next);
  const isLost = onlyBlackLeft(next) && isDecided(lead) && lead < 0;
  if (judged.blackEnded || isLost) return endFrame(played);
  if (next.dryVisits === MAX_DRY) return rackAgain(played);
  return penalty > 0 ? offerChoices(state, played, judged, needsSnookers) : played;
}

function recordOf(
  { turn, moveSeq }: SnookerState,
  { nominate }: ShotMove,
  { balls: _, ...course }: ShotResult,
  { reason, points, penalty }: SnookerJudgement,
  miss: boolean,
): SnookerShot {
  return { shooter: turn!, seq: moveSeq + 1, ...course, reason, points, penalty, nominate, miss };
}

/** The most points that can still be scored, with a black after each red. */
export function pointsRemaining(state: SnookerState): number {
  const { balls, on, colourOn, freeBall } = state;
  const values = balls.map(([id]) => (id === 0 ? 0 : id < YELLOW ? 8 : id - 5));
  const extra = (on === "colour" ? 7 : 0) + (freeBall ? (on === "red" ? 8 : colourOn - 5) : 0);
  return values.reduce((sum, value) => sum + value, extra);
}

const isBeyondReach = (state: SnookerState) =>
  Math.abs(state.scores[0] - state.scores[1]) > pointsRemaining(state);

/** The leader wins. After a tie, the black decides. */
function endFrame(state: SnookerState): SnookerState {
  const [first, second] = state.scores;
  const leader = state.players[first > second ? 0 : 1]!;
  if (first !== second) return kit.finish(state, leader, "frame_score");
  return {
    ...state,
    ...blackAlone(),
    phase: "choice",
    choices: ["first", "second"],
    turn: state.tieChooser,
    visitBreak: 0,
    tieBlack: true,
  };
}

const blackAlone = (): Pick<SnookerState, "balls" | "on" | "colourOn" | "hand"> => ({
  balls: [[BLACK, ...colourSpots[BLACK]!]],
  on: "clear",
  colourOn: BLACK,
  hand: "d",
});

/** Nothing has been potted for long, so the same player starts the frame again. */
function rackAgain(state: SnookerState): SnookerState {
  const { players, openingSeat, tieChooser, moveSeq, moveNumber, tieBlack } = state;
  const fresh = initialFrame(players, players[openingSeat]!, tieChooser);
  const lastShot: SnookerShot = { ...state.lastShot!, reason: "stalemate" };
  const frame = { ...fresh, moveSeq, moveNumber, lastShot };
  if (!tieBlack) return frame;
  const { scores, tieBreaker } = state;
  return { ...frame, ...blackAlone(), scores, tieBlack, tieBreaker, turn: tieBreaker };
}

/** After a foul, the opponent chooses how to continue. */
function offerChoices(
  before: SnookerState,
  state: SnookerState,
  { full }: SnookerJudgement,
  needsSnookers: boolean,
): SnookerState {
  const offered: SnookerState = { ...state, phase: "choice", choices: ["accept", "again"] };
  if (!state.lastShot!.miss) return offered;
  const misses = before.misses + 1;
  const fullMisses = full ? before.fullMisses + 1 : 0;
  const missed = { ...offered, misses, fullMisses };
  if (fullMisses === MAX_FULL_MISSES) {
    return { ...kit.finish(missed, state.turn, "three_misses"), choices: [] };
  }
  if (misses < MAX_MISSES) {
    const { balls, on, colourOn } = before;
    const restore = { balls, on, colourOn };
    return { ...missed, choices: ["accept", "again", "restore"], restore };
  }
  return needsSnookers ? missed : { ...missed, choices: ["accept", "again", "anywhere"] };
}

function applyChoice(before: SnookerState, option: SnookerChoice): SnookerState {
  const chooser = before.turn!;
  const rival = kit.opponentOf(before, chooser);
  const state: SnookerState = { ...before, choices: [], restore: null };
  if (option === "claim") return kit.finish(state, chooser, "frame_score");
  if (option === "restore") {
    return { ...state, ...before.restore!, turn: rival, phase: "play", hand: null };
  }
  const turn = option === "again" || option === "second" ? rival : chooser;
  const hand = option === "anywhere" ? "any" : before.hand;
  const freeBall =
    option === "accept" && freeBallAwarded(state.balls, targetsOf(state), hand === "d");
  const tieBreaker = option === "first" || option === "second" ? turn : before.tieBreaker;
  const phase = hand === null ? "play" : "place";
  return { ...state, turn, hand, freeBall, tieBreaker, phase, misses: 0, fullMisses: 0 };
}

function legalActions(state: SnookerState, player: PlayerId): ActionDomain {
  if (!kit.actsNow(state, player)) return [];
  const { phase, choices, balls, hand, on, nominations } = state;
  if (phase === "choice") return choices.map((option) => ({ type: "choice", option }));
  if (phase === "place") {
    const grid = cueInHandGrid(balls, hand);
    return {
      kinds: { place: grid.count },
      at(type, index) {
        if (type !== "place") throw new RangeError("Invalid action kind");
        return grid.at(index);
      },
      indexOf: (move: GameMove) =>
        parseSnookerMove(state, move)?.type === "place" ? grid.indexOf(move.x, move.y) : null,
    };
  }
  const named = on === "colour" ? nominations : [null, ...nominations];
  const mayClaim = choices.includes("claim");
  return {
    kinds: { shot: named.length * strikeCount, ...(mayClaim && { choice: 1 }) },
    at(type, index) {
      if (type === "choice" && mayClaim && index === 0) return { type: "choice", option: "claim" };
      const nominate = named[Math.floor(index / strikeCount)];
      if (type !== "shot" || nominate === undefined) throw new RangeError("Invalid strike index");
      return { type: "shot", ...decodeStrike(index % strikeCount), nominate };
    },
    indexOf(move: GameMove) {
      const read = parseSnookerMove(state, move);
      if (read?.type === "choice") return 0;
      if (read?.type !== "shot") return null;
      return named.indexOf(read.nominate) * strikeCount + encodeStrike(read);
    },
  };
}

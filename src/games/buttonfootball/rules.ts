/*
 * Runs a match in which two players flick in turn: sets up the kick-off, checks and applies moves,
 * and reads saves. Both `validateMove` and `applyMove` go through `readMove`; a flick then goes to
 * `playFlick`, which takes the simulated result and settles goals, time and turn. Moves are
 * applied to a clone, so the state passed in stays as it was.
 */
import { fields, integer, isFlag, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { RulesRandom } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { LegalActionList } from "@/runtime/rules/legalActions";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { type GameMove, type GameState, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import { simulateForRules } from "./flickCache";
import {
  decodeFlick,
  encodeFlick,
  FLICK,
  FLICK_COUNT,
  type FlickMove,
  isFlickMove,
  WHISTLE,
} from "./flickMoves";
import { isLayout, kickoffLayout, type PitchLayout, TEAM_SIZE } from "./pitch";

export interface FlickRecord {
  /** The `moveSeq` after the flick. */
  seq: number;
  /**
   * The seat that flicked; after an own goal, `goal` names the other one.
   */
  seat: number;
  piece: number;
  aim: number;
  power: number;
  from: PitchLayout;
  /** The positions at the end of the flick. After a goal, the ball is still in the net here. */
  to: PitchLayout;
  goal: 0 | 1 | null;
  ticks: number;
}

export interface ButtonFootballState extends GameState {
  phase: "play" | "finished";
  openingSeat: 0 | 1;
  score: [number, number];
  /**
   * Where the next flick starts. After a goal that does not end the match, this is a new kick-off,
   * unlike `lastFlick.to`.
   */
  bodies: PitchLayout;
  /** Whether the pieces are placed for a kick-off: at the start, and after a goal. */
  kickOff: boolean;
  /**
   * Counts the flicks of both players together.
   */
  flicks: number;
  lastFlick: FlickRecord | null;
}

/**
 * Also the highest score that `readState` accepts.
 */
const GOALS_TO_WIN = 2;
/** After this many flicks, the match is a draw. */
const LAST_FLICK = 70;

const kit = createRulesKit<ButtonFootballState>("buttonfootball");

const rules: GameRules<ButtonFootballState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    const [one, other] = players;
    if (players.length !== 2 || !players.every(Number.isInteger) || one === other) {
      throw new RangeError("Button football requires two different players.");
    }
    const openingSeat = (random.rollDie(2) - 1) as 0 | 1;
    return {
      ...kit.newState(players, players[openingSeat]!, "play"),
      openingSeat,
      score: [0, 0],
      bodies: kickoffFor(openingSeat, random),
      kickOff: true,
      flicks: 0,
      lastFlick: null,
    };
  },

  // Only the exceptions of `readMove` matter here; the flick it returns is dropped.
  validateMove: (state, player, move) => void readMove(state, player, move),

  applyMove(state, player, move, random) {
    const flick = readMove(state, player, move);
    return kit.bumpMove(
      flick
        ? playFlick(state, player, flick, random)
        : kit.finishByResign(cloneState(state), player),
    );
  },

  checkResult: kit.standardResult,

  // `FLICKS` is defined further down, which works because it is read only when this is called.
  legalActions: (state, player) => (kit.actsNow(state, player) ? FLICKS : []),

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

/** All flicks of a seat. There are too many to list them. */
const FLICKS: LegalActionList = {
  kinds: { flick: FLICK_COUNT },
  // Checks the range first, as `decodeFlick` would turn `FLICK_COUNT` into piece 5, which no team
  // has.
  at(type, index) {
    if (type !== "flick" || !Number.isSafeInteger(index) || index < 0 || index >= FLICK_COUNT) {
      throw new RangeError("Invalid move index");
    }
    return decodeFlick(index);
  },
  indexOf: (move) =>
    move.type === "flick" && keysOf(move) === 4 && isFlickMove(move)
      ? encodeFlick(move.piece, move.aim, move.power)
      : null,
};

const keysOf = (move: GameMove) => Object.keys(move).length;

/** Returns null for a resignation. Throws if the move is illegal. */
function readMove(state: ButtonFootballState, player: PlayerId, move: GameMove): FlickMove | null {
  const type = kit.guardApplyOnTurn(state, player, move);
  // The key count includes `type`. A resignation with an extra key falls through to `bad_intent`.
  if (type === RESIGN_INTENT && keysOf(move) === 1) return null;
  if (type !== "flick" || keysOf(move) !== 4) return kit.illegal("bad_intent");
  if (!isFlickMove(move)) return kit.illegal("bad_flick");
  const { piece, aim, power } = move;
  return { type, piece, aim, power };
}

function kickoffFor(kicker: number, random: RulesRandom): PitchLayout {
  // The dice must have as many sides as there are formations: three for the kicker, four for the
  // other team.
  const kickFormation = random.rollDie(3) - 1;
  return kickoffLayout(kicker, kickFormation, random.rollDie(4) - 1);
}

function playFlick(
  before: ButtonFootballState,
  player: PlayerId,
  { piece, aim, power }: FlickMove,
  random: RulesRandom,
): ButtonFootballState {
  const state = cloneState(before);
  const { players, bodies, score } = state;
  const seat = kit.seatOf(state, player);
  // Discs are numbered across both teams: piece 2 of seat 1 is body 7.
  const { layout, goal, ticks } = simulateForRules(bodies, seat * TEAM_SIZE + piece, aim, power);
  state.flicks += 1;
  // `seq` is one ahead because `applyMove` bumps the move only after this function returns. `to`
  // is a clone, so that it shares no points with `bodies`.
  state.lastFlick = {
    seq: state.moveSeq + 1,
    seat,
    piece,
    aim,
    power,
    from: bodies,
    to: cloneState(layout),
    goal,
    ticks,
  };
  state.bodies = layout;
  state.kickOff = false;
  state.turn = kit.opponentOf(state, player);
  if (goal !== null) {
    score[goal] += 1;
    // This flick is already counted, so a goal with the 50th is an ordinary one and a goal with
    // the 51st is golden. At 1:1 a golden goal also reaches two, but ends as `golden_goal`.
    const isGolden = state.flicks > WHISTLE;
    if (isGolden || score[goal] >= GOALS_TO_WIN) {
      return kit.finish(state, players[goal]!, isGolden ? "golden_goal" : "goals");
    }
    const conceded = 1 - goal;
    // Replaces the positions, flag and turn set above: whoever conceded kicks off, even if they
    // flicked last.
    state.bodies = kickoffFor(conceded, random);
    state.kickOff = true;
    state.turn = players[conceded]!;
  }
  // Comes after the goal is counted, so a 50th flick that makes it 1:0 wins, and one that makes it
  // 1:1 lets play go on.
  if (state.flicks >= WHISTLE && score[0] !== score[1]) {
    return kit.finish(state, players[score[0] > score[1] ? 0 : 1]!, "final_whistle");
  }
  // Only a level score gets here once the whistle has gone, so the 70th flick can only end in a
  // draw.
  return state.flicks >= LAST_FLICK ? kit.finish(state, "draw", "final_whistle") : state;
}

const isSeat = oneOf(0, 1);

/**
 * Checks the fields that this game adds to the shared state, with the limits used in play.
 */
const isPitch = fields({
  openingSeat: isSeat,
  score: listOf(integer(0, GOALS_TO_WIN), 2),
  bodies: isLayout,
  kickOff: isFlag,
  flicks: integer(0, LAST_FLICK),
  lastFlick: nullOr(
    fields({
      ...FLICK,
      seq: isCount,
      seat: isSeat,
      from: isLayout,
      to: isLayout,
      goal: nullOr(isSeat),
      ticks: isCount,
    }),
  ),
});

function readState(raw: unknown): ButtonFootballState | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["play"] });
  // A save that fails one of these checks gives null.
  return saved && kit.turnFitsPhase(saved) && isPitch(saved) ? saved : null;
}

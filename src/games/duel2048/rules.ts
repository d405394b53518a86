/*
 * Holds the rules of a race in which two players slide their own boards at the same time. All
 * tiles are drawn at the start and sealed with a salted hash, and each slide takes the next one by
 * the player's own count of moves. The clock leads from "starting" to "race", and slides count
 * only while the race clock is open. A match ends when both runs are finished, when time is up or
 * when a player resigns. Views hide what a player mustn't see, and saved states are checked before
 * use.
 */
import {
  entriesOf,
  fields,
  integer,
  isFlag,
  isText,
  listOf,
  nullOr,
  oneOf,
  optional,
  recordOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { type Direction, isDirection } from "@/runtime/grid/directions";
import { isPhaseDeadline } from "@/runtime/phaseDeadline";
import type { RulesRandom } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { FINISHED_PHASE, type GameMove, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import { drawSalt, isHex } from "../seal/seal";
import { sha256Hex } from "../seal/sha256";
import {
  type Board,
  boardCanMove,
  CELLS,
  emptyBoard,
  emptyCells,
  largestTile,
  openDirections,
  slideBoard,
} from "./board";
import { type Duel2048State, MAX_MOVES, RACE_MS, racerOf, type SpawnToken } from "./state";

/**
 * There is no entry for the finished phase, so no clock may be started for a finished match.
 */
const PHASE_MS = { starting: 3000, race: RACE_MS };
/** The number of tiles at the start. */
const FIRST_TOKENS = 2;
/**
 * One token for each starting tile and each possible slide, so a run can't use up the list.
 */
const TOKENS = FIRST_TOKENS + MAX_MOVES;
const SLOTS = 2 ** 16;
const SALT_BYTES = 16;
const SLIDE_INTENT = "slide";

const kit = createRulesKit<Duel2048State>("duel2048");

const rules: GameRules<Duel2048State> = {
  gameId: kit.gameId,
  version: 2,

  initialState(players, _options, random) {
    if (players.length !== 2 || players[0] === players[1]) {
      throw new RangeError("2048 Duel needs two distinct players.");
    }
    // The tokens are drawn before the salt. Another order would give other boards for the same
    // random stream.
    const spawnTokens = Array.from({ length: TOKENS }, () => drawToken(random));
    const sealSalt = drawSalt(random, SALT_BYTES);
    // Each token is placed on the board that the previous one left, so the second has 15 cells to
    // choose from.
    const board = spawnTokens.slice(0, FIRST_TOKENS).reduce(spawnTile, emptyBoard());
    const racer = { score: 0, moves: 0, largest: largestTile(board), finished: false };
    // Calls `make` once per player, so that the players don't share an array or object.
    const each = <T>(make: () => T) =>
      Object.fromEntries(players.map((player) => [player, make()])) as Record<PlayerId, T>;
    return {
      ...kit.newState(players, null, "starting"),
      clock: null,
      clockRevision: 0,
      startedAtMs: null,
      deadlineMs: null,
      secret: each(() => [...board]),
      privateBoard: [],
      myPlayer: null,
      racers: each(() => ({ ...racer })),
      spawnTokens,
      sealSalt,
      commitment: sha256Hex(JSON.stringify(spawnTokens) + sealSalt),
      lastMove: null,
      options: [],
    };
  },

  validateMove(state, playerId, move) {
    checkMove(state, playerId, move);
  },

  // Needs no random source, because the tiles were drawn in `initialState`.
  applyMove(state, playerId, move) {
    const direction = checkMove(state, playerId, move);
    if (direction) return applySlide(state, playerId, direction);
    // A finished match must have no clock, or `readState` would refuse it.
    return { ...kit.finishByResign(state, playerId), clock: null };
  },

  checkResult: kit.standardResult,

  // The slides listed here have no time yet, and `checkMove` refuses them until `withServerTime`
  // has added one.
  legalActions: (state, playerId) =>
    currentActors(state).includes(playerId)
      ? openDirections(state.secret[playerId]!).map((direction) => ({
          type: SLIDE_INTENT,
          direction,
        }))
      : [],

  currentActors,

  forPlayer: (state, playerId) => hiddenView(state, playerId),
  forPublic: (state) => hiddenView(state, null),

  readState,
  readView,

  /** Replaces any time that the sender has set. */
  withServerTime({ serverTimeMs: _claimed, ...move }, nowMs) {
    return move.type === SLIDE_INTENT ? { ...move, serverTimeMs: nowMs } : (move as GameMove);
  },

  // The clock of the device that loads a save may differ, so that the phase would begin in the
  // future.
  restoredAt: (state, nowMs) =>
    state.clock && nowMs < state.clock.opensAtMs ? restartPhase(state, nowMs) : state,

  timedPhases: {
    initializeClock(state, nowMs) {
      if (state.clock !== null || state.phase !== "starting") {
        throw new Error("A race clock is initialized once");
      }
      return startPhaseClock(state, nowMs);
    },
    phaseDeadline: ({ clock }) => clock && { ...clock },
    advancePhase(state, nowMs) {
      const { phase, clock } = state;
      // The phase ends at the closing time itself, the first moment at which `checkMove` refuses a
      // slide.
      if (phase === FINISHED_PHASE || !clock || nowMs < clock.closesAtMs) return state;
      // The race starts at the time of this call, not at the planned end of the countdown. If the
      // call comes 500 ms late, the race still has its full length.
      if (phase === "starting") return startPhaseClock({ ...state, phase: "race" }, nowMs);
      // This last move names no player, so `hiddenView` shows it to everyone.
      return finishByScore({ ...state, lastMove: { type: "deadline" } }, "deadline");
    },
    // Gives the current phase its full length again, counted from now.
    rebasePhaseClock: (state, nowMs) =>
      state.phase === FINISHED_PHASE ? state : restartPhase(state, nowMs),
  },
};

export default rules;

function drawToken({ rollDie }: RulesRandom): SpawnToken {
  // One face of ten gives a 4, the others a 2.
  const value = rollDie(10) === 1 ? 4 : 2;
  return { value, slot: rollDie(SLOTS) - 1 };
}

/** Adds the token's tile in one of the empty cells. */
export function spawnTile(board: Board, { value, slot }: SpawnToken): Board {
  const cells = emptyCells(board);
  // A slide that changes the board leaves a gap, so this can only happen if the caller skipped
  // that check.
  if (cells.length === 0) throw new Error("A 2048 spawn needs an empty cell.");
  // The slot is reduced to the number of empty cells: slot 20 with 14 empty cells picks index 6.
  // The same token can therefore land in different cells on different boards.
  const chosen = cells[slot % cells.length];
  return board.map((tile, cell) => (cell === chosen ? value : tile));
}

/**
 * The higher revision changes the key, for example from "race:0" to "race:1", so the new clock
 * differs from the one it replaces.
 */
const restartPhase = (state: Duel2048State, nowMs: number) =>
  startPhaseClock({ ...state, clockRevision: state.clockRevision + 1 }, nowMs);

function startPhaseClock(state: Duel2048State, nowMs: number): Duel2048State {
  const phase = state.phase as keyof typeof PHASE_MS;
  const closesAtMs = nowMs + PHASE_MS[phase];
  const clock = { key: clockKey(state), opensAtMs: nowMs, closesAtMs };
  // Only the race sets these two times. During the countdown they keep their earlier values.
  const race = phase === "race" ? { startedAtMs: nowMs, deadlineMs: closesAtMs } : {};
  return { ...state, clock, ...race };
}

const clockKey = ({ phase, clockRevision }: Pick<Duel2048State, "phase" | "clockRevision">) =>
  `${phase}:${clockRevision}`;

/** Both players slide at the same time. */
function currentActors(state: Duel2048State): PlayerId[] {
  if (state.phase !== "race") return [];
  return state.players.filter((player) => !racerOf(state, player).finished);
}

/** Returns the direction of a slide, or null for a resignation. Throws if the move is illegal. */
function checkMove(state: Duel2048State, player: PlayerId, move: GameMove): Direction | null {
  const type = kit.guardApply(state, player, move);
  // A resignation returns before the checks of phase and time, so it needs neither an open race
  // nor a server time.
  if (type === RESIGN_INTENT) return null;
  if (state.phase !== "race") kit.illegal("not_started");
  if (type !== SLIDE_INTENT) kit.illegal("unknown_move");
  const { serverTimeMs, direction } = move;
  const { clock } = state;
  // The opening time is included and the closing time isn't. The integer check comes first, so a
  // missing time or a string never reaches the comparisons.
  const inTime =
    clock !== null &&
    Number.isSafeInteger(serverTimeMs) &&
    (serverTimeMs as number) >= clock.opensAtMs &&
    (serverTimeMs as number) < clock.closesAtMs;
  if (!inTime) kit.illegal("phase_closed");
  if (racerOf(state, player).finished) kit.illegal("board_finished");
  // This must come before `slideBoard`, which has no lines for an unknown direction.
  if (!isDirection(direction)) return kit.illegal("invalid_direction");
  if (!slideBoard(state.secret[player]!, direction).moved) kit.illegal("no_change");
  return direction;
}

function applySlide(state: Duel2048State, player: PlayerId, direction: Direction): Duel2048State {
  const before = racerOf(state, player);
  const { board: slid, gained, merges } = slideBoard(state.secret[player]!, direction);
  // The first slide has 0 moves before it and takes token 2, after the two starting tiles. Both
  // players thus get the same token for the same number of moves.
  const token = state.spawnTokens[FIRST_TOKENS + before.moves]!;
  const board = spawnTile(slid, token);
  const moves = before.moves + 1;
  // The largest tile and the end of the run are judged after the new tile is placed, because it
  // can fill the last gap or form a new pair.
  const racer = {
    score: before.score + gained,
    moves,
    largest: largestTile(board),
    finished: moves === MAX_MOVES || !boardCanMove(board),
  };
  // The boards differ only in the cell of the new tile.
  const spawnedAt = board.findIndex((value, cell) => value !== slid[cell]);
  const next = kit.bumpMove<Duel2048State>({
    ...state,
    secret: { ...state.secret, [player]: board },
    racers: { ...state.racers, [player]: racer },
    lastMove: {
      player,
      type: "slide",
      direction,
      gained,
      merges,
      spawnedAt,
      spawnedValue: token.value,
    },
  });
  // A finished run doesn't end the match while the other player can still slide.
  return currentActors(next).length === 0 ? finishByScore(next, "complete") : next;
}

/** The higher score wins, then the larger tile. */
function finishByScore(state: Duel2048State, endReason: string): Duel2048State {
  const [first, second] = state.players as [PlayerId, PlayerId];
  const [a, b] = [racerOf(state, first), racerOf(state, second)];
  // The tiles count only if the scores are equal: 200 to 200 gives 0, then 32 to 64 gives -32, and
  // the second player wins.
  const lead = a.score - b.score || a.largest - b.largest;
  const winner = lead === 0 ? "draw" : lead > 0 ? first : second;
  return { ...kit.finish(state, winner, endReason), clock: null };
}

/** Hides the opponent's board, and until the end also the coming tiles. */
function hiddenView(state: Duel2048State, viewer: PlayerId | null): Duel2048State {
  const isOver = state.phase === FINISHED_PHASE;
  // Spectators have no board, and neither does a viewer who isn't in `secret`.
  const board = viewer === null ? undefined : state.secret[viewer];
  const { lastMove } = state;
  // A move without a player, such as the deadline, isn't hidden.
  const isOthers = lastMove?.player !== undefined && lastMove.player !== viewer;
  return cloneState({
    ...state,
    secret: board ? { [viewer!]: board } : {},
    privateBoard: board ?? [],
    myPlayer: viewer,
    lastMove: isOthers ? { player: lastMove.player!, type: "hidden" } : lastMove,
    ...(!isOver && { spawnTokens: [], sealSalt: "" }),
  });
}

/**
 * Accepts full states as well as hidden views, so it doesn't ask for both boards or all tokens.
 */
function readView(raw: unknown): Duel2048State | null {
  const seen = kit.readShared(raw, {
    seats: 2,
    phases: ["starting", "race"],
    records: ["secret"],
  });
  if (!seen || seen.turn !== null || !ownFields(seen.players)(seen)) return null;
  // A winner, which may be "draw", must be present exactly when the match is finished.
  return (seen.phase === FINISHED_PHASE) === (seen.winner !== null) ? seen : null;
}

function readState(raw: unknown): Duel2048State | null {
  const saved = readView(raw);
  if (!saved) return null;
  const { players, myPlayer, privateBoard, secret, spawnTokens, sealSalt } = saved;
  // A save must be the full state and not a player's view: nobody's private board, both boards,
  // every token and the whole salt. The 16 salt bytes are 32 hex digits.
  const isWhole =
    myPlayer === null &&
    privateBoard.length === 0 &&
    Object.keys(secret).length === players.length &&
    players.every((player) => secret[player]) &&
    spawnTokens.length === TOKENS &&
    isHex(sealSalt, 2 * SALT_BYTES) &&
    hasFittingClock(saved);
  return isWhole ? saved : null;
}

function hasFittingClock(saved: Duel2048State): boolean {
  const { phase, clock, startedAtMs, deadlineMs } = saved;
  // A finished match must have no clock, and a running one must have one.
  if (phase === FINISHED_PHASE || !clock) return phase === FINISHED_PHASE && !clock;
  const { key, opensAtMs, closesAtMs } = clock;
  const isRaces = startedAtMs === opensAtMs && deadlineMs === closesAtMs;
  // The key is built again from the phase and the revision, so a clock left over from another
  // phase or restart is refused. In the race, the two stored times must also match the clock.
  return key === clockKey(saved) && closesAtMs > opensAtMs && (phase !== "race" || isRaces);
}

/**
 * Needs the players, because `myPlayer`, `racers` and the last move may name only them.
 */
function ownFields(players: readonly PlayerId[]) {
  const isBoard = listOf(isCount, CELLS);
  const isRacer = fields({
    score: isCount,
    moves: integer(0, MAX_MOVES),
    largest: isCount,
    finished: isFlag,
  });
  return fields({
    clock: nullOr(isPhaseDeadline),
    clockRevision: isCount,
    startedAtMs: nullOr(isCount),
    deadlineMs: nullOr(isCount),
    secret: entriesOf(isBoard),
    privateBoard: where(listOf(isCount), ({ length }) => length === 0 || length === CELLS),
    myPlayer: oneOf(null, ...players),
    // A player who has used all tiles must be finished.
    racers: recordOf(
      players,
      where(isRacer, ({ moves, finished }) => moves < MAX_MOVES || finished),
    ),
    spawnTokens: listOf(fields({ value: oneOf(2, 4), slot: integer(0, SLOTS - 1) }), 0, TOKENS),
    sealSalt: isText,
    commitment: isHex,
    lastMove: nullOr(
      fields({
        player: optional(oneOf(...players)),
        type: oneOf("slide", "hidden", "deadline"),
        direction: optional(isDirection),
        gained: optional(isCount),
        merges: optional(isCount),
        spawnedAt: optional(isCount),
        spawnedValue: optional(isCount),
      }),
    ),
    options: listOf(isCount, 0),
    // Only solo games have these fields.
    soloMilestones: oneOf(undefined),
    soloPractice: oneOf(undefined),
  });
}

/*
 * Runs a race in which two players each clear their own copy of one shared minefield. `applyMove`
 * checks a move, clones the state, hands the clone to the entry of `STEPS` for that move type and
 * then recomputes the public progress with `withRacers`. What a player has opened, flagged or hit
 * lives in `secret`, and `forPlayer` and `forPublic` cut the state down to what a viewer may see.
 * The mines are fixed by a hash at the start, while the salt and the mines themselves stay out of
 * views until the game is finished.
 */
import { drawSalt } from "@/games/seal/seal";
import { sha256Hex } from "@/games/seal/sha256";
import { isOnBoard, type Spot } from "@/runtime/grid/spots";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { FINISHED_PHASE, type GameMove, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import {
  ascending,
  CELLS,
  type Cell,
  cellOf,
  drawMines,
  floodReveal,
  SAFE_CELLS,
  SIDE,
  SPOTS,
} from "./board";
import { readMinesweeper, readMinesweeperView } from "./savedState";
import {
  FIELD,
  isRecovering,
  type MinesweeperLastMove,
  type MinesweeperSecret,
  type MinesweeperState,
  NO_STATS,
  privateBoardOf,
  START_AREA,
  statsOf,
  withRacers,
} from "./state";

const SALT_BYTES = 32;

const kit = createRulesKit<MinesweeperState>("minesweeper");

const rules: GameRules<MinesweeperState> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2) {
      throw new RangeError(`Minesweeper needs exactly 2 players, got ${players.length}`);
    }
    // Keeps mines out of the cells that both players start with; `isConsistent` rejects a save
    // that breaks this.
    const free = CELLS.filter((cell) => !START_AREA.includes(cell));
    // Sorted because the hash below covers the joined text: mines 3 and 17 must give "3,17", never
    // "17,3".
    const minefield = ascending(drawMines(free, random.below));
    const sealSalt = drawSalt(random, SALT_BYTES);
    // Calls `value` once per player, so each gets their own arrays. With shared ones, a mine
    // pushed for one player would also appear for the other.
    const ofBoth = <Value>(value: () => Value) =>
      Object.fromEntries(players.map((player) => [player, value()]));
    return withRacers({
      ...kit.newState(players, players[0]!, "ready"),
      ...FIELD,
      minefield,
      sealSalt,
      commitment: sha256Hex(`${sealSalt}|${minefield.join()}`),
      ready: ofBoth(() => false),
      secret: ofBoth(() => ({
        revealed: [...START_AREA],
        flags: [],
        detonated: [],
        recoveryUntilMs: 0,
      })),
      racers: {},
      privateBoard: [],
      myStats: { ...NO_STATS },
      lastMove: null,
      options: [],
    });
  },

  // Drops whatever time the sender put on the move. Only `reveal`, which may start a penalty, and
  // `recover`, which ends one, get the server's time.
  withServerTime({ serverTimeMs: _, ...move }, nowMs) {
    const isTimed = move.type === "reveal" || move.type === "recover";
    return isTimed ? { ...move, serverTimeMs: nowMs } : (move as GameMove);
  },

  // The save may come from a device with another clock: limit the remaining penalty.
  restoredAt(state, nowMs) {
    const restored = cloneState(state);
    for (const own of Object.values(restored.secret)) {
      // With a penalty of 5000 and a restore at 20000, a saved 90000 becomes 25000, while 22000
      // stays as it is.
      own.recoveryUntilMs = Math.min(own.recoveryUntilMs, nowMs + state.penaltyMs);
    }
    return restored;
  },

  actionNotBeforeMs({ secret }, player) {
    const own = secret[player];
    return own && isRecovering(own) ? own.recoveryUntilMs : null;
  },

  validateMove: checkMove,

  applyMove(state, player, move) {
    // The steps repeat none of these checks. They rely on a known move type, an existing secret
    // and a cell on the board.
    checkMove(state, player, move);
    if (move.type === RESIGN_INTENT) return kit.finishByResign(cloneState(state), player);
    // The steps change `ready` and `secret` in place, which is possible only because they work on
    // a clone.
    const next = kit.bumpMove(cloneState(state));
    return withRacers(STEPS[move.type]!(next, player, move));
  },

  checkResult: kit.standardResult,

  legalActions(state, player) {
    const own = state.secret[player];
    if (!own || !currentActors(state).includes(player)) return [];
    if (state.phase === "ready") return [{ type: "ready" }];
    // Carries the earliest time that `refusalOf` accepts for this move.
    if (isRecovering(own)) return [{ type: "recover", serverTimeMs: own.recoveryUntilMs }];
    return CELLS.filter((cell) => !isOpen(own, cell)).flatMap((cell) => {
      const flag = { type: "toggle_flag", ...SPOTS[cell]! };
      return own.flags.includes(cell) ? [flag] : [{ type: "reveal", ...SPOTS[cell]! }, flag];
    });
  },

  currentActors,

  // The board and the statistics are computed from the full `state`, because `view` has no mines
  // during play and the numbers on opened cells depend on them.
  forPlayer(state, viewer) {
    const view = hiddenView(state, viewer);
    const own = view.secret[viewer];
    return {
      ...view,
      secret: own ? { [viewer]: own } : {},
      privateBoard: privateBoardOf(state, viewer),
      myStats: { ...statsOf(state, viewer), player: viewer },
    };
  },

  forPublic: (state) => ({ ...hiddenView(state, null), secret: {} }),

  readState: readMinesweeper,
  readView: readMinesweeperView,
};

export default rules;

/**
 * In the race both players may act at any time, whatever `turn` says. Before it, only those who
 * aren't ready yet may act.
 */
function currentActors({ phase, players, ready }: MinesweeperState): PlayerId[] {
  if (phase === FINISHED_PHASE) return [];
  return phase === "ready" ? players.filter((player) => !ready[player]) : [...players];
}

function checkMove(state: MinesweeperState, player: PlayerId, move: GameMove): void {
  const type = kit.guardApply(state, player, move);
  // Resigning skips the game's own checks, so it is possible even during a penalty.
  const refusal = type === RESIGN_INTENT ? null : refusalOf(state, player, move);
  if (refusal) kit.illegal(refusal);
}

/**
 * Returns the reason for refusing the move, or null. The order matters: an unfinished penalty is
 * tested before the move type, so it blocks flags as well as reveals.
 */
function refusalOf(state: MinesweeperState, player: PlayerId, move: GameMove): string | null {
  const { type, row, col } = move;
  if (state.phase === "ready") {
    if (type !== "ready") return "not_started";
    return state.ready[player] ? "already_ready" : null;
  }
  const own = state.secret[player];
  if (!own) return "private_state_missing";
  if (isRecovering(own)) {
    // If the penalty ends at 12000, a time of 11999 is refused and 12000 is accepted.
    const isDue = type === "recover" && timeOf(move) >= own.recoveryUntilMs;
    return isDue ? null : "recovery_pending";
  }
  if (type === "recover") return "no_recovery_pending";
  if (type !== "reveal" && type !== "toggle_flag") return "unknown_move";
  // Has to come before `cellOf`, since `row` and `col` are taken unchecked from the move.
  if (!isOnBoard(SIDE, SIDE, row, col)) return "out_of_bounds";
  const cell = cellOf(spotOf(move));
  if (isOpen(own, cell)) return "already_revealed";
  return type === "reveal" && own.flags.includes(cell) ? "cell_flagged" : null;
}

/** Applies each move type. The state is a copy whose move counters are already updated. */
const STEPS: Record<
  string,
  (state: MinesweeperState, player: PlayerId, move: GameMove) => MinesweeperState
> = {
  // `turn` goes to a player who still has to get ready or, when the race starts, to the opponent
  // of the one who was ready last.
  ready(state, player) {
    state.ready[player] = true;
    const waiting = state.players.find((other) => !state.ready[other]);
    return {
      ...state,
      phase: waiting === undefined ? "race" : "ready",
      turn: waiting ?? kit.opponentOf(state, player),
      lastMove: record(player, "ready"),
    };
  },

  reveal(state, player, move) {
    const own = state.secret[player]!;
    const spot = spotOf(move);
    const cell = cellOf(spot);
    const turn = kit.opponentOf(state, player);
    // A mine doesn't end the race. One more entry in `detonated` than in `recovered` makes
    // `isRecovering` true, and a hit at 10000 with a penalty of 5000 blocks the player until
    // 15000.
    if (state.minefield.includes(cell)) {
      own.detonated.push(cell);
      own.recoveryUntilMs = timeOf(move) + state.penaltyMs;
      return { ...state, turn, lastMove: record(player, "reveal", { ...spot, outcome: "mine" }) };
    }
    // The flood may run over cells that are already open, so the new ones are counted by
    // difference: 9 open cells and a flood of 6 with 2 known ones give 13, hence 4.
    const before = own.revealed.length;
    const opened = floodReveal(state.minefield, cell);
    own.revealed = ascending([...new Set([...own.revealed, ...opened])]);
    // Unlike in the solo game, the flood also opens flagged cells, and a cell must not be both
    // open and flagged.
    own.flags = own.flags.filter((flag) => !opened.includes(flag));
    const revealed = own.revealed.length - before;
    const lastMove = record(player, "reveal", { ...spot, outcome: "safe", revealed });
    const next = { ...state, turn, lastMove };
    return own.revealed.length >= SAFE_CELLS ? kit.finish(next, player, "cleared") : next;
  },

  toggle_flag(state, player, move) {
    const own = state.secret[player]!;
    const spot = spotOf(move);
    const cell = cellOf(spot);
    const isFlagged = own.flags.includes(cell);
    own.flags = isFlagged
      ? own.flags.filter((flag) => flag !== cell)
      : ascending([...own.flags, cell]);
    const outcome = isFlagged ? "unflagged" : "flagged";
    const lastMove = record(player, "toggle_flag", { ...spot, outcome });
    return { ...state, turn: kit.opponentOf(state, player), lastMove };
  },

  // No cell can be opened during a penalty, so at most one explosion is pending and this settles
  // it.
  recover(state, player) {
    const own = state.secret[player]!;
    own.recovered = own.detonated.length;
    return {
      ...state,
      turn: kit.opponentOf(state, player),
      lastMove: record(player, "recover"),
    };
  },
};

function record(
  player: PlayerId,
  type: MinesweeperLastMove["type"],
  facts: Partial<MinesweeperLastMove> = {},
): MinesweeperLastMove {
  return { player, type, row: null, col: null, outcome: null, revealed: 0, ...facts };
}

const spotOf = ({ row, col }: GameMove) => ({ row, col }) as Spot;

/**
 * A missing or fractional time counts as 0, which keeps `recoveryUntilMs` an integer.
 */
const timeOf = ({ serverTimeMs }: GameMove) =>
  Number.isInteger(serverTimeMs) ? (serverTimeMs as number) : 0;

/**
 * An exploded mine counts as open, so it can be neither opened again nor flagged.
 */
const isOpen = ({ revealed, detonated }: MinesweeperSecret, cell: Cell) =>
  revealed.includes(cell) || detonated.includes(cell);

/**
 * Shows everybody's progress, but not which cells a rival opened. The mines are hidden until the
 * end.
 */
function hiddenView(state: MinesweeperState, viewer: PlayerId | null): MinesweeperState {
  const view = cloneState(state);
  const { lastMove } = view;
  for (const racer of Object.values(view.racers)) delete racer.recoveryPending;
  // A rival's flags and reveals shrink to the type `hidden` without a place or outcome. Only
  // getting ready stays visible.
  const isSecret = lastMove && lastMove.player !== viewer && lastMove.type !== "ready";
  // Spreading `false` adds nothing, so a finished game keeps its mines and salt and the commitment
  // can be recomputed.
  return {
    ...view,
    lastMove: isSecret ? record(lastMove.player, "hidden") : lastMove,
    ...(state.phase !== FINISHED_PHASE && { minefield: [], sealSalt: "" }),
  };
}

/*
 * Turns unknown data into a `MinesweeperState`, or null if it doesn't fit. `readMinesweeperView`
 * checks the shared fields, the turn and the shape of this game's fields. `readMinesweeper` starts
 * from that result and adds what holds only for a full state, namely that the mines, the salt and
 * both secrets are there and agree with each other.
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
import { isHex } from "@/games/seal/seal";
import { readShared, turnFitsPhase } from "@/runtime/rules/readShared";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { type Cell, isCells, isCellView, MINES, SAFE_CELLS } from "./board";
import {
  FIELD,
  type MinesweeperSecret,
  type MinesweeperState,
  START_AREA,
  withRacers,
} from "./state";

export function readMinesweeperView(raw: unknown): MinesweeperState | null {
  const seen = readShared<MinesweeperState>(raw, {
    seats: 2,
    phases: ["ready", "race"],
    records: ["secret"],
  });
  // The shared check has to succeed first, because `ownFields` builds its checks from the players
  // found there.
  return seen && turnFitsPhase(seen) && ownFields(seen.players)(seen) ? seen : null;
}

/** Reads the full state. Returns null for views and for inconsistent states. */
export function readMinesweeper(raw: unknown): MinesweeperState | null {
  const saved = readMinesweeperView(raw);
  if (!saved) return null;
  const { players, phase, secret, minefield, sealSalt, privateBoard, myStats } = saved;
  // A view fails at least one of these tests. The public view of a finished game has the mines and
  // the salt, for example, but no secrets.
  const isWhole =
    minefield.length === MINES &&
    isHex(sealSalt) &&
    privateBoard.length === 0 &&
    myStats.player === null &&
    Object.keys(secret).length === players.length &&
    players.every((player) => secret[player] && isConsistent(secret[player], minefield));
  if (!isWhole) return null;
  // Computes `racers` afresh, so a saved progress can't contradict the opened cells.
  const state = withRacers(saved);
  // A finished game skips the last check, as a player may have cleared the field or resigned
  // before both were ready.
  return phase === FINISHED_PHASE || isRunning(state) ? state : null;
}

/** Both players are ready exactly in the phase `race`, and nobody has cleared the field. */
function isRunning({ players, phase, ready, secret }: MinesweeperState): boolean {
  const isReady = players.every((player) => ready[player]);
  const hasCleared = (player: PlayerId) => secret[player]!.revealed.length >= SAFE_CELLS;
  return isReady === (phase === "race") && !players.some(hasCleared);
}

/** Checks that the opened, flagged and exploded cells fit the minefield. */
function isConsistent(
  { revealed, flags, detonated, recovered = 0 }: MinesweeperSecret,
  minefield: readonly Cell[],
): boolean {
  // If `recovered` were larger than the number of explosions, `isRecovering` would stay false
  // after the next mine and the penalty would have no effect.
  return (
    START_AREA.every((cell) => revealed.includes(cell)) &&
    !revealed.some((cell) => minefield.includes(cell)) &&
    detonated.every((cell) => minefield.includes(cell)) &&
    !flags.some((cell) => revealed.includes(cell) || detonated.includes(cell)) &&
    recovered <= detonated.length
  );
}

/**
 * `recoveryPending` is optional because `hiddenView` deletes it.
 */
const isRacer = fields({
  progress: integer(0, 100),
  ready: isFlag,
  finished: isFlag,
  recoveryPending: optional(isFlag),
});

/**
 * Built for each call, since the valid player ids and the keys of `ready` and `racers` depend on
 * the game being read.
 */
function ownFields(players: readonly PlayerId[]) {
  const isPlayer = oneOf(...players);
  const isPlace = nullOr(integer(0, FIELD.size - 1));
  // The size, the counts and the penalty must equal `FIELD`, so a state made with other values
  // isn't readable.
  return fields({
    size: oneOf(FIELD.size),
    mineCount: oneOf(FIELD.mineCount),
    safeCount: oneOf(FIELD.safeCount),
    penaltyMs: oneOf(FIELD.penaltyMs),
    commitment: isHex,
    sealSalt: isText,
    ready: recordOf(players, isFlag),
    minefield: isCells,
    secret: entriesOf(
      fields({
        revealed: isCells,
        flags: isCells,
        detonated: isCells,
        recoveryUntilMs: isCount,
        recovered: optional(isCount),
      }),
    ),
    racers: recordOf(players, isRacer),
    privateBoard: listOf(isCellView),
    myStats: fields({
      player: nullOr(isPlayer),
      cleared: isCount,
      mistakes: isCount,
      penaltyMs: isCount,
      recoveryPending: isFlag,
      recoveryUntilMs: isCount,
      flags: isCount,
    }),
    lastMove: nullOr(
      where(
        fields({
          player: isPlayer,
          type: oneOf("ready", "reveal", "toggle_flag", "recover", "hidden"),
          row: isPlace,
          col: isPlace,
          outcome: oneOf("safe", "mine", "flagged", "unflagged", null),
          revealed: isCount,
        }),
        ({ row, col }) => (row === null) === (col === null),
      ),
    ),
    options: listOf(isCount, 0),
  });
}

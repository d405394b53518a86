import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import { isHex } from "@/games/seal/seal";
import { readShared, turnFitsPhase } from "@/runtime/rules/readShared";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { type Cell, isCells, MINES, SAFE_CELLS } from "./board";
import {
  FIELD,
  type MinesweeperSecret,
  type MinesweeperState,
  START_AREA,
  withRacers,
} from "./state";

/** Reads the whole state of a race; null for views, and for what could not have come about. */
export function readMinesweeper(raw: unknown): MinesweeperState | null {
  const saved = readShared<MinesweeperState>(raw, { seats: 2, phases: ["ready", "race"] });
  if (!saved || !turnFitsPhase(saved)) return null;
  const { players, phase, ready, secret, minefield, lastMove, endReason, myStats } = saved;
  const isOfBoth = (value: unknown, test: (entry: unknown) => boolean) =>
    isRecord(value) &&
    Object.keys(value).length === players.length &&
    players.every((player) => test(value[player]));

  const valid =
    Object.entries(FIELD).every(([name, value]) => saved[name as keyof typeof FIELD] === value) &&
    isCells(minefield) &&
    minefield.length === MINES &&
    isHex(saved.sealSalt) &&
    isHex(saved.commitment) &&
    isOfBoth(ready, (entry) => typeof entry === "boolean") &&
    isOfBoth(secret, (entry) => isSecret(entry, minefield)) &&
    isRecord(saved.racers) &&
    isEmpty(saved.privateBoard) &&
    isRecord(myStats) &&
    myStats.player === null &&
    (lastMove === null || isLastMove(lastMove, players)) &&
    (endReason === null || typeof endReason === "string") &&
    Array.isArray(saved.options);
  if (!valid) return null;
  const state = saved as MinesweeperState;
  return phase === FINISHED_PHASE || isRunning(state) ? withRacers(state) : null;
}

/** Somebody can still act: both wait for each other in the first phase only, and nobody has won. */
function isRunning({ players, phase, ready, secret }: MinesweeperState): boolean {
  const isReady = players.every((player) => ready[player]);
  const hasCleared = (player: PlayerId) => secret[player]!.revealed.length >= SAFE_CELLS;
  return isReady === (phase === "race") && !players.some(hasCleared);
}

function isLastMove(value: unknown, players: readonly PlayerId[]): boolean {
  if (!isRecord(value)) return false;
  const { player, type, row, col, outcome, revealed } = value;
  const isPlace = [row, col].every((at) => isCount(at) && at < FIELD.size);
  return (
    players.includes(player as PlayerId) &&
    ["ready", "reveal", "toggle_flag", "recover", "hidden"].includes(type as string) &&
    ["safe", "mine", "flagged", "unflagged", null].includes(outcome as string | null) &&
    (isPlace || (row === null && col === null)) &&
    isCount(revealed)
  );
}

function isSecret(value: unknown, minefield: readonly Cell[]): value is MinesweeperSecret {
  if (!isRecord(value)) return false;
  const { revealed, flags, detonated, recoveryUntilMs, recovered = 0 } = value;
  return (
    isCells(revealed) &&
    isCells(flags) &&
    isCells(detonated) &&
    START_AREA.every((cell) => revealed.includes(cell)) &&
    !revealed.some((cell) => minefield.includes(cell)) &&
    detonated.every((cell) => minefield.includes(cell)) &&
    !flags.some((cell) => revealed.includes(cell) || detonated.includes(cell)) &&
    Number.isSafeInteger(recoveryUntilMs) &&
    Number.isInteger(recovered) &&
    (recovered as number) >= 0 &&
    (recovered as number) <= detonated.length
  );
}

const isEmpty = (value: unknown) => Array.isArray(value) && value.length === 0;

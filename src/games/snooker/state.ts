import type { GameState, PlayerId } from "@/runtime/rules/state";
import type { ShotContact } from "../cue/recording";
import type { ShotResult } from "../cue/shot";
import type { Strike } from "../cue/strike";
import type { BallPosition } from "../cue/tablePhysics";
import { BLACK, type Hand, isColour, isRed, YELLOW } from "./snookerTable";

/** After this many legal shots in a row without a pot, the frame starts again. */
export const MAX_DRY = 18;

export const SNOOKER_CHOICES = [
  "accept",
  "again",
  "restore",
  "anywhere",
  "first",
  "second",
  "claim",
] as const;
export type SnookerChoice = (typeof SNOOKER_CHOICES)[number];

export const snookerReasons = [
  "scored",
  "safety",
  "no_contact",
  "wrong_first",
  "wrong_pot",
  "scratch",
  "touching_push",
  "illegal_snooker",
  "stalemate",
] as const;
export type SnookerReason = (typeof snookerReasons)[number];

/**
 * `red`: any red. `colour`: any colour, after a red. `clear`: the colours in their order, once the
 * reds are gone.
 */
export type BallOn = "red" | "colour" | "clear";

/** The position before a miss, which the opponent can restore. */
export interface SnookerRestore {
  balls: BallPosition[];
  on: BallOn;
  colourOn: number;
}

export interface SnookerShot extends Omit<ShotResult, "balls" | "contacts"> {
  shooter: PlayerId;
  /** Missing in older saves. */
  contacts?: ShotContact[] | undefined;
  /** The `moveSeq` after the shot. */
  seq: number;
  reason: SnookerReason;
  points: number;
  /** The points that the opponent gets for a foul. */
  penalty: number;
  nominate: number | null;
  /** The ball on was missed although it could have been hit. */
  miss: boolean;
}

export interface SnookerState extends GameState {
  phase: "place" | "play" | "choice" | "finished";
  /** The seat that played the first shot of this frame. */
  openingSeat: 0 | 1;
  /**
   * `tieChooser` is drawn at random, and after a tie decides who plays first on the black:
   * `tieBreaker`.
   */
  tieChooser: PlayerId;
  tieBreaker: PlayerId | null;
  /** Consecutive legal shots without a pot. */
  dryVisits: number;
  balls: BallPosition[];
  on: BallOn;
  /** The next colour in order, once all reds are gone. */
  colourOn: number;
  hand: Hand | null;
  choices: SnookerChoice[];
  scores: [number, number];
  visitBreak: number;
  freeBall: boolean;
  /**
   * Consecutive misses from the same position, and the latest of them with a ball on in full view.
   */
  misses: number;
  fullMisses: number;
  /** A tied frame is being decided: only the black is left. */
  tieBlack: boolean;
  restore: SnookerRestore | null;
  lastShot: SnookerShot | null;
  endReason: "frame_score" | "three_misses" | "resign" | null;
  /** The balls on, and those that can be nominated. Both are derived after each move. */
  targets: number[];
  nominations: number[];
}

export type ShotMove = Strike & { type: "shot"; nominate: number | null };
export type ChoiceMove = { type: "choice"; option: SnookerChoice };

/** A larger lead can't be caught up with the black alone. */
const BLACK_LEAD = 7;

export const seatOfTurn = ({ players, turn }: SnookerState) => (turn === players[1] ? 1 : 0);

/** The lead of the player to move, negative if behind. */
export function leadOf(state: SnookerState): number {
  const seat = seatOfTurn(state);
  return state.scores[seat] - state.scores[1 - seat]!;
}

export const onlyBlackLeft = ({ on, colourOn }: Pick<SnookerState, "on" | "colourOn">) =>
  on === "clear" && colourOn === BLACK;

export const isDecided = (lead: number) => Math.abs(lead) > BLACK_LEAD;

/** The balls on, sorted by id. */
export function targetsOf({
  balls,
  on,
  colourOn,
}: Pick<SnookerState, "balls" | "on" | "colourOn">): number[] {
  const isOn = on === "red" ? isRed : on === "colour" ? isColour : (id: number) => id === colourOn;
  return idsOf(balls).filter(isOn);
}

/** Updates the fields that follow from the position. */
export function deriveSnookerFields(state: SnookerState): SnookerState {
  const { phase, balls, on, freeBall } = state;
  if (phase !== "place" && phase !== "play") return { ...state, targets: [], nominations: [] };
  const targets = targetsOf(state);
  const others = idsOf(balls).filter((id) => id !== 0 && !targets.includes(id));
  const nominations = on === "colour" ? targets : freeBall ? others : [];
  const isLast = phase === "play" && onlyBlackLeft(state);
  const mayClaim = isLast && leadOf(state) > BLACK_LEAD;
  const choices = isLast ? (mayClaim ? (["claim"] as const) : []) : state.choices;
  return { ...state, targets, nominations: [...nominations], choices: [...choices] };
}

const idsOf = (balls: readonly BallPosition[]) =>
  balls.map(([id]) => id).sort((one, other) => one - other);

export function nextBallOn(balls: readonly BallPosition[]): Pick<SnookerState, "on" | "colourOn"> {
  const ids = idsOf(balls);
  if (ids.some(isRed)) return { on: "red", colourOn: YELLOW };
  return { on: "clear", colourOn: ids.find(isColour) ?? BLACK };
}

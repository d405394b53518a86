import type { GameState, PlayerId } from "@/runtime/rules/state";
import type { BallPosition } from "../cue/approach";
import type { ShotContact } from "../cue/recording";
import type { ShotResult } from "../cue/shot";
import type { Strike } from "../cue/strike";
import { BLACK, type Hand, isColour, isRed, YELLOW } from "./snookerTable";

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

/** Any red; after it any colour; in the end the colours in their order. */
export type BallOn = "red" | "colour" | "clear";

/** The position before a miss, which can be played again. */
export interface SnookerRestore {
  balls: BallPosition[];
  on: BallOn;
  colourOn: number;
}

/** The last shot, as the table plays it again and puts it into words. */
export interface SnookerShot extends Omit<ShotResult, "balls" | "contacts"> {
  shooter: PlayerId;
  /** Missing in older saves. */
  contacts?: ShotContact[] | undefined;
  /** The state's `moveSeq` after it. */
  seq: number;
  reason: SnookerReason;
  points: number;
  /** What the other player gets for a foul. */
  penalty: number;
  nominate: number | null;
  /** The foul was one that could have been avoided. */
  miss: boolean;
}

export interface SnookerState extends GameState {
  phase: "place" | "play" | "choice" | "finished";
  /** Who broke off this frame. */
  openingSeat: 0 | 1;
  /** Chance decides who chooses if the frame ends level, and that player who plays first then. */
  tieChooser: PlayerId;
  tieBreaker: PlayerId | null;
  /** Legal shots in a row in which nothing fell. */
  dryVisits: number;
  balls: BallPosition[];
  on: BallOn;
  /** The colour whose turn it is once all reds have gone. */
  colourOn: number;
  hand: Hand | null;
  choices: SnookerChoice[];
  scores: [number, number];
  /** Points of the visit that goes on. */
  visitBreak: number;
  freeBall: boolean;
  /** Misses in a row that were played again, and those with a ball on in full view. */
  misses: number;
  fullMisses: number;
  /** Only the black is left, on its spot, to decide a level frame. */
  tieBlack: boolean;
  restore: SnookerRestore | null;
  lastShot: SnookerShot | null;
  endReason: "frame_score" | "three_misses" | "resign" | null;
  /** Worked out after every change: the balls on, and those that can be named. */
  targets: number[];
  nominations: number[];
}

export type ShotMove = Strike & { type: "shot"; nominate: number | null };
export type ChoiceMove = { type: "choice"; option: SnookerChoice };

/** A lead that one black can't make good. */
const BLACK_LEAD = 7;

export const seatOfTurn = ({ players, turn }: SnookerState) => (turn === players[1] ? 1 : 0);

/** By how much the player on turn leads. */
export function leadOf(state: SnookerState): number {
  const seat = seatOfTurn(state);
  return state.scores[seat] - state.scores[1 - seat]!;
}

export const onlyBlackLeft = ({ on, colourOn }: Pick<SnookerState, "on" | "colourOn">) =>
  on === "clear" && colourOn === BLACK;

export const isDecided = (lead: number) => Math.abs(lead) > BLACK_LEAD;

/** The balls on, by id. */
export function targetsOf({
  balls,
  on,
  colourOn,
}: Pick<SnookerState, "balls" | "on" | "colourOn">): number[] {
  const isOn = on === "red" ? isRed : on === "colour" ? isColour : (id: number) => id === colourOn;
  return idsOf(balls).filter(isOn);
}

/** Works out anew what follows from the position. */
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

/** The next ball on, once a visit is over. */
export function nextBallOn(balls: readonly BallPosition[]): Pick<SnookerState, "on" | "colourOn"> {
  const ids = idsOf(balls);
  if (ids.some(isRed)) return { on: "red", colourOn: YELLOW };
  return { on: "clear", colourOn: ids.find(isColour) ?? BLACK };
}

import { afterPaintOrHidden } from "@/core/defer/afterPaintOrHidden";
import type { IntentAnswer, StateMeta } from "@/runtime/contract";
import type { GameMove, PlayerId } from "@/runtime/rules/state";
import type { BoardModule } from "@/runtime/table/boardModule";
import type { CueState } from "./cueState";
import type { DockShot } from "./dock";
import type { CueTableScene } from "./scene";
import type { ShotsAhead } from "./shotsAhead";
import type { Place } from "./units";

/** A shot that waits to be sent. It is dropped if the table has changed since the player aimed. */
interface AimedShot {
  shot: GameMove;
  actor: PlayerId;
  /** The `moveSeq` that the state must have when the shot is sent. */
  seq: number;
  /** Where the cue ball is placed first; null if it isn't in hand. */
  place: Place | null;
}

/**
 * The stages from one aim to the next, in order. If the cue ball is in hand, a strike sends two
 * moves: its placement, then the shot. `shot` is set until the shot has been sent.
 */
export type Stage<State extends CueState> =
  /**
   * The dock is ready for the next strike. `isShown` is false for one frame after the balls come to
   * rest.
   */
  | { name: "aiming"; isShown: boolean }
  /** The cue is moving, and nothing has been sent yet. */
  | { name: "striking"; shot: AimedShot }
  /**
   * A move is being sent. If this device is the referee, the new state arrives within the same
   * task.
   */
  | { name: "sending"; shot: AimedShot | null }
  /**
   * The new state has arrived. It is applied in the next frame, because the move has filled this
   * one.
   */
  | { name: "arriving"; shot: AimedShot | null; state: State; meta: StateMeta }
  /**
   * The shot waits for its placement. `isSettled`: the placement has been accepted or has failed.
   */
  | { name: "waiting"; shot: AimedShot; isSettled: boolean }
  /** A shot is animated, and the dock still shows its strike. */
  | { name: "scattering" };

export interface StagedTable<State extends CueState>
  extends BoardModule<State, CueTableScene<State>> {
  /** Changed only by `enterStage`. */
  stage: Stage<State>;
  leaveStage: () => void;
  struckAt: number;
  readonly shotsAhead: ShotsAhead | null;
  canEdit(): boolean;
  /** Applies a state at once. `handleState` may delay it by a frame. */
  takeState(state: State, meta: StateMeta): void;
  /** Sets up the strike that follows the current shot. */
  aimNext(): void;
  /** Resets the dock for a new position. */
  aimAnew(state: State): void;
}

/** After this time, the busiest part of a shot is over. */
const SCATTERED_MS = 1000;
/**
 * Without animation, the next strike is ready so soon that the second tap of a double tap would
 * play it.
 */
const DOUBLE_TAP_MS = 400;

export const AIMING = { name: "aiming", isShown: true } as const;

/** All changes of the stage go through here. Cancels the timer of the previous stage. */
export function enterStage<State extends CueState>(
  table: StagedTable<State>,
  stage: Stage<State>,
): void {
  table.leaveStage();
  table.stage = stage;
  table.leaveStage = startTimer(table, stage);
}

/** Starts the timer that leads to the next stage. Returns a function that cancels it. */
function startTimer<State extends CueState>(
  table: StagedTable<State>,
  stage: Stage<State>,
): () => void {
  switch (stage.name) {
    case "aiming":
      return stage.isShown ? () => {} : table.later(afterPaintOrHidden, () => table.showHints());
    case "striking":
      return table.later(afterPaintOrHidden, () => sendStrike(table, stage.shot));
    case "arriving":
      return table.later(afterPaintOrHidden, () => {
        takeArrival(table);
        // Not in `takeArrival`: that also runs when a newer state arrives, which may make the shot
        // invalid.
        playShot(table);
      });
    case "waiting":
      // In the next frame, because handling the placement has filled this one.
      return table.later(afterPaintOrHidden, () => playShot(table));
    case "scattering":
      // Doesn't wait for the animation to end.
      return table.later(SCATTERED_MS, () => table.aimNext());
    case "sending":
      return () => {};
  }
}

export const awaitedShot = <State extends CueState>(stage: Stage<State>): AimedShot | null =>
  "shot" in stage ? stage.shot : null;

/**
 * Moves the cue at once, and sends the shot after the next paint: on the referee's device,
 * simulating the first shots takes longer than a frame. If the cue ball is in hand, its placement
 * is sent first.
 */
export function strike<State extends CueState>(
  table: StagedTable<State>,
  { place, shot, power }: DockShot,
): void {
  const { state, scene } = table;
  if (!state || state.turn === null || !table.canEdit() || !table.guardTap(state)) return;
  const now = performance.now();
  if (now - table.struckAt < DOUBLE_TAP_MS) return;
  table.struckAt = now;
  scene?.release(power);
  table.shotsAhead?.prepare(power);
  const seq = state.moveSeq + (place ? 1 : 0);
  enterStage(table, { name: "striking", shot: { shot, actor: state.turn, seq, place } });
}

function sendStrike<State extends CueState>(table: StagedTable<State>, shot: AimedShot): void {
  const { place, actor, seq } = shot;
  const { turn, moveSeq } = table.state!;
  if (place && actor === turn && seq === moveSeq + 1) {
    const [x, y] = place;
    if (!sendMove(table, { type: "place", x, y }, shot)) enterStage(table, AIMING);
  } else {
    enterStage(table, { name: "waiting", shot, isSettled: true });
    playShot(table);
  }
}

/** `next` is the shot to send after this move. */
function sendMove<State extends CueState>(
  table: StagedTable<State>,
  move: GameMove,
  next: AimedShot | null,
): boolean {
  const sending = { name: "sending", shot: next } as const;
  enterStage(table, sending);
  const isSent = table.play(move);
  // If the state hasn't arrived within this task, this device isn't the referee, and the answer
  // will take a while.
  queueMicrotask(() => {
    if (table.stage !== sending) return;
    enterStage(table, stageAfter(next));
    table.refreshPresentation();
  });
  return isSent;
}

/**
 * After the last move, the dock can't change the strike, although the stage is `AIMING`: the table
 * is locked until the move is answered.
 */
const stageAfter = (next: AimedShot | null) =>
  next ? ({ name: "waiting", shot: next, isSettled: false } as const) : AIMING;

/** Applies a state that is waiting for its frame. */
export function takeArrival<State extends CueState>(table: StagedTable<State>): void {
  const { stage } = table;
  if (stage.name !== "arriving") return;
  enterStage(table, stageAfter(stage.shot));
  table.takeState(stage.state, stage.meta);
}

/** Sends the waiting shot if the table is still as the player aimed. Drops it otherwise. */
function playShot<State extends CueState>(table: StagedTable<State>): void {
  const { stage, state } = table;
  if (stage.name !== "waiting" || !state || table.pending) return;
  const { shot, isSettled } = stage;
  if (state.moveSeq < shot.seq && !isSettled) return;
  const { isDelayed } = table;
  if (isAsAimed(table, shot, state) && sendMove(table, shot.shot, null)) {
    table.isLate = isDelayed;
    return;
  }
  enterStage(table, AIMING);
  table.scene?.clearPending();
  table.aimAnew(state);
  table.repaint();
}

function isAsAimed<State extends CueState>(
  table: StagedTable<State>,
  { seq, actor, place }: AimedShot,
  { moveSeq, turn, phase, balls }: State,
): boolean {
  const white = balls.find(([id]) => id === 0);
  return (
    moveSeq === seq &&
    turn === actor &&
    table.controls(actor) &&
    (phase === "break" || phase === "play") &&
    (!place || (white?.[1] === place[0] && white[2] === place[1]))
  );
}

/**
 * Called when a move is answered. Sends or drops the shot that waits for it, once the state is up
 * to date.
 */
export function settlePlace<State extends CueState>(
  table: StagedTable<State>,
  answer: IntentAnswer,
): void {
  const { stage, state, host } = table;
  const shot = awaitedShot(stage);
  // In the `arriving` stage, the timer continues by itself.
  if (!shot || !state || stage.name === "arriving") return;
  const goOn = () => {
    const isWaiting = table.stage.name === "waiting" && table.stage.shot === shot;
    if (isWaiting) enterStage(table, { name: "waiting", shot, isSettled: true });
  };
  // The placement was accepted, but its state hasn't arrived yet.
  const isAwaited = answer === "accepted" && state.moveSeq < shot.seq;
  if (isAwaited) host?.resync?.().then(goOn, goOn);
  else goOn();
}

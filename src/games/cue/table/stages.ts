import { onceSeen } from "@/core/defer/onceSeen";
import type { IntentAnswer, StateMeta } from "@/runtime/contract";
import type { GameMove, PlayerId } from "@/runtime/rules/state";
import type { BoardModule } from "@/runtime/table/boardModule";
import type { CueState } from "./cueState";
import type { DockShot } from "./dock";
import type { CueTableScene } from "./scene";
import type { ShotsAhead } from "./shotsAhead";
import type { Place } from "./units";

/** A shot as it was aimed. If the table has changed by the time it could be played, it is dropped. */
interface AimedShot {
  shot: GameMove;
  actor: PlayerId;
  /** The state's `moveSeq` from which it is played. */
  seq: number;
  /** Where the white is put before it; null where it lies already. */
  place: Place | null;
}

/**
 * What happens from one aim to the next, in this order. A strike with the white in hand sends two moves: its
 * place, and then the shot, which is `shot` until it is sent.
 */
export type Stage<State extends CueState> =
  /** The dock has the next strike. Not yet `isShown`: the balls have just come to rest, and a frame later it will be. */
  | { name: "aiming"; isShown: boolean }
  /** The cue moves, and nothing has been sent yet. */
  | { name: "striking"; shot: AimedShot }
  /** A move is sent in this very task: where this device referees, its state comes before the task ends. */
  | { name: "sending"; shot: AimedShot | null }
  /** That state waits for the next frame, because the move has filled this one. */
  | { name: "arriving"; shot: AimedShot | null; state: State; meta: StateMeta }
  /** The white's place has been sent. `isSettled`: by now it lies there, or never will. */
  | { name: "waiting"; shot: AimedShot; isSettled: boolean }
  /** A shot is shown, and the dock still has its strike. */
  | { name: "scattering" };

/** What the stages need of their table. */
export interface StagedTable<State extends CueState>
  extends BoardModule<State, CueTableScene<State>> {
  /** Only `enterStage` changes these two. */
  stage: Stage<State>;
  leaveStage: () => void;
  struckAt: number;
  readonly shotsAhead: ShotsAhead | null;
  canEdit(): boolean;
  /** Shows a state that has this frame for itself. */
  takeState(state: State, meta: StateMeta): void;
  /** Sets up the strike after the shot that is shown. */
  aimNext(): void;
  /** Sets up a strike at another position. */
  aimAnew(state: State): void;
}

/** By then, all that happens at the beginning of a shot has happened. */
const SCATTERED_MS = 1000;
/** Where nothing moves, the next strike is ready before the second half of a double tap. */
const DOUBLE_TAP_MS = 400;

export const AIMING = { name: "aiming", isShown: true } as const;

/** The only way into a stage, and out of the one before, whose timer is cancelled. */
export function enterStage<State extends CueState>(
  table: StagedTable<State>,
  stage: Stage<State>,
): void {
  table.leaveStage();
  table.stage = stage;
  table.leaveStage = startTimer(table, stage);
}

/** What a stage leads to by itself, after a frame or a while. Returns a function that cancels it. */
function startTimer<State extends CueState>(
  table: StagedTable<State>,
  stage: Stage<State>,
): () => void {
  switch (stage.name) {
    case "aiming":
      return stage.isShown ? () => {} : table.later(onceSeen, () => table.showHints());
    case "striking":
      return table.later(onceSeen, () => sendStrike(table, stage.shot));
    case "arriving":
      return table.later(onceSeen, () => {
        takeArrival(table);
        // Only here: a newer state may have changed what the shot was aimed for.
        playShot(table);
      });
    case "waiting":
      // In a frame of its own: what came of placing the white has filled this one.
      return table.later(onceSeen, () => playShot(table));
    case "scattering":
      // Whatever becomes of the picture, the next strike can be set up.
      return table.later(SCATTERED_MS, () => table.aimNext());
    case "sending":
      return () => {};
  }
}

/** The shot that is still to be played. */
export const awaitedShot = <State extends CueState>(stage: Stage<State>): AimedShot | null =>
  "shot" in stage ? stage.shot : null;

/**
 * The cue goes at once: where this device referees, the first shots take longer than a frame. With the
 * white in hand, its place is sent before the shot.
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

/** `next` is the shot that follows the move. */
function sendMove<State extends CueState>(
  table: StagedTable<State>,
  move: GameMove,
  next: AimedShot | null,
): boolean {
  const sending = { name: "sending", shot: next } as const;
  enterStage(table, sending);
  const isSent = table.play(move);
  // By then its state has come, or will take its time.
  queueMicrotask(() => {
    if (table.stage === sending) enterStage(table, stageAfter(next));
  });
  return isSent;
}

/** Once a move is out, the table's own lock keeps the strike as it is. */
const stageAfter = (next: AimedShot | null) =>
  next ? ({ name: "waiting", shot: next, isSettled: false } as const) : AIMING;

/** Shows a state that still waits for its frame. */
export function takeArrival<State extends CueState>(table: StagedTable<State>): void {
  const { stage } = table;
  if (stage.name !== "arriving") return;
  enterStage(table, stageAfter(stage.shot));
  table.takeState(stage.state, stage.meta);
}

/** Plays the shot that waits, if the table is as it was aimed for; else drops it. */
function playShot<State extends CueState>(table: StagedTable<State>): void {
  const { stage, state } = table;
  if (stage.name !== "waiting" || !state || table.pending) return;
  const { shot, isSettled } = stage;
  if (state.moveSeq < shot.seq && !isSettled) return;
  if (isAsAimed(table, shot, state) && sendMove(table, shot.shot, null)) return;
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

/** The white's placing has been answered: its shot is played, or dropped, as soon as its state is there. */
export function settlePlace<State extends CueState>(
  table: StagedTable<State>,
  answer: IntentAnswer,
): void {
  const { stage, state, host } = table;
  const shot = awaitedShot(stage);
  // A state that waits for its frame goes on by itself.
  if (!shot || !state || stage.name === "arriving") return;
  const goOn = () => {
    const isWaiting = table.stage.name === "waiting" && table.stage.shot === shot;
    if (isWaiting) enterStage(table, { name: "waiting", shot, isSettled: true });
  };
  // The white may have been put down although its state has not come.
  const isAwaited = answer === "accepted" && state.moveSeq < shot.seq;
  if (isAwaited) host?.resync?.().then(goOn, goOn);
  else goOn();
}

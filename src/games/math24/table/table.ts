/*
 * Runs the table for one device: it keeps the player's unfinished work as a draft, turns taps into
 * draft steps and moves, and decides when a new state may replace what is shown. Taps on cards and
 * buttons pass through mayTap, and draft changes end in change, which repaints. Incoming states
 * reach handleState, which keeps the draft, restores another or starts a reveal. During a reveal
 * the state is already that of the next round while the draft still shows the old cards, so solver
 * returns null until endReveal has caught up.
 */
import "@/runtime/table/styles/dock.css";
import type { GameEvent, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import { attempt } from "@/runtime/table/table";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { encodeProgram, finishedPiece, formatFraction, isOperator } from "../arithmetic";
import {
  combineChosen,
  type Draft,
  pickCard,
  readDraftSteps,
  startDraft,
  stepsOfAnswer,
  swapChosen,
  undoStep,
} from "../draft";
import type { Math24State } from "../rules";
import type { Math24SoloState } from "../session";
import { DOCK_HTML, prepareDock, updateDock } from "./dock";
import { ARENA, slotRect } from "./layout";
import { handLine, present, REVEAL_MS } from "./presentation";
import { reviewHtml } from "./review";
import { type ArenaView, Math24ArenaScene } from "./scene";
import { STYLES } from "./styles";
import { isSolo, type Math24Table, stageOf } from "./words";

const VOLUME = 0.42;

export class Math24Module
  extends BoardModule<Math24State, Math24ArenaScene>
  implements Math24Table
{
  /**
   * Has no cards until the first state arrives. Updates replace the object instead of editing it,
   * because change and the scene detect changes by reference.
   */
  draft: Draft = startDraft([]);
  /**
   * True between the first and the second tap on pass. A change to the draft clears it.
   */
  passArmed = false;
  /**
   * The latest round that the player's submission closed without a move from this device, as when
   * time runs out.
   */
  missedRound: number | null = null;
  private announcedRound = 0;
  /** Cancels the timer that ends the reveal; null if no reveal is running. */
  private cancelRevealEnd: (() => void) | null = null;
  /** The player whose draft is shown. */
  private owner: PlayerId | null = null;
  /** The last round for which this device sent an answer or a pass. */
  private sentRound: number | null = null;

  shellConfig(): ShellConfig {
    return {
      boardWidth: ARENA.width,
      boardHeight: ARENA.height,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("combine", "lock", "round", "win", "lose", "tie", "urgent"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      dockHtml: DOCK_HTML,
      extraCss: STYLES,
      urgentMs: 8000,
      toastMs: 2600,
    };
  }

  createScene(): Math24ArenaScene {
    return new Math24ArenaScene((id) => this.pick(id), this.fmt());
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    this.els.hud?.classList.add("m24-hud");
    prepareDock(this);
    // Numbers the targets by row, two to a row: row 1, column 0 is card 2. updateTargets uses the
    // inverse, so the two must agree.
    this.addTargets("ui.a11y.targets", (row, column) => this.pick(2 * row + column));
  }

  get isRevealing(): boolean {
    // The cancel function doubles as the flag, so it must be set to null as soon as the reveal
    // ends.
    return this.cancelRevealEnd !== null;
  }

  solver({ phase, turn, submitted }: Math24State): PlayerId | null {
    const player = this.actingSeat(turn);
    // Compares with false exactly, so a player without an entry in `submitted` owes nothing.
    const owes = player !== null && submitted[player] === false && phase !== FINISHED_PHASE;
    return owes && !this.pending && !this.isRevealing ? player : null;
  }

  /**
   * Depends on the round and the player's own submission, so an answer from the rival leaves it
   * equal.
   */
  override ownMoves({ round, submitted }: Math24State, player: PlayerId): unknown {
    return [round, submitted[player]];
  }

  private pick(id: number): void {
    // Both the scene and the screen-reader targets call this, so an id whose card was combined
    // away is ignored here as well.
    if (!this.mayTap() || !this.draft.tiles.some((tile) => tile.id === id)) return;
    this.clearNotice();
    attempt(() => this.host?.haptic("light"));
    this.change(pickCard(this.draft, id));
  }

  /** `turn` doesn't matter here: everybody who hasn't submitted yet may act. */
  private mayTap(): boolean {
    const { state } = this;
    const player = state && this.solver(state);
    // The player is passed as the turn, since both may act at once. The assertion holds because
    // `player` is null if there is no state.
    return player !== null && this.guardTap({ phase: state!.phase, turn: player });
  }

  override handleClick(target: Element): void {
    const { state } = this;
    // The closest ancestor counts, so a tap on something inside a button works. Actions not listed
    // below, such as close-sheet, go to the base class.
    const { action, op } = target.closest<HTMLElement>("[data-action]")?.dataset ?? {};
    if (!state) return;
    if (action === "review") this.showSheet(reviewHtml(this, state));
    else if (action === "pass") this.pass(state);
    else if (action === "op") this.combine(op);
    else if (action === "undo") this.redraft(undoStep);
    else if (action === "reset") this.redraft(({ hand }) => startDraft(hand));
    else if (action === "swap") this.redraft(swapChosen);
    else if (action === "submit") this.submit(state);
    else super.handleClick(target);
  }

  private combine(op: unknown): void {
    if (!this.mayTap() || !isOperator(op) || this.draft.selected.length < 2) return;
    const draft = combineChosen(this.draft, op);
    // No draft comes back for a division by zero. The old draft stays, with its selection, so the
    // player can swap or choose another operator.
    if (!draft) {
      this.showError("errors.divide_zero", "math");
      return;
    }
    this.cueSfx("sfx-combine", VOLUME);
    attempt(() => this.host?.haptic(finishedPiece(draft.tiles) ? "success" : "light"));
    this.change(draft);
  }

  private redraft(next: (draft: Draft) => Draft): void {
    // The caller passes a function, so the current draft is read after the check. Undo, reset and
    // swap share this one guard.
    if (this.mayTap()) this.change(next(this.draft));
  }

  private change(draft: Draft): void {
    const { state, draft: before } = this;
    this.passArmed = false;
    this.draft = draft;
    this.repaint();
    // In solo play the draft is saved, so that the run can continue after a reload.
    if (isSolo(this) && draft.steps !== before.steps) {
      // Steps are compared by reference, so a change that keeps the same array, such as one of the
      // selection alone, isn't saved.
      this.send({ type: "draft", round: state!.round, steps: draft.steps });
    }
  }

  private submit({ round }: Math24State): void {
    const finished = finishedPiece(this.draft.tiles);
    if (!finished || !this.mayTap()) return;
    this.passArmed = false;
    // In the tests, 6 ÷ (1 − (3 ÷ 4)) from the hand 1, 3, 4, 6 becomes 6071.
    const program = encodeProgram(finished.tokens);
    // The round is noted if play takes the move. handleState needs this to tell a sent answer from
    // time that ran out.
    if (this.play({ type: "answer", program, round })) this.sentRound = round;
    this.cueSfx("sfx-lock", VOLUME);
  }

  /**
   * The first tap asks for confirmation, the second one passes. In solo play the same button then
   * starts the next puzzle.
   */
  private pass(state: Math24State): void {
    const { round } = state;
    // Must come before mayTap, which refuses a player who has already submitted.
    if (isSolo(this) && stageOf(this, state) === "done") {
      this.play({ type: "next", round });
    } else if (this.mayTap()) {
      const isSure = this.passArmed;
      this.passArmed = !isSure;
      if (!isSure) this.repaint();
      else if (this.play({ type: "pass", round })) this.sentRound = round;
    }
  }

  override handleState(state: Math24State, meta: StateMeta): void {
    // The comparisons below need the previous state, so super.handleState is called last.
    const { state: before } = this;
    const player = this.actingSeat(state.turn);
    const isStale = state.round !== before?.round || player !== this.owner;
    this.owner = player;
    // Counts the actions since the last state. One is the normal case; a jump means that this
    // device missed some, so the draft can't be carried over.
    const actions = state.moveSeq - (before?.moveSeq ?? 0);
    const played = state.rounds.length - (before?.rounds.length ?? 0);
    // If both players time out, the second pass ends the round and resets `submitted`, so a
    // finished round counts as submitted, too.
    const isIn = player !== null && (played > 0 || state.submitted[player] === true);
    // The player was still open before and is in now, but this device sent nothing for that round.
    if (isIn && before?.submitted[player] === false && this.sentRound !== before.round) {
      this.missedRound = before.round;
    }
    // A reveal needs exactly one finished round since the last state. It takes priority over the
    // stale check, because the round has usually moved on and the old cards should stay for now. A
    // rival's action during the reveal adds no finished round, so neither branch runs and the
    // timer goes on.
    if (before && !isSolo(this) && actions > 0 && played === 1) {
      this.startReveal(state);
    } else if (isStale || (actions !== 0 && actions !== 1)) {
      this.stopReveal();
      this.draft = draftOf(state, this.owner);
      this.passArmed = false;
    }
    super.handleState(state, meta);
  }

  private startReveal({ phase }: Math24State): void {
    this.stopReveal();
    this.passArmed = false;
    // Clears the selection but keeps the tiles array, so the scene doesn't move the cards.
    this.draft = { ...this.draft, selected: [] };
    if (phase !== FINISHED_PHASE) this.cueSfx("sfx-round", VOLUME);
    // Set after stopReveal, so at most one timer runs at a time.
    this.cancelRevealEnd = this.later(REVEAL_MS, () => this.endReveal());
  }

  private stopReveal(): void {
    // Does nothing if no reveal is running, so callers needn't check.
    this.cancelRevealEnd?.();
    this.cancelRevealEnd = null;
  }

  private endReveal(): void {
    const { state } = this;
    // Must come before the repaint: while isRevealing is true, solver returns null and the board
    // would stay closed.
    this.stopReveal();
    if (!state) return;
    // After the last round, keep the player's cards on the board.
    if (state.phase !== FINISHED_PHASE) this.draft = draftOf(state, this.owner);
    this.repaint();
    // Releases what isMoving held back, such as the final sound after the last round.
    this.onBoardRest();
  }

  /** Delays the next round or the result until the reveal has ended. */
  override isMoving(): boolean {
    return this.isRevealing || super.isMoving();
  }

  override handleEvent(event: GameEvent): void {
    // If the match ends without a winner in the state, the reveal is dropped first, so that it
    // doesn't delay the handling below.
    if (event.type === "match.ended" && this.state?.winner === null) this.stopReveal();
    super.handleEvent(event);
  }

  override hintsFor(state: Math24State): ArenaView {
    const { hand, tiles, selected } = this.draft;
    // Hands the arrays on without copying, because the scene compares `tiles` by reference.
    return { hand, tiles, selected, isOpen: this.solver(state) !== null };
  }

  show(state: Math24State): void {
    this.updateTargets(state);
    updateDock(this, state);
    const hand = handLine(this, state);
    this.setBoardLabel(() => hand);
    // Speaks a hand once per round, although show can run many times. A new round is read out when
    // the player can solve it, not during the reveal.
    if (stageOf(this, state) === "solve" && state.round !== this.announcedRound) {
      this.announcedRound = state.round;
      this.speak(hand);
    }
  }

  describe(): TablePresentation<Math24State> {
    return present(this);
  }

  private updateTargets(state: Math24State): void {
    const { tiles, selected } = this.draft;
    const mayAct = this.solver(state) !== null;
    // All four targets stay in place. A card that was combined away is labelled as used and made
    // unavailable, so the rest keep their rows and columns.
    const targets = [0, 1, 2, 3].map((id) => {
      const tile = tiles.find((candidate) => candidate.id === id);
      const value = tile && formatFraction(tile.value, this.fmt());
      const selection = selected.includes(id) ? this.text("ui.selected") : "";
      // Without a selection the text may end in a space, which trim removes.
      const label = tile
        ? this.text("ui.a11y.tile", { value, selection }).trim()
        : this.text("ui.a11y.used");
      return {
        row: Math.floor(id / 2),
        col: id % 2,
        ...slotRect(id),
        label,
        available: mayAct && tile !== undefined,
      };
    });
    this.targets?.update(targets);
  }
}

/** Starts from the dealt cards, or restores the player's earlier work. */
function draftOf(state: Math24State, player: PlayerId | null): Draft {
  const { numbers, secret, soloSteps } = state as Math24State & Partial<Math24SoloState>;
  // The player's own answer takes priority over saved solo steps. The type check lets a program
  // encoded as 0 count and leaves out null and missing entries.
  const answer = player === null ? null : secret[player];
  const steps = typeof answer === "number" ? stepsOfAnswer(answer) : soloSteps;
  // If no steps can be read, the draft starts from the cards as dealt.
  return startDraft(numbers, readDraftSteps(steps, numbers) ?? []);
}

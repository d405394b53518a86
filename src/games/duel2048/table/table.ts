import { type Direction, isDirection } from "@/runtime/grid/directions";
import "@/runtime/table/styles/dock.css";
import type { GameEvent, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import type { GameMove } from "@/runtime/rules/state";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import { attempt, type RuleExample } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { GAME_COLORS } from "@/runtime/tokens";
import { CELLS, isSameBoard, slideBoard } from "../board";
import { carryPrivateBoard, type Duel2048State, racerOf } from "../state";
import { dockHtml, prepareDock, URGENT_MS, updateDock } from "./dock";
import { BOARD_SIZE } from "./layout";
import { milestoneList, practiceSheet } from "./practiceSheet";
import { type SlidePreview, staysAhead } from "./prediction";
import { present } from "./presentation";
import { Duel2048BoardScene } from "./scene";
import { STYLES } from "./styles";
import { boardLabel, isSolo, statusText, tileText } from "./words";

const BIG_MERGE = { race: 128, solo: 512 };
const ARROW_KEYS: Readonly<Record<string, Direction>> = {
  ArrowUp: "up",
  ArrowRight: "right",
  ArrowDown: "down",
  ArrowLeft: "left",
};

/** The table for races and solo games: the player's own board, and the results of both players. */
export class Duel2048Module extends BoardModule<Duel2048State, Duel2048BoardScene> {
  /** The slide that is shown but not confirmed yet. */
  private preview: SlidePreview | null = null;
  /** The state that is being handled confirms the previewed slide. */
  private isConfirming = false;
  /** The next slide, while the current one is being sent. Only the latest is kept. */
  private queued: Direction | null = null;
  private shownStatus = "";

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardClass: "d48-board",
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("slide", "merge", "win", "lose", "tie", "urgent"),
      seatColors: [GAME_COLORS.action, GAME_COLORS.brass],
      seatDark: [GAME_COLORS.actionEdge, GAME_COLORS.boardDark],
      dockHtml: dockHtml(isSolo(this)),
      extraCss: STYLES,
      toastMs: 2200,
      urgentMs: URGENT_MS,
    };
  }

  createScene(): Duel2048BoardScene {
    return new Duel2048BoardScene({
      onSwipe: (direction) => this.slide(direction),
      label: (value) => tileText(this, value),
      bigMerge: BIG_MERGE[isSolo(this) ? "solo" : "race"],
    });
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    prepareDock(this);
    const { board } = this.els;
    if (!board) return;
    board.tabIndex = 0;
    // The game uses the arrow keys, so screen readers must pass them on.
    board.setAttribute("role", "application");
    board.setAttribute("aria-label", this.text("ui.a11y.board"));
    board.addEventListener("pointerdown", () => board.focus({ preventScroll: true }));
    // The focus may be outside the table, for example on a button of the bar below it.
    this.listen(this.doc(), "keydown", (event) => this.handleKey(event as KeyboardEvent));
  }

  override ruleExamples(): readonly RuleExample[] {
    return milestoneList(this, this.state);
  }

  // Input

  get isSending(): boolean {
    return this.pending || this.preview !== null;
  }

  timeUp({ clock }: Duel2048State): boolean {
    return clock !== null && this.serverNow() >= clock.closesAtMs;
  }

  canSlide(state: Duel2048State): boolean {
    const { phase, myPlayer, privateBoard } = state;
    const isOwn = myPlayer !== null && this.controls(myPlayer) && privateBoard.length === CELLS;
    return isOwn && phase === "race" && !racerOf(state, myPlayer).finished && !this.timeUp(state);
  }

  override handleClick(target: Element): void {
    const { state } = this;
    const { direction, action, position } =
      target.closest<HTMLElement>("[data-direction], [data-action]")?.dataset ?? {};
    const practice = state?.soloPractice;
    if (isDirection(direction)) this.slide(direction);
    else if (!practice || !action?.startsWith("practice-")) super.handleClick(target);
    else if (action === "practice-open") this.showSheet(practiceSheet(this, practice));
    else if (action === "practice-exit") this.turnTo({ type: "practice-exit" });
    else {
      const chosen = position === undefined ? practice.active?.position : Number(position);
      this.turnTo({ type: "practice", position: chosen });
    }
  }

  /**
   * Enters or leaves a practice position. The focus returns to the board, so that the keys work at
   * once.
   */
  private turnTo(move: GameMove): void {
    this.closeSheet();
    this.play(move);
    this.focusGameplay();
  }

  private handleKey(event: KeyboardEvent): void {
    const { key, repeat, altKey, ctrlKey, metaKey } = event;
    const direction = ARROW_KEYS[key];
    if (!direction || altKey || ctrlKey || metaKey || this.overlayOpen()) return;
    event.preventDefault();
    if (!repeat) this.slide(direction);
  }

  private slide(direction: Direction): void {
    const { state } = this;
    if (!state || this.overlayOpen() || !this.canSlide(state)) return;
    if (this.isSending) {
      this.queued = direction;
      updateDock(this, state, this.queued);
      return;
    }
    const { privateBoard: from, myPlayer } = state;
    const { board, merges, moved } = slideBoard(from, direction);
    if (!moved) {
      this.scene?.nudge(direction);
      this.showError("errors.no_change");
      return;
    }
    // In solo games the answer arrives before the next frame, so no preview is needed.
    if (!isSolo(this)) {
      this.preview = { direction, from, moves: racerOf(state, myPlayer!).moves };
    }
    this.play({ type: "slide", direction }, (scene) => {
      if (this.preview) scene.preview(from, board, direction, merges);
    });
  }

  private slideQueued(): void {
    const { queued } = this;
    this.queued = null;
    if (queued) this.slide(queued);
  }

  // States from the referee

  override handleState(received: Duel2048State, meta: StateMeta): void {
    const { preview } = this;
    const me = this.state?.myPlayer ?? received.myPlayer;
    if (preview && me !== null && !staysAhead(preview, received, me)) this.preview = null;
    this.isConfirming = preview !== this.preview;
    super.handleState(carryPrivateBoard(this.state, received), meta);
    // If the state arrives before the slide's answer, the answer triggers the next slide.
    if (this.isConfirming && !this.pending) this.slideQueued();
  }

  override changeTo(state: Duel2048State, meta: StateMeta): StateChange {
    if (this.preview) return "repeated";
    // A public state may have counted this slide already, so `super` would call it a repetition.
    if (this.isConfirming) return "moved";
    const change = super.changeTo(state, meta);
    const shown = this.state?.privateBoard ?? [];
    return change === "repeated" && !isSameBoard(shown, state.privateBoard) ? "jumped" : change;
  }

  override handleEvent(event: GameEvent): void {
    if (event.type === "match.ended") {
      this.preview = null;
      this.queued = null;
    }
    super.handleEvent(event);
  }

  override ownMoves({ privateBoard }: Duel2048State): unknown {
    return privateBoard;
  }

  override showsAhead(): boolean {
    return this.preview !== null;
  }

  override onSettled(): void {
    // A preview that still exists now hasn't been confirmed by any state.
    if (this.preview !== null) this.takeBackMove();
    else this.slideQueued();
  }

  override takeBackMove(): void {
    this.preview = null;
    this.queued = null;
    super.takeBackMove();
    this.repaint();
  }

  // Display

  show(state: Duel2048State, change: StateChange): void {
    updateDock(this, state, this.queued);
    this.setBoardLabel(() => boardLabel(this, state));
    const { lastMove, myPlayer } = state;
    if (change !== "moved" || lastMove?.type !== "slide" || lastMove.player !== myPlayer) return;
    if (lastMove.merges) attempt(() => this.host?.haptic("success"));
  }

  override onPhaseClockTick(): void {
    const { state } = this;
    if (!state) return;
    updateDock(this, state, this.queued);
    const status = statusText(this, state);
    if (status !== this.shownStatus) this.refreshPresentation();
    this.shownStatus = status;
  }

  describe(): TablePresentation<Duel2048State> {
    return present(this);
  }
}

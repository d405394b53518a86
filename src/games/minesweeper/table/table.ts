/*
 * Connects the player's taps and the server's states with the scene and the dock. A tap goes
 * through `playCell`, which ignores it, queues it behind a pending move or passes it to `act` for
 * sending. States come in through `handleState`, which fills in known cells; `changeTo` then
 * classifies them, and `show` updates countdown, messages, dock and targets. The scene gets its
 * view from `hintsFor`. `tapped` serves both directions: it helps to stop double taps and marks
 * the cells that wait for an answer.
 */
import "@/runtime/table/styles/dock.css";
import { lateModule } from "@/core/defer/lateModule";
import type {
  HapticKind,
  ShellConfig,
  StateMeta,
  TableOutcome,
  TablePresentation,
} from "@/runtime/contract";
import { FINISHED_PHASE, type GameMove, type PlayerId } from "@/runtime/rules/state";
import { cellTargets } from "@/runtime/scene/cellTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import { attempt, type RuleExample } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { CELLS, type Cell, cellOf, SPOTS } from "../board";
import type { MinesweeperState } from "../state";
import { DOCK, prepareDock, updateDock } from "./dock";
import { finaleOf, type MinesweeperFinale } from "./finale";
import { BOARD_SIZE, GRID } from "./layout";
import { present, type SweepTable } from "./presentation";
import { type FieldHints, MinesweeperBoardScene } from "./scene";
import { STYLES } from "./styles";

const figures = lateModule(() => import("./figures"));

/** Update interval of the penalty countdown. */
const COUNTDOWN_MS = 200;
const NEWS_MS = 2800;
const NO_CELLS: ReadonlySet<Cell> = new Set();

export class MinesweeperModule
  extends BoardModule<MinesweeperState, MinesweeperBoardScene>
  implements SweepTable
{
  override ruleDrawings = figures;
  flagMode = false;
  news: string | null = null;
  /** The cell of the last move, and then those of queued taps. */
  private readonly tapped = new Set<Cell>();
  private cancelNewsEnd = () => {};
  /** Null if no countdown is running. */
  private stopCountdown: (() => void) | null = null;

  /**
   * The seat colours are the same as the two track colours in STYLES, so change them together.
   */
  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardLabelKey: "ui.a11y.board",
      boardClass: "ms-board",
      sfxFiles: soundFiles("reveal", "deny", "flag", "win", "lose", "tie", "urgent"),
      seatColors: ["#55d7e7", "#ff806d"],
      seatDark: ["#16728a", "#9a3e35"],
      urgentMs: 7000,
      dockHtml: DOCK,
      extraCss: STYLES,
    };
  }

  createScene(): MinesweeperBoardScene {
    return new MinesweeperBoardScene({
      onTap: (cell) => this.playCell(cell, this.flagMode),
      onFlag: (cell) => this.playCell(cell, true),
      formatDigit: this.fmt(),
    });
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    this.els.hud?.classList.add("ms-hud");
    prepareDock(this);
    this.addTargets("ui.a11y.cells", (row, col) =>
      this.playCell(cellOf({ row, col }), this.flagMode),
    );
  }

  get isAlone(): boolean {
    return this.host?.mode === "solo";
  }

  viewer(): PlayerId | null {
    return this.actingSeat();
  }

  /**
   * The public state has an empty `privateBoard`, so a spectator's state fails the length check.
   */
  mayDig(state: MinesweeperState): boolean {
    const isOpen = state.phase === "race" && state.privateBoard.length === CELLS.length;
    return isOpen && !this.isRecovering(state) && this.controls(this.viewer());
  }

  /**
   * Stays true after the time has run out, until a state without `recoveryPending` arrives.
   * Reaching 0 in `penaltyLeftMs` merely allows the `recover` move.
   */
  isRecovering({ phase, myStats }: MinesweeperState): boolean {
    return phase === "race" && myStats.recoveryPending;
  }

  /**
   * With an end at 10000, a server time of 9800 gives 200 and one of 10300 gives 0. Without a
   * state the result is 0 too.
   */
  penaltyLeftMs(): number {
    return Math.max(0, (this.state?.myStats.recoveryUntilMs ?? 0) - this.serverNow());
  }

  finale(state: MinesweeperState): MinesweeperFinale | null {
    return finaleOf(state, this.viewer(), this.isAlone);
  }

  /**
   * Lists what the player's own moves change. A rival's move leaves these values alone, so it
   * can't pass for a move of this player whose answer was lost.
   */
  override ownMoves({ ready, privateBoard, myStats }: MinesweeperState, player: PlayerId): unknown {
    return [ready[player], myStats.recoveryPending, privateBoard];
  }

  /** Opens or flags the cell; a flagged cell is always unflagged. */
  playCell(cell: Cell, marks: boolean): void {
    const { state } = this;
    if (!state || this.overlayOpen()) return;
    if (state.phase === "ready") this.showError("errors.not_started", "turn");
    if (!this.mayDig(state)) return;
    const view = state.privateBoard[cell];
    if (view !== "covered" && view !== "flag") return;
    // The first entry is the cell played last. If the answer to an unflagging tap comes quickly,
    // the second tap of a double tap finds a covered cell and would open it without this
    // comparison.
    const [played] = this.tapped;
    // A double tap on a flag only removes it.
    if (!marks && cell === played && this.endsDoubleTap()) return;
    // When a queued tap is played, the flag that it should remove may be gone: don't open the cell.
    const isAsSeen = () => marks || this.state?.privateBoard[cell] === view;
    // If the tap has to wait, the callback later runs the whole method again with the state of
    // that time. Take two taps on a flag: the second is queued with `view` as `flag`, finds
    // `covered` after the first answer and is dropped.
    if (this.keepTap(() => isAsSeen() && this.playCell(cell, marks))) {
      this.tapped.add(cell);
      this.showHints();
      return;
    }
    // A set keeps the old position of a value that is added again, so it is emptied first to put
    // this cell at the front.
    this.tapped.clear();
    this.tapped.add(cell);
    const type = marks || view === "flag" ? "toggle_flag" : "reveal";
    // In solo play with 10 mines, an 11th flag is refused with a message and nothing is sent.
    // Removing a flag still works, because then `view` isn't `covered`.
    const isFull = this.isAlone && state.myStats.flags >= state.mineCount;
    if (isFull && type === "toggle_flag" && view === "covered") {
      this.showNews(this.text("ui.guidance.limit.short"));
      this.repaint();
      return;
    }
    this.act({ type, ...SPOTS[cell] }, type === "reveal" ? "medium" : "light");
  }

  override handleClick(target: Element): void {
    const { state } = this;
    const action = target.closest<HTMLElement>("[data-action]")?.dataset.action;
    if (!state || this.overlayOpen()) {
      super.handleClick(target);
    } else if (action === "ready") {
      if (state.phase === "ready") this.act({ type: "ready" }, "light");
    } else if (action === "recover") {
      // Both checks are needed: `recoveryPending` remains set after the time is over, and the time
      // left is also 0 when there is no penalty.
      if (this.isRecovering(state) && this.penaltyLeftMs() === 0) {
        this.act({ type: "recover" }, "medium");
      }
    } else if (action === "flag-mode") {
      if (!this.mayDig(state)) return;
      this.flagMode = !this.flagMode;
      this.showNews(this.text(this.flagMode ? "ui.flagModeOn" : "ui.flagModeOff"));
      this.repaint();
    } else {
      super.handleClick(target);
    }
  }

  private act(move: GameMove, haptic: HapticKind): boolean {
    const { state } = this;
    if (!state || this.viewer() === null || !this.send(move)) return false;
    attempt(() => this.host?.haptic(haptic));
    if (this.state === state) this.repaint();
    return true;
  }

  override handleState(state: MinesweeperState, meta: StateMeta): void {
    super.handleState(keepPrivateBoard(this.state, state), meta);
  }

  /**
   * Online, the viewer's own move can arrive twice with the same `moveSeq`: first in the public
   * state, which hides its cell, then in full. Treats the full one as the move.
   */
  override changeTo(state: MinesweeperState, meta: StateMeta): StateChange {
    const change = super.changeTo(state, meta);
    // Suppose the public state of move 5 is held, without an outcome. The full state of move 5
    // then counts as `moved`, so it is animated and announced. Once it is held, the outcome is
    // known and further copies stay `repeated`.
    const isNews = !!state.lastMove?.outcome && !this.state?.lastMove?.outcome;
    return change === "repeated" && isNews ? "moved" : change;
  }

  /**
   * `tapped` outlives the answer, because the double-tap check still needs its first cell. It is
   * therefore passed on only while a move is pending.
   */
  override hintsFor(state: MinesweeperState): FieldHints {
    return {
      board: state.privateBoard,
      sent: this.pending ? this.tapped : NO_CELLS,
      canAct: this.mayDig(state),
      flagMode: this.flagMode,
      recovering: this.isRecovering(state),
      finale: this.finale(state),
    };
  }

  show(state: MinesweeperState, change: StateChange, before: MinesweeperState | null): void {
    // Both this call and the announcement can set news, so they come before the dock is updated.
    this.watchPenalty(state, before);
    if (change === "moved" && state.lastMove?.player === this.viewer()) this.announceOwnMove(state);
    updateDock(this, state);
    this.updateTargets(state);
    // With players 1 and 2, player 2 gets index 1. A viewer without a seat isn't found, and -1
    // becomes 0, the first seat.
    this.setTurnColor(Math.max(0, state.players.indexOf(this.viewer() ?? 0)), this.mayDig(state));
  }

  describe(): TablePresentation<MinesweeperState> {
    return present(this);
  }

  /** In solo play, clearing the field is celebrated like a win. */
  override finishedStandings(state: MinesweeperState): TableOutcome | null {
    if (!this.isAlone) return super.finishedStandings(state);
    return state.endReason === "solo_cleared" ? { ranking: state.players } : null;
  }

  override ruleExamples(): RuleExample[] {
    const figure = figures.get()?.lessonFigure(this.fmt());
    return figure ? [{ figure, caption: this.text("ui.lesson") }] : [];
  }

  private watchPenalty(state: MinesweeperState, before: MinesweeperState | null): void {
    const isRecovering = this.isRecovering(state);
    if (isRecovering) {
      if (this.penaltyLeftMs() === 0) return;
      // `??=` keeps the running countdown when further states arrive during a penalty, so a second
      // one isn't started beside it.
      this.stopCountdown ??= this.later(COUNTDOWN_MS, () => this.paintPenalty());
      return;
    }
    this.stopCountdown?.();
    this.stopCountdown = null;
    const wasRecovering = before !== null && this.isRecovering(before);
    // This point is also reached if the game ends during a penalty, and then the message would be
    // pointless.
    if (wasRecovering && state.phase !== FINISHED_PHASE) this.showNews(this.text("ui.recovered"));
  }

  private paintPenalty(): void {
    // Read the time before drawing, so that the last update shows no remaining penalty.
    const isServed = this.penaltyLeftMs() === 0;
    if (this.state) updateDock(this, this.state);
    // With 450 ms left at the start, updates come at 200, 400 and 600 ms; the third reads 0 and is
    // the last.
    this.stopCountdown = isServed ? null : this.later(COUNTDOWN_MS, () => this.paintPenalty());
  }

  private announceOwnMove({ lastMove, phase }: MinesweeperState): void {
    const { outcome, revealed } = lastMove!;
    if (outcome === "mine") {
      // The platform's shell shows this message above the board, where it doesn't cover the cells.
      if (this.standalone) this.showNotice(this.text("ui.mineHit"), "mine", "capture");
      attempt(() => this.host?.haptic("medium"));
    } else if (outcome === "safe") {
      if (revealed > 0 && phase !== FINISHED_PHASE) {
        const facts = { count: revealed, n: this.fmt()(revealed) };
        this.showNews(this.text("ui.safeReveal", facts));
      }
    } else if (outcome !== null) {
      this.showNews(this.text(outcome === "flagged" ? "ui.flagOn" : "ui.flagOff"));
    }
  }

  /** Shows a message in the dock for a while. A notice would cover the cells. */
  private showNews(news: string): void {
    this.news = news;
    // The same words again are a new message.
    this.spoken = this.spoken.filter(({ text }) => text !== news);
    this.speak(news);
    // Without this, a message shown 2000 ms after another would disappear 800 ms later, when the
    // first timer ends.
    this.cancelNewsEnd();
    this.cancelNewsEnd = this.later(NEWS_MS, () => {
      this.news = null;
      if (this.state) updateDock(this, this.state);
    });
  }

  private updateTargets(state: MinesweeperState): void {
    const { privateBoard } = state;
    if (privateBoard.length !== CELLS.length) return;
    const mayDig = this.mayDig(state);
    const number = this.fmt();
    const contentOf = (cell: Cell): string => {
      const view = privateBoard[cell]!;
      // Comes before the test for numbers, because 0 is one too and has its own words.
      if (view === 0) return this.text("ui.a11y.clear");
      if (typeof view === "number") {
        return this.text("ui.a11y.nearby", { count: view, n: number(view) });
      }
      return this.text(view === "flag" ? "ui.a11y.flagged" : `ui.a11y.${view}`);
    };
    // The condition for `available` repeats the checks in `playCell`; change both together.
    const targets = () =>
      cellTargets(GRID, (spot) => {
        const view = privateBoard[cellOf(spot)];
        return {
          label: this.cellText("ui.a11y.cell", spot, { content: contentOf(cellOf(spot)) }),
          available: mayDig && (view === "covered" || view === "flag"),
        };
      });
    this.targets?.update(targets);
  }
}

/** Online, the public state arrives before the player's own. Keeps the known cells until then. */
function keepPrivateBoard(
  held: MinesweeperState | null,
  state: MinesweeperState,
): MinesweeperState {
  const isWhole = ({ privateBoard }: MinesweeperState) => privateBoard.length === CELLS.length;
  if (isWhole(state) || !held || !isWhole(held) || held.myStats.player === null) return state;
  const { privateBoard, myStats, secret } = held;
  // If only the cell of the move is missing, keep the known one.
  const lastMove = state.moveSeq === held.moveSeq ? held.lastMove : state.lastMove;
  // Phase, turn and the rest come from the new state. If move 4 is held and the public move 5
  // arrives, `lastMove` is the new one. If move 5 is already held in full, its `lastMove` stays,
  // so a late public copy doesn't erase the outcome.
  return { ...state, privateBoard, myStats, secret, lastMove };
}

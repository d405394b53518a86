/*
 * Connects the player's picks, the states from the referee and the display of the tile board. A
 * pick goes through the rules in `picks` and becomes a selection, a sent pair or a queued one;
 * these are kept in `this.picks`, and tiles of a sent or queued pair are treated as lifted before
 * any state confirms them. Each received state is first completed with the player's known tiles,
 * then settles the picks, is shown, and may finally release the queued pair. A pair that gets its
 * answer without a confirming state is taken back. Hints, undo, practice and records enter through
 * the dock's clicks.
 */
import "@/runtime/table/styles/dock.css";
import type {
  GameEvent,
  ShellConfig,
  StateMeta,
  TableOutcome,
  TablePresentation,
} from "@/runtime/contract";
import type { PhaseDeadline } from "@/runtime/phaseDeadline";
import type { GameMove } from "@/runtime/rules/state";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import { attempt } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import {
  COLUMNS,
  columnOf,
  gapsOf,
  isFreeTile,
  isMatchingPair,
  rowOf,
  samePair,
  type TilePair,
} from "../board";
import { pairsOf, type TilePairsState } from "../state";
import { DOCK, prepareDock, URGENT_MS, updateClock, updateDock } from "./dock";
import { BOARD, tileRect } from "./layout";
import { createBoardReader, withOwnBoard } from "./ownBoard";
import {
  awaitsTiles,
  hasOwnBoard,
  liftedTiles,
  NO_PICKS,
  type Picks,
  resultOfPick,
  settlePicks,
  tilesToPick,
} from "./picks";
import { NEW_PRACTICE, paintPractice, practiceHtml, tryTile } from "./practiceRow";
import { present } from "./presentation";
import { recordsHtml } from "./records";
import { createRunTicker } from "./runTicker";
import { type TileBoardView, TilePairsScene } from "./scene";
import { STYLES } from "./styles";
import { boardLabel, isPaused, isSolo, standingHint, symbolText, type Table } from "./words";

/**
 * The keys are also the names that `sound()` accepts, so a new cue needs a volume here as well as
 * an entry in `sfxFiles`.
 */
const VOLUMES = { select: 0.42, blocked: 0.42, hint: 0.42, pair: 0.5 };

/**
 * The player's own tiles, in a race or in a solo game. Of the opponent, only the number of pairs is
 * known.
 */
export class TilePairsModule extends BoardModule<TilePairsState, TilePairsScene> implements Table {
  /**
   * Replaced as a whole on each change, never modified in place, because it starts as the shared
   * `NO_PICKS`.
   */
  picks: Picks = NO_PICKS;
  shownHint: TilePair | null = null;
  readonly reader = createBoardReader(this, () => this.repaint());
  private readonly ticker = createRunTicker(this);
  private practice = NEW_PRACTICE;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD.width,
      boardHeight: BOARD.height,
      boardClass: "tp-board",
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("select", "pair", "hint", "blocked", "win", "lose", "tie", "urgent"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      dockHtml: DOCK,
      extraCss: STYLES,
      errorKeyPrefix: "tilepairs",
      urgentMs: URGENT_MS,
    };
  }

  createScene(): TilePairsScene {
    return new TilePairsScene((index) => this.pick(index));
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    this.els.hud?.classList.add("tp-hud");
    prepareDock(this);
    // Targets report row and column, the scene reports an index. With six columns, row 1 and
    // column 5 give tile 11, and both end in the same `pick()`.
    this.addTargets("ui.a11y.targets", (row, column) => this.pick(row * COLUMNS + column));
  }

  // What the player can do

  canPick(state: TilePairsState): boolean {
    const { phase, myPlayer, clock } = state;
    const { sent, queued } = this.picks;
    // While a sent pair is unanswered the player may go on, but only until a second pair is
    // queued. If something else is pending, such as a hint or an undo, `sent` is null and picking
    // is blocked.
    const isFree = !this.pending || (sent !== null && queued === null);
    return (
      phase === "race" &&
      this.controls(myPlayer) &&
      (hasOwnBoard(state) || awaitsTiles(state, this.picks)) &&
      isFree &&
      !isPaused(this) &&
      (clock === null || this.serverNow() < clock.closesAtMs)
    );
  }

  canAsk(state: TilePairsState): boolean {
    // Stricter than picking: a hint or an undo depends on the confirmed board, so nothing may be
    // unanswered.
    return !this.pending && this.picks.sent === null && this.canPick(state);
  }

  // Input

  private pick(index: number): void {
    const { state, picks } = this;
    if (!state || this.overlayOpen() || !this.canPick(state)) return;
    const { selected } = picks;
    // Judged on the tiles that remain after the sent and queued pairs, so a tile freed by an
    // unconfirmed pair can be picked right away.
    const result = resultOfPick(tilesToPick(state.privateBoard, picks), selected, index);
    if (result === "nothing") return;
    if (result === "blocked") {
      this.sound("blocked");
      this.scene?.nudge(index);
      this.showNotice(this.text("ui.blocked"), "blocked");
      return;
    }
    this.clearNotice();
    // Not an early exit: the new tile still replaces the selection below. After tile 0 of kind 1,
    // a tap on tile 6 of kind 4 leaves 6 selected.
    if (result === "different") {
      this.sound("blocked");
      this.showNotice(this.text("ui.different"), "tiles");
    } else if (result !== "drop") {
      attempt(() => this.host?.haptic("light"));
    }
    if (result === "pair") {
      this.take([selected!, index]);
      return;
    }
    if (result === "select") this.sound("select");
    this.picks = { ...picks, selected: result === "drop" ? null : index };
    this.repaint();
  }

  /** Sends the pair, or keeps it until the previous one has been answered. */
  private take(pair: TilePair): void {
    const { state } = this;
    const isWaiting = this.pending || this.picks.sent !== null;
    // Spreading `false` adds nothing, so without a wait `queued` stays as it was. `canPick()` has
    // already ruled out a second queued pair.
    this.picks = { ...this.picks, selected: null, ...(isWaiting && { queued: pair }) };
    if (isWaiting) {
      this.repaint();
      return;
    }
    // Records the player's count before this pair together with the pair itself.
    const sent = { pair, pairs: pairsOf(state!, state!.myPlayer) };
    this.picks = { ...this.picks, sent };
    // `sent` is set before the call so that `showsAhead()` is already true while the move goes
    // out. If it can't be played, the tiles come back at once.
    if (!this.play({ type: "pair", pair })) this.picks = { ...this.picks, sent: null };
    this.repaint();
  }

  private takeQueued(): void {
    const { state, picks } = this;
    if (!state || !picks.queued || this.pending || picks.sent) return;
    const { queued } = picks;
    // Emptied before `take()`, which leaves `queued` alone when it sends; otherwise the same pair
    // would be sent again later.
    this.picks = { ...picks, queued: null };
    // The pair was chosen on an expected board, so it is checked against the tiles that have
    // really arrived. If it no longer fits, it is dropped and the repaint puts its tiles back.
    if (this.canAsk(state) && isMatchingPair(state.privateBoard, queued)) this.take(queued);
    else this.repaint();
  }

  private askHint(alternate: boolean): void {
    const { state } = this;
    if (!state || !this.canAsk(state)) return;
    const shown = standingHint(state.privateBoard, state);
    // A hint that still stands is shown again without a move, so it isn't counted twice. Only a
    // request for another one, or a hint that no longer stands, goes to the referee.
    if (shown && !alternate) {
      this.showHint(shown);
      this.repaint();
    } else {
      this.play({ type: "hint", alternate, hintRevision: state.myHintsUsed });
    }
  }

  private showHint(hint: TilePair): void {
    this.shownHint = hint;
    // Drops the selection so that the hinted pair is the only thing marked.
    this.picks = { ...this.picks, selected: null };
    this.sound("hint");
    this.scene?.pointOut(hint);
  }

  override send(move: GameMove): boolean {
    // Hands over the elapsed time first, so that it counts before the move and not after it.
    this.ticker.tick();
    return super.send({ ...move, phaseKey: this.state?.clock?.key ?? "solo" });
  }

  override handleClick(target: Element): void {
    const { state } = this;
    // The click may land on an icon or text inside a button, so the nearest ancestor with an
    // action decides. Without one, both values are undefined and the click goes to the base class.
    const { action, id } = target.closest<HTMLElement>("[data-action]")?.dataset ?? {};
    if (!state) return;
    if (action === "hint" || action === "alternate") this.askHint(action === "alternate");
    else if (action === "undo") {
      if (this.canAsk(state)) this.play({ type: "undo" });
    } else if (action === "retry-private") this.reader.read();
    else if (action === "practice") this.openPractice();
    else if (action === "practice-tile") this.tryPractice(Number(id));
    else if (action === "records") this.openSheet(recordsHtml(this, state));
    else {
      // The rules are opened by the base class, not by `openSheet()`, so the run has to be paused
      // here.
      if (action === "rules") this.pauseRun();
      super.handleClick(target);
      this.repaint();
    }
  }

  /** Solo games are paused while the player is reading. */
  private pauseRun(): void {
    const isRunning = this.state?.phase === "race" && !isPaused(this);
    if (isRunning) this.host?.simulation?.pause();
  }

  private openSheet(content: string | Element): void {
    this.pauseRun();
    this.showSheet(content);
    this.repaint();
  }

  private openPractice(): void {
    if (this.pending) return;
    this.practice = NEW_PRACTICE;
    const card = this.el("div", { html: practiceHtml(this) }).firstElementChild!;
    // Painted before the sheet is requested: the card is then complete even if the dialog appears
    // only later.
    paintPractice(this, card, this.practice);
    this.openSheet(card);
  }

  private tryPractice(index: number): void {
    this.practice = tryTile(this.practice, index);
    const { sheet } = this.els;
    if (sheet) paintPractice(this, sheet, this.practice);
  }

  private sound(name: keyof typeof VOLUMES): void {
    this.cueSfx(`sfx-${name}`, VOLUMES[name]);
  }

  // States from the referee

  override handleState(received: TilePairsState, meta: StateMeta): void {
    const before = this.state;
    // Public states carry no tiles for this player, so the ones already known are carried over.
    // Everything below works with this completed state.
    const state = withOwnBoard(before, received);
    // In solo games the time alone produces new states. With the same move number and phase, the
    // scene and the targets need no update.
    if (before?.solo && state.moveSeq === before.moveSeq && state.phase === before.phase) {
      // Only the time has changed, which the board doesn't show.
      this.state = state;
      updateDock(this, state);
      return;
    }
    // Must come before the state is shown, otherwise a confirmed pair would still be displayed as
    // lifting.
    this.picks = settlePicks(this.picks, state);
    if (!before) this.beginAlone(state);
    super.handleState(state, meta);
    // If the player's own pair is pending, its answer will bring the matching board.
    if (!this.pending || !awaitsTiles(state, this.picks)) this.reader.check(meta.seq);
    // Comes last, because the queued pair is checked against the state that has just been taken
    // over.
    this.takeQueued();
  }

  /** Starts a new solo game at once, unless the page is hidden. A continued one stays paused. */
  private beginAlone({ solo, moveSeq }: TilePairsState): void {
    // Both must be zero: a run with time on its clock or a move made is a continued one.
    const isNew = solo?.elapsedMs === 0 && moveSeq === 0;
    if (isNew && !this.doc().hidden) this.host?.soloLifecycle?.resume();
  }

  override changeTo(state: TilePairsState, meta: StateMeta): StateChange {
    const change = super.changeTo(state, meta);
    const { state: shown } = this;
    if (!shown || change === "moved") return change;
    // The deal fills the board, so its length changes. Without this case it would end below as
    // "jumped".
    const isDealt = shown.phase === "starting" && state.phase === "race";
    // One pair adds two gaps: from 2 to 4 gives 2. An undo gives a negative number and a catch-up
    // over several pairs gives 4 or more; neither counts as a move here.
    const taken = gapsOf(state.privateBoard) - gapsOf(shown.privateBoard);
    if (isDealt || taken === 2 || hasNewHint(shown, state)) return "moved";
    return state.privateBoard.length === shown.privateBoard.length ? change : "jumped";
  }

  override handleEvent(event: GameEvent): void {
    // No pair can be confirmed any more, so lifted tiles return and nothing queued goes out.
    if (event.type === "match.ended") this.picks = NO_PICKS;
    super.handleEvent(event);
  }

  override ownMoves({ privateBoard, myHintsUsed }: TilePairsState): unknown {
    // Leaves out the opponent's count, so a rival's pair doesn't change this value through that
    // count.
    return [myHintsUsed, privateBoard];
  }

  override showsAhead(): boolean {
    return this.picks.sent !== null;
  }

  override onSettled(): void {
    // A state has already confirmed the pair, so the answer only clears the way for the next one.
    if (this.picks.sent === null) {
      this.takeQueued();
      return;
    }
    // No state has confirmed the pair.
    this.takeBackMove();
    // The count may be ahead of the known tiles, for instance when the pair was accepted but only
    // a public state came. Then the board has to be read.
    if (!hasOwnBoard(this.state!)) this.reader.read();
  }

  override takeBackMove(): void {
    // Clears the queued pair too: it may rely on tiles that the returned pair had uncovered.
    this.picks = NO_PICKS;
    super.takeBackMove();
    this.repaint();
  }

  override onSoloPause(paused: boolean): void {
    // Only the selection goes. A sent or queued pair is kept, since its answer can still arrive.
    if (paused) this.picks = { ...this.picks, selected: null };
    this.repaint();
  }

  override onPhaseClockTick(remainingMs: number | null, _phase: PhaseDeadline | null): void {
    const { state } = this;
    if (!state || remainingMs === null) return;
    updateClock(this, state, remainingMs);
    if (remainingMs > 0 || state.phase !== "race") return;
    // When the race time runs out, no new pair may follow. `sent` is kept, because a pair that
    // left in time is still waiting for its answer.
    this.picks = { ...this.picks, selected: null, queued: null };
    this.repaint();
  }

  // Display

  override hintsFor(state: TilePairsState): TileBoardView {
    const { picks } = this;
    return {
      selected: picks.selected,
      interactive: this.canPick(state),
      pending: this.pending,
      lifting: liftedTiles(picks),
      hint: standingHint(tilesToPick(state.privateBoard, picks), state),
      covered: state.phase === "race" && isPaused(this),
    };
  }

  show(state: TilePairsState, change: StateChange, before: TilePairsState | null): void {
    // The first state has no predecessor and is shown silently, as are jumps.
    if (change === "moved" && before) this.announceChange(state, before);
    // Derived from the state on each display, so pausing, resuming and the end of a run need no
    // calls of their own.
    this.ticker.setRunning(isSolo(this) && state.phase === "race" && !isPaused(this));
    updateDock(this, state);
    this.updateTargets(state);
    this.setBoardLabel(() => boardLabel(this, state));
  }

  private announceChange(state: TilePairsState, before: TilePairsState): void {
    const { privateBoard, myHint } = state;
    // A newly dealt board has another length and must not sound like a taken pair.
    const isSeen = before.privateBoard.length === privateBoard.length;
    if (isSeen && gapsOf(privateBoard) > gapsOf(before.privateBoard)) {
      this.sound("pair");
      attempt(() => this.host?.haptic("light"));
      // Both tiles of a pair have the same symbol, so the first difference is enough: if 0 and 5
      // disappear, tile 0 names the kind.
      const taken = before.privateBoard.find((kind, at) => kind !== privateBoard[at]);
      if (taken != null)
        this.speak(this.text("ui.a11y.taken", { symbol: symbolText(this, taken) }));
    } else if (hasNewHint(before, state)) {
      this.showHint(myHint!);
    }
  }

  /** A cleared board counts as a win in solo games, which determines the sound. */
  override finishedStandings(state: TilePairsState): TableOutcome | null {
    if (!isSolo(this)) return super.finishedStandings(state);
    return state.winner === null ? null : { ranking: state.players };
  }

  describe(): TablePresentation<TilePairsState> {
    return present(this);
  }

  private updateTargets(state: TilePairsState): void {
    const { privateBoard } = state;
    const canPick = this.canPick(state);
    const left = tilesToPick(privateBoard, this.picks);
    const hint = standingHint(left, state);
    const number = this.fmt();
    const statusOf = (index: number) => {
      // Tiles of a sent or queued pair are still in `privateBoard` but no longer in `left`, so
      // this has to be tested before the others.
      if (left[index] === null) return "confirming";
      if (this.picks.selected === index) return "selected";
      if (hint?.includes(index)) return "hinted";
      return isFreeTile(left, index) ? "free" : "locked";
    };
    // While the game is paused, the tiles are face down.
    const seen = isPaused(this) && state.phase === "race" ? [] : privateBoard;
    const targets = seen.map((kind, index) => {
      const [row, col] = [rowOf(index), columnOf(index)];
      const place = { row: number(row + 1), column: number(col + 1) };
      const label =
        kind === null
          ? this.text("ui.a11y.removedTile", { ...place, status: this.text("ui.removed") })
          : this.text("ui.a11y.tile", {
              ...place,
              symbol: symbolText(this, kind),
              status: this.text(`ui.${statusOf(index)}`),
            });
      // Removed and unconfirmed tiles keep their place and label but can't be pressed, so
      // positions stay the same for screen readers.
      return { row, col, ...tileRect(index), label, available: canPick && left[index] !== null };
    });
    this.targets?.update(targets);
  }
}

/**
 * Compares the pairs themselves, so a state that repeats the known hint doesn't play the cue
 * again.
 */
const hasNewHint = (before: TilePairsState, { myHint }: TilePairsState) =>
  myHint !== null && !samePair(myHint, before.myHint);

/*
 * Runs the sudoku table: turns taps, key presses and focus into a selection, notes and intents,
 * and shows new states on the pad, the cell targets and the board label. The player's input is
 * held in private fields, apart from the game state, and reaches the scene through `hintsFor` and
 * the pad through `show`. A digit passes from `pressDigit` to `play`, and `checking` holds it
 * until a new state arrives or the move is taken back. In solo play, the intents sent from here
 * also carry the solving time.
 */
import "@/runtime/table/styles/dock.css";
import { listenTo } from "@/core/events";
import type { IntentAnswer, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { cellAt, cellKey, type Spot } from "@/runtime/grid/spots";
import type { GameMove } from "@/runtime/rules/state";
import { cellTargets } from "@/runtime/scene/cellTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { DIGITS, type Fill, indexOf } from "../board";
import { emptyNotes, keepCandidates, type Notes, notesAt, toggled } from "../notes";
import { pointsOf, type SudokuLastMove, type SudokuState } from "../state";
import { padOf, updatePad } from "./dock";
import { SEAT_INKS } from "./inks";
import { BOARD_SIZE, GRID } from "./layout";
import { describeGrid, type Intention, present } from "./presentation";
import { type PrivateView, SudokuScene } from "./scene";
import { createSolvingTime } from "./solvingTime";
import { STYLES } from "./styles";
import { isMine, isSolo, unitsText } from "./words";

export class SudokuModule extends BoardModule<SudokuState, SudokuScene> {
  /** Always an empty cell, or null. */
  private selected: Spot | null = null;
  /** Notes in matches, which only this device knows. In solo play they are part of the state. */
  private notes: Notes = emptyNotes();
  /**
   * While true, digits become notes instead of moves. New states leave it on.
   */
  private notesMode = false;
  private peeked: number | null = null;
  /**
   * The digit sent but not judged yet; `intentionIn` shows it only while a move is pending.
   */
  private checking: Fill | null = null;
  /**
   * True from sending a hint request until the next state, which then counts as its answer.
   */
  private askedHint = false;
  private readonly solvingTime = createSolvingTime(this);

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardLabelKey: "ui.a11y.board",
      boardClass: "sud-board",
      sfxFiles: soundFiles("place", "error", "unit", "win", "lose", "tie", "urgent"),
      seatColors: SEAT_INKS.map(({ color }) => color),
      seatDark: SEAT_INKS.map(({ dark }) => dark),
      dockHtml: '<div data-el="tools"></div>',
      extraCss: STYLES,
      urgentMs: 10_000,
      toastMs: 2600,
    };
  }

  createScene(): SudokuScene {
    return new SudokuScene((spot) => this.tapCell(spot), this.fmt());
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    this.els.hud?.classList.add("sud-hud");
    this.els.tools?.replaceWith(padOf(this));
    // Collects the elements again, as the pad with its keys has just replaced the placeholder from
    // `dockHtml`.
    this.refreshEls();
    this.addTargets("ui.a11y.cells", (row, col) => this.tapCell({ row, col }));
    this.unsubscribers.push(
      listenTo(this.targets?.layer, "focusin", ({ target }) => this.selectFocused(target)),
      listenTo(this.doc(), "keydown", (event) => this.handleKey(event as KeyboardEvent)),
    );
    if (isSolo(this)) this.solvingTime.start();
  }

  /**
   * Selects an empty cell. Tapping a filled cell highlights its digit everywhere, until it is
   * tapped again.
   */
  tapCell({ row, col }: Spot): void {
    const { state } = this;
    if (!state || this.overlayOpen()) return;
    const digit = cellAt(state.board, row, col);
    this.selected = digit === null ? { row, col } : null;
    // Compares digits, not cells: after tapping a 7, tapping another 7 also ends the highlight. An
    // empty cell gives null and ends it too.
    this.peeked = digit === this.peeked ? null : digit;
    this.targets?.makeCurrent(cellKey({ row, col }));
    this.repaint();
  }

  /** Enters the digit into the selected cell, or adds it as a note. */
  pressDigit(digit: number): void {
    const { state, selected, notesMode } = this;
    if (!state || state.turn === null || this.overlayOpen()) return;
    // Notes skip these checks. The double tap matters in solo play: after a wrong digit the cell
    // stays selected, so the second tap would send the digit again.
    if (!notesMode && (this.spectating() || this.pending || this.endsDoubleTap())) return;
    if (!selected) {
      this.showToast(this.text("ui.moveHint"), "hint");
      return;
    }
    const fill = { ...selected, digit };
    // Applies to notes as well, and catches digits typed on a keyboard, for which a disabled key
    // is no barrier.
    if (!state.candidates[selected.row]![selected.col]!.includes(digit)) {
      this.showError("errors.digit_conflict", "gridCross");
    } else if (notesMode) {
      this.note(fill);
    } else if (this.isOwnTurn(state)) {
      // Set before `play`, so that an answer arriving during the call can clear it and isn't
      // overwritten afterwards.
      this.checking = fill;
      this.play({ type: "fill", ...fill });
    }
  }

  /** Notes can be edited during the other player's turn, too. */
  private note(fill: Fill): void {
    if (isSolo(this)) {
      this.play({ type: "note", ...fill });
    } else {
      // Starts from the filtered notes, so the saved ones lose whatever the board has ruled out.
      this.notes = toggled(this.notesFor(this.state!), fill);
      this.repaint();
    }
  }

  override handleClick(target: Element): void {
    const { action, digit } = target.closest<HTMLElement>("[data-action]")?.dataset ?? {};
    if (action === "digit") {
      this.pressDigit(Number(digit));
    } else if (action === "notes") {
      this.notesMode = !this.notesMode;
      this.showToast(this.text(this.notesMode ? "ui.notesOn" : "ui.notesOff"), "notes");
      this.repaint();
    } else if (action === "hint") {
      // Stays false if the request wasn't sent, so a later state can't announce a missing hint.
      this.askedHint = this.send({ type: "hint" });
    } else {
      super.handleClick(target);
    }
  }

  /** Keys work wherever the focus is, for example on a button of the bar below the table. */
  private handleKey(event: KeyboardEvent): void {
    const { key, target, defaultPrevented, ctrlKey, metaKey, altKey } = event;
    // Leaves shortcuts such as Ctrl+1 to the browser, and skips keys that another listener has
    // already handled.
    if (defaultPrevented || ctrlKey || metaKey || altKey || this.overlayOpen()) return;
    // Accepts both Latin and localized digits, such as 9 and ۹.
    const digit = DIGITS.find((written) => [String(written), this.fmt()(written)].includes(key));
    if (digit !== undefined) {
      // The selection can be gone while the focus is still on a cell, for example after a turn
      // change on a shared device.
      if (!this.selected) this.selectFocused(target);
      this.pressDigit(digit);
    } else if (key.startsWith("Arrow")) {
      this.targets?.handleKey(event);
    }
  }

  /**
   * Selects the focused cell if it is empty. A filled one clears the selection and, unlike a tap,
   * highlights nothing; elements without a row and column change nothing.
   */
  private selectFocused(target: EventTarget | null): void {
    const { row, col } = (target as HTMLElement | null)?.dataset ?? {};
    const { state } = this;
    if (!state || row === undefined || col === undefined) return;
    const cell = { row: Number(row), col: Number(col) };
    const isEmpty = cellAt(state.board, cell.row, cell.col) === null;
    this.selected = isEmpty ? cell : null;
    this.peeked = null;
    this.repaint();
  }

  /**
   * The order matters: `keepSelection` compares with the old `this.state`, which the base class
   * then replaces, and the clock has to read the new one.
   */
  override handleState(state: SudokuState, meta: StateMeta): void {
    this.checking = null;
    this.keepSelection(state, this.changeTo(state, meta));
    super.handleState(state, meta);
    this.solvingTime.update();
  }

  /**
   * Clears the selection after a move in that cell, or when the device is passed to the next
   * player.
   */
  private keepSelection(state: SudokuState, change: StateChange): void {
    const { selected, state: before } = this;
    const { lastMove, soloHint, turn } = state;
    // In matches a wrong digit clears the selection too, though the cell is still empty.
    const isPlayed = (cell: Spot) =>
      change === "moved" &&
      !!lastMove &&
      indexOf(lastMove) === indexOf(cell) &&
      // In solo play, keep the cell selected after a wrong digit.
      (lastMove.correct || !isSolo(this));
    const isOthers = this.isShared() && !!before && before.turn !== turn;
    if (selected) {
      const isFilled = cellAt(state.board, selected.row, selected.col) !== null;
      if (isFilled || isOthers || isPlayed(selected)) this.selected = null;
    }
    // A state that repeats the same hint doesn't pull the selection back to it, unless the player
    // has just asked again.
    const isNewHint =
      soloHint && (!before?.soloHint || indexOf(before.soloHint) !== indexOf(soloHint));
    if (soloHint && (isNewHint || this.askedHint)) {
      this.selected = { row: soloHint.row, col: soloHint.col };
      this.peeked = null;
    }
    if (this.askedHint && !soloHint) this.showToast(this.text("ui.solo.noHint"), "hint");
    this.askedHint = false;
  }

  override takeBackMove(): void {
    this.checking = null;
    this.repaint();
  }

  /**
   * The time of a refused intent goes back to the clock and is sent with the next report. In
   * matches nothing was measured, so this adds 0.
   */
  override onSettled(answer: IntentAnswer): void {
    if (answer === "refused") this.solvingTime.giveBack();
  }

  override hintsFor(state: SudokuState): PrivateView {
    const { selected, checking } = this.intentionIn(state);
    const peeked = state.turn === null ? null : this.peeked;
    return { selected, checking, peeked, notes: this.notesFor(state) };
  }

  show(state: SudokuState, change: StateChange): void {
    const intention = this.intentionIn(state);
    updatePad(this, state, intention);
    this.showTargets(state);
    this.setTurnColor(
      state.turn === null ? 0 : state.players.indexOf(state.turn),
      state.turn !== null,
    );
    this.setBoardLabel(() => describeGrid(this, state, intention));
    if (change === "moved" && state.lastMove) this.announceMove(state, state.lastMove);
  }

  describe(): TablePresentation<SudokuState> {
    return present(this, () => this.intentionIn(this.state));
  }

  /** Ignores input state once the game is finished. */
  private intentionIn(state: SudokuState | null): Intention {
    const { selected, notesMode, checking, pending } = this;
    if (!state || state.turn === null) return { selected: null, notesMode: false, checking: null };
    return { selected, notesMode, checking: pending ? checking : null };
  }

  /**
   * Finished games show no notes, solo notes come from the state, and match notes are filtered
   * without changing `this.notes`. With 5 and 6 noted, a 6 placed in the same row leaves 5.
   */
  private notesFor({ soloNotes, board, turn }: SudokuState): Notes {
    if (turn === null) return emptyNotes();
    return soloNotes ?? keepCandidates(this.notes, board);
  }

  private showTargets(state: SudokuState): void {
    const number = this.fmt();
    const notes = this.notesFor(state);
    const isOwnTurn = this.isOwnTurn(state);
    const contentOf = (spot: Spot, digit: number | null) => {
      const marks = notesAt(notes[indexOf(spot)]!);
      if (digit !== null) return number(digit);
      if (marks.length === 0) return this.text("ui.a11y.empty");
      return this.text("ui.a11y.noted", { digits: this.listed(marks.map(number)) });
    };
    const cells = () =>
      cellTargets(GRID, (spot) => {
        const digit = cellAt(state.board, spot.row, spot.col);
        return {
          label: this.cellText("ui.a11y.cell", spot, { content: contentOf(spot, digit) }),
          available: isOwnTurn && digit === null,
        };
      });
    this.targets?.update(cells);
  }

  /** Announces the result of a move. A correct digit that completes no unit needs no message. */
  private announceMove(state: SudokuState, move: SudokuLastMove): void {
    const { player, correct, standIn, units } = move;
    const name = this.isolatedName(player);
    const number = this.fmt();
    const alone = isSolo(this);
    const mine = alone || isMine(this, move);
    if (!correct && standIn) {
      this.showToast(this.text("ui.standInMiss", this.about(player)), "gridCross");
    } else if (!correct && mine) {
      this.showError("ui.wrong", "gridCross");
    } else if (!correct) {
      const count = { n: number(state.mistakes[player]!), limit: number(state.mistakeLimit) };
      this.showToast(this.text("ui.wrongBy", { name, ...count }), "gridCross");
    } else if (alone && state.turn === null) {
      // Comes before the units, because the last digit also completes its row, column and box and
      // would be announced as that.
      this.showNotice(this.text("ui.solo.solvedNotice"), "finish");
      this.cueSfx("sfx-win", 0.5);
    } else if (units.length > 0 && !standIn) {
      const facts = { name, units: unitsText(this, move), points: number(pointsOf(move)) };
      // Alone, the status below tells the points.
      const key = alone ? "solo.closed" : mine ? "closedMine" : "closedBy";
      this.showNotice(this.text(`ui.${key}`, facts), "gridCheck", "capture");
    }
  }

  /**
   * `solvingTime` gets the base method as a callback and learns from its result whether the time
   * was reported or has to be kept for the next intent.
   */
  override send(intent: GameMove): boolean {
    const send = (sent: GameMove) => super.send(sent);
    return isSolo(this) ? this.solvingTime.send(intent, send) : send(intent);
  }

  /**
   * Adds the time up to this moment, then stops or restarts the clock, which would otherwise go on
   * unchanged until its next update.
   */
  override onSoloPause(): void {
    this.solvingTime.update();
  }
}

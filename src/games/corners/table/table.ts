import "@/runtime/table/styles/dock.css";
import { lateModule } from "@/core/defer/lateModule";
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import type { Rack } from "@/runtime/rack/rack";
import type { BoardTarget } from "@/runtime/scene/boardTargets";
import { cellTargets } from "@/runtime/scene/cellTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { fullSetBonus } from "../board";
import type { Cell, Piece } from "../pieces";
import type { CornersState } from "../rules";
import { BOARD_SIZE, gridOf } from "./layout";
import { describeBoard, present } from "./presentation";
import { type CornersHints, CornersScene } from "./scene";
import {
  type CornersGhost,
  type CornersSelection,
  fittingLie,
  fittingSquares,
  mirrorSelection,
  piecesWithoutRoom,
  previewAt,
  rotateSelection,
  selectPiece,
} from "./selection";
import { STYLES } from "./styles";
import { createTray, renderTray, TRAY_HTML } from "./tray";

const pictures = lateModule(() => import("./pictures"));

const NOTHING: ReadonlySet<never> = new Set();

export class CornersModule extends BoardModule<CornersState, CornersScene> {
  selection: CornersSelection | null = null;
  ghost: CornersGhost | null = null;
  /** The placement that awaits confirmation. */
  private submitted: CornersGhost | null = null;
  private tray: Rack | null = null;
  /** Caches of slow results with the key that each is valid for. */
  private fits = { key: "", squares: NOTHING as ReadonlySet<string> };
  private squares = {
    state: null as CornersState | null,
    fits: NOTHING as ReadonlySet<string>,
    targets: [] as BoardTarget[],
  };
  private roomless = { seat: -1, moveSeq: -1, pieces: NOTHING as ReadonlySet<Piece> };

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardClass: "corners-board",
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("place", "out", "win", "lose", "tie", "urgent"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      hasBottomRow: true,
      urgentMs: 8000,
      toastMs: 2500,
      dockHtml: TRAY_HTML,
      extraCss: STYLES,
    };
  }

  createScene(): CornersScene {
    return new CornersScene(
      (cell) => this.onCellTap(cell),
      (cell) => this.onCellHover(cell),
    );
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    this.addTargets("ui.a11y.squares", (row, col) => this.onCellTap([row, col]));
    this.tray = createTray(this, (piece) => this.takeUp(piece));
  }

  override handleClick(target: Element): void {
    const action = target.closest<HTMLElement>("[data-action]")?.dataset.action;
    const turned = { rotate: rotateSelection, flip: mirrorSelection }[action ?? ""];
    if (turned && this.selection) this.turnSelection(turned(this.selection));
    else super.handleClick(target);
  }

  /**
   * The first tap shows a preview; a second tap on the same square places the piece. Returns true if
   * a piece was placed.
   */
  onCellTap(cell: Cell): boolean {
    const { state, selection, ghost } = this;
    if (!state || !this.guardTap(state)) return false;
    if (!selection) {
      this.showToast(this.text("ui.noSelection"), "move");
    } else if (String(ghost?.origin) !== String(cell)) {
      this.preview(cell);
    } else if (ghost!.fault) {
      this.showError(`errors.${ghost!.fault}`);
    } else {
      this.ghost = null;
      this.submitted = ghost;
      return this.play({ type: "place", piece: selection.piece, cells: ghost!.cells });
    }
    return false;
  }

  onCellHover(cell: Cell | null): void {
    if (!this.state || !this.selection || !this.mayAct(this.state)) return;
    if (cell && String(cell) === String(this.ghost?.origin)) return;
    if (cell || this.ghost) this.preview(cell);
  }

  override handleState(state: CornersState, meta: StateMeta): void {
    if (state.moveSeq !== this.state?.moveSeq) {
      this.ghost = null;
      this.submitted = null;
      this.reconcileSelection(state);
    }
    super.handleState(state, meta);
  }

  /** Shows the preview again. */
  override takeBackMove(): void {
    const { submitted } = this;
    this.submitted = null;
    if (submitted) this.preview(submitted.origin);
  }

  override hintsFor(state: CornersState): CornersHints {
    const interactive = this.mayAct(state);
    return {
      interactive,
      seat: this.traySeat(state),
      anchors: interactive ? state.anchors : [],
      ghost: interactive ? this.ghost : null,
      submitted: this.pending && state.turn !== null ? this.submitted : null,
    };
  }

  show(state: CornersState, change: StateChange, before: CornersState | null): void {
    const active = this.mayAct(state);
    const seat = this.traySeat(state);
    this.targets?.update(this.squaresOf(state, active));
    if (this.tray) {
      renderTray(this, this.tray, {
        state,
        seat,
        hand: this.handInOrder(state, seat),
        active,
        selection: this.selection,
        sending: this.pending && this.submitted !== null,
        withoutRoom: active ? this.piecesWithoutRoom(state, seat) : NOTHING,
      });
    }
    const onTurn = state.turn === null ? 0 : state.players.indexOf(state.turn);
    this.setTurnColor(onTurn, state.turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
    if (change === "moved") this.announce(state, before?.stuck ?? []);
  }

  describe(): TablePresentation<CornersState> {
    return present(this);
  }

  override ruleExamples(): RuleExample[] {
    const drawings = pictures.get();
    if (!drawings) return [];
    const { lessonFigure, LESSONS } = drawings;
    return (["corner", "edge"] as const).map((lesson) => ({
      figure: lessonFigure(LESSONS[lesson]),
      caption: this.text(`ui.lessons.${lesson}`),
    }));
  }

  selectionFits(state: CornersState): boolean {
    return this.fittingSquares(state).size > 0;
  }

  private takeUp(piece: Piece): void {
    const selection = selectPiece(piece, this.selection);
    const seat = this.state ? this.traySeat(this.state) : 0;
    this.selection = this.state ? fittingLie(this.state, seat, selection) : selection;
    this.ghost = null;
    this.repaint();
  }

  /** Keeps the preview on its square. */
  private turnSelection(selection: CornersSelection): void {
    this.selection = selection;
    this.preview(this.ghost?.origin ?? null);
  }

  private preview(cell: Cell | null): void {
    const { state, selection } = this;
    const shown = cell && state && selection && state.turn !== null;
    this.ghost = shown
      ? previewAt(state, state.players.indexOf(state.turn!), selection, cell)
      : null;
    this.repaint();
  }

  /** Keeps the selected piece if its seat can still place it, otherwise selects the first one. */
  private reconcileSelection(state: CornersState): void {
    const seat = this.traySeat(state);
    const hand = this.handInOrder(state, seat);
    const { selection: held } = this;
    const stuck = this.piecesWithoutRoom(state, seat);
    const kept = held && hand.includes(held.piece) && !stuck.has(held.piece) ? held : null;
    const selection = kept ?? (hand[0] ? selectPiece(hand[0], this.selection) : null);
    this.selection =
      selection && this.isOwnTurn(state) ? fittingLie(state, seat, selection) : selection;
  }

  /** The seat whose pieces are shown: the player's own, or the one on turn. */
  private traySeat({ players, turn }: CornersState): number {
    return Math.max(players.indexOf(this.actingSeat(turn) ?? turn ?? -1), 0);
  }

  private fittingSquares(state: CornersState): ReadonlySet<string> {
    const { selection } = this;
    if (!selection || state.turn === null) return NOTHING;
    const seat = state.players.indexOf(state.turn);
    const key = [state.moveSeq, seat, selection.piece, selection.orientation].join("|");
    if (this.fits.key !== key) {
      this.fits = { key, squares: fittingSquares(state, seat, selection) };
    }
    return this.fits.squares;
  }

  /** Pieces that still fit come first, so that the preselected one can be placed. */
  private handInOrder(state: CornersState, seat: number): readonly Piece[] {
    const hand = state.remaining[seat]!;
    const stuck = this.piecesWithoutRoom(state, seat);
    return [
      ...hand.filter((piece) => !stuck.has(piece)),
      ...hand.filter((piece) => stuck.has(piece)),
    ];
  }

  /**
   * Slow, so it is only computed for the player who is to move. While others play, the last result
   * is used, because the tray must not change its order.
   */
  private piecesWithoutRoom(state: CornersState, seat: number): ReadonlySet<Piece> {
    const { moveSeq } = state;
    const isOwnTurn = this.isOwnTurn(state);
    const known = this.roomless;
    if (known.seat === seat && (known.moveSeq === moveSeq || !isOwnTurn)) return known.pieces;
    if (!isOwnTurn) return NOTHING;
    this.roomless = { seat, moveSeq, pieces: piecesWithoutRoom(state, seat) };
    return this.roomless.pieces;
  }

  /**
   * Buttons for keyboards and screen readers. A preview only changes the label of its own square.
   */
  private squaresOf(state: CornersState, active: boolean): readonly BoardTarget[] {
    const fits = active ? this.fittingSquares(state) : NOTHING;
    if (this.squares.state !== state || this.squares.fits !== fits) {
      const targets = cellTargets(gridOf(state.size), (spot) => {
        const available = fits.has(String([spot.row, spot.col]));
        const label = this.squareLabel(state, spot, available ? "ui.a11y.fitsHere" : null);
        return { label, available };
      });
      this.squares = { state, fits, targets };
    }
    const { targets } = this.squares;
    const { origin, fault } = (active && this.ghost) || {};
    if (!origin) return targets;
    const [row, col] = origin;
    const preview = fault ? `errors.${fault}` : "ui.a11y.previewFits";
    const label = this.squareLabel(state, { row, col }, preview);
    return targets.map((target) =>
      target.row === row && target.col === col ? { ...target, label } : target,
    );
  }

  private squareLabel(
    { board, players }: CornersState,
    spot: { row: number; col: number },
    preview: string | null,
  ): string {
    const owner = board[spot.row]![spot.col]!;
    const what =
      owner === null
        ? this.text("ui.a11y.empty")
        : this.text("ui.a11y.covered", this.about(players[owner]!));
    const content = preview
      ? this.text("ui.a11y.withPreview", { what, preview: this.text(preview) })
      : what;
    return this.cellText("ui.a11y.square", spot, { content });
  }

  /** Announces a seat that placed all pieces, or the seats that can't continue. */
  private announce(state: CornersState, stuckBefore: readonly number[]): void {
    const { lastMove, remaining, stuck, players } = state;
    const viewer = this.spectating() ? null : this.host?.match.myPlayerId;
    if (!lastMove) return;
    if (remaining[lastMove.seat]!.length === 0) {
      const bonus = this.fmt()(fullSetBonus(lastMove.piece));
      const facts = { ...this.about(lastMove.player), bonus };
      this.showNotice(this.text("ui.fullSet", facts), "score");
      this.cueSfx("sfx-win", 0.4);
      return;
    }
    const out = stuck.filter((seat) => !stuckBefore.includes(seat)).map((seat) => players[seat]!);
    if (state.turn === null || out.length === 0) return;
    const names = out.map((player) => this.isolatedName(player));
    const list = { name: names[0], names: names.join(this.text("ui.a11y.listSeparator")) };
    const own = out.some((player) => player === viewer);
    const key = own ? "ui.youOutNotice" : out.length > 1 ? "ui.outNoticeMany" : "ui.outNotice";
    this.showNotice(this.text(key, list), "playerOut");
    this.cueSfx("sfx-out", 0.45);
  }
}

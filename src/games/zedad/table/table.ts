/*
 * Connects the rules' state to the board scene, the dock and the accessible cell targets. Taps
 * from the scene and from the targets meet in `onCellTap`, which checks the move locally,
 * remembers it in `placing` and sends it. Dock clicks change `selection` through `take`, which
 * repaints. In the other direction, `handleState` receives each new state and drops an outdated
 * `placing`, while `hintsFor` and `show` derive from state and selection what the scene, dock and
 * targets present. Rule drawings and the practice lesson are loaded late, so the code that uses
 * them must cope with their absence.
 */
import "@/runtime/table/styles/dock.css";
import { lateModule } from "@/core/defer/lateModule";
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { cellAt, isOnBoard, type Spot } from "@/runtime/grid/spots";
import { cellTargets } from "@/runtime/scene/cellTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import { withLayers } from "@/runtime/table/layers";
import type { RuleExample } from "@/runtime/table/table";
import { GARDENS, openSides, type Placement, type Selection, SIZE, TILE_KINDS } from "../board";
import { SEATS } from "../pictures";
import type { ZedadState } from "../rules";
import { DOCK_HTML, renderDock } from "./dock";
import { BOARD_SIZE, GRID } from "./layout";
import { describeBoard, present } from "./presentation";
import { type BoardHints, seatOf, ZedadScene } from "./scene";
import { fitsAt, rotateSelection, selectTile } from "./selection";
import { STYLES } from "./styles";

const figures = lateModule(() => import("./figures"));
const practice = lateModule(() => import("../practice"));

export class ZedadModule extends BoardModule<ZedadState, ZedadScene> {
  override ruleDrawings = figures;
  /** The selected tile and its rotation, kept between turns. */
  selection: Selection = { tile: "straight", rotation: 0 };
  /**
   * The move sent but not yet confirmed, drawn while the move is pending. Cleared when the
   * position advances or the move is taken back.
   */
  private placing: Placement | null = null;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("place", "garden", "win", "lose", "tie", "urgent"),
      seatColors: SEATS.map(({ color }) => color),
      seatDark: SEATS.map(({ dark }) => dark),
      urgentMs: 8000,
      toastMs: 2500,
      dockHtml: DOCK_HTML,
      extraCss: STYLES,
    };
  }

  createScene(): ZedadScene {
    return new ZedadScene({
      onCellTap: (spot) => this.onCellTap(spot),
      formatNumber: (value) => this.fmt()(value),
    });
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    this.addTargets("ui.a11y.cells", (row, col) => this.onCellTap({ row, col }));
  }

  /**
   * Tests the tap in an order that decides which reason the player sees: `fitsAt` is also false
   * for a cell off the board, so the connection check has to come last.
   */
  onCellTap(spot: Spot): void {
    const { state, selection } = this;
    if (!state || !this.guardTap(state)) return;
    if (!isOnBoard(SIZE, SIZE, spot.row, spot.col)) this.showError("errors.out_of_bounds");
    else if (cellAt(state.board, spot.row, spot.col)) this.showError("errors.cell_occupied");
    else if (!fitsAt(state, spot, selection)) this.showError("errors.illegal_connection");
    else {
      // Set before `play`, so the tile is known to whatever is painted once the move is pending. A
      // straight tile on row 4, column 3 gives `{ row: 4, col: 3, tile: "straight", rotation: 0
      // }`.
      this.placing = { ...spot, ...selection };
      this.play({ type: "place", ...this.placing });
    }
  }

  /**
   * Finds the action on the clicked element or its nearest ancestor, so a click on the icon inside
   * a button counts too. `tile-curve` selects the curve; what is neither a tile nor `rotate` goes
   * to the base class.
   */
  override handleClick(target: Element): void {
    const action = target.closest<HTMLElement>("[data-action]")?.dataset.action;
    const kind = TILE_KINDS.find((tile) => action === `tile-${tile}`);
    if (kind) this.take(selectTile(kind, this.selection));
    else if (action === "rotate") this.take(rotateSelection(this.selection));
    else super.handleClick(target);
    // Runs in addition to the base class's handling of the same action, which must come first.
    if (action === "rules") this.showPractice();
  }

  override handleState(state: ZedadState, meta: StateMeta): void {
    // Compared before `super` receives the new state. Without a previous state the left side is
    // already true, so `this.state.turn` is not read. A repeat of the same position keeps the tile
    // that is being placed.
    if (state.moveSeq !== this.state?.moveSeq || state.turn !== this.state.turn) {
      this.placing = null;
    }
    super.handleState(state, meta);
  }

  /**
   * Removes the drawn tile but keeps the selection, so the player can try the same tile elsewhere.
   */
  override takeBackMove(): void {
    this.placing = null;
    this.repaint();
  }

  override hintsFor(state: ZedadState): BoardHints {
    // Falls back to the player whose turn it is if there is no acting seat; if that is null as
    // well, the hints use seat 0.
    const player = this.actingSeat(state.turn) ?? state.turn;
    return {
      interactive: this.mayAct(state),
      seat: player === null ? 0 : seatOf(state, player),
      selection: this.selection,
      placing: this.pending ? this.placing : null,
    };
  }

  show(state: ZedadState): void {
    const { selection } = this;
    const mayLay = this.mayAct(state);
    renderDock(this, selection, mayLay);
    this.targets?.update(
      cellTargets(GRID, (spot) => {
        // Depends on the rotation as well as the cell, so turning the tile changes which targets
        // are available and how they are described.
        const available = mayLay && fitsAt(state, spot, selection);
        const content = this.joined(
          this.contentOf(state, spot, available),
          this.openingsOf(state, spot),
          this.gateAt(spot),
        );
        return { label: this.cellText("ui.a11y.cell", spot, { content }), available };
      }),
    );
    this.setTurnColor(state.turn === null ? 0 : seatOf(state, state.turn), state.turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
  }

  describe(): TablePresentation<ZedadState> {
    return present(this);
  }

  override ruleExamples(): RuleExample[] {
    // Until the drawings have loaded there are no examples at all, rather than captions without
    // figures.
    const drawings = figures.get();
    if (!drawings) return [];
    return (["join", "rotate", "garden", "lost"] as const).map((rule) => ({
      figure: drawings.ruleFigure(rule),
      caption: this.text(`ui.rules.examples.${rule}`),
    }));
  }

  private take(selection: Selection): void {
    this.selection = selection;
    this.host?.haptic("light");
    this.repaint();
  }

  /**
   * Waits for the layers, then the figures, then the lesson. Opening the rules repeatedly during
   * loading queues several calls of `addPractice`.
   */
  private showPractice(): void {
    // The rules open once the layers have loaded, and are complete once the figures have.
    withLayers(this, () => figures.use(() => practice.use((loaded) => this.addPractice(loaded))));
  }

  private addPractice({ default: mountPractice }: typeof import("../practice")): void {
    // Matches the first child only if it is not a lesson. The lesson is inserted before that child
    // and becomes the first itself, so a later call on the same sheet finds nothing and adds no
    // duplicate.
    const first = ".qeb-rules-scroll > :first-child:not(.zedad-lesson)";
    const rules = this.els.sheet?.querySelector(first);
    if (!rules || !this.host) return;
    const lesson = this.el("div", { className: "zedad-lesson" });
    rules.before(lesson);
    mountPractice(lesson, this.host.locale);
  }

  private contentOf({ board }: ZedadState, { row, col }: Spot, available: boolean): string {
    const laid = cellAt(board, row, col);
    if (!laid) {
      const tile = this.text(`ui.${this.selection.tile}`);
      return this.text(available ? "ui.a11y.fits" : "ui.a11y.empty", { tile });
    }
    if (laid.tile === "source") return this.text("ui.a11y.spring");
    const tile = this.text(`ui.${laid.tile}`);
    // A tile without an owner is described by its kind alone, since there is no player to name.
    if (laid.owner === null) return tile;
    return this.text("ui.a11y.laid", { ...this.about(laid.owner), tile });
  }

  /** Lists the open sides of the tile on this cell. */
  private openingsOf({ board }: ZedadState, { row, col }: Spot): string | null {
    const laid = cellAt(board, row, col);
    // Empty cells and the spring get no list of sides; null leaves that part out of the
    // description.
    if (!laid || laid.tile === "source") return null;
    // Right-to-left languages get the Arabic comma. Without a host the direction is unknown and
    // the Latin comma is used.
    const separator = this.host?.dir === "rtl" ? "، " : ", ";
    const sides = openSides(laid).map((side) => this.text(`ui.a11y.sides.${side}`));
    return this.text("ui.a11y.opens", { sides: sides.join(separator) });
  }

  private gateAt({ row, col }: Spot): string | null {
    const garden = GARDENS.find((one) => one.row === row && one.col === col);
    return garden
      ? this.text("ui.a11y.gate", { side: this.text(`ui.a11y.sides.${garden.side}`) })
      : null;
  }
}

/*
 * Connects the Towers rules to the shared table: states become cell buttons, spoken labels and a
 * turn colour, and taps become moves. A tap on the scene and a press of a cell button both end in
 * onCellTap, which looks for a refusal before it plays anything. In the other direction, show
 * derives from a state what each cell offers and which seat's colour is on. Seats are indexes into
 * the state's players, and the same index picks the colours in SIDES.
 */
import "@/runtime/table/styles/dock.css";
import { lateModule } from "@/core/defer/lateModule";
import type { ShellConfig, TablePresentation } from "@/runtime/contract";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import { CELLS, type Cell, type PlacementKind, type Seat, seatsAtEdge } from "../board";
import { refusalOf } from "../refusal";
import type { TowersState } from "../rules";
import { LEGEND_HTML } from "./dock";
import { KINDS } from "./glyphs";
import { BOARD, cellOfTarget, targetPlace } from "./layout";
import { cellName, describeBoard, present, SIDE_KEYS } from "./presentation";
import { type BoardHints, TowersScene } from "./scene";
import { SIDES } from "./sides";
import { STYLES } from "./styles";

/**
 * The dynamic import keeps the drawings out of the modules that load with the table, so readers
 * must cope with get() having nothing yet.
 */
const figures = lateModule(() => import("./figures"));

export class TowersModule extends BoardModule<TowersState, TowersScene> {
  override ruleDrawings = figures;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD.width,
      boardHeight: BOARD.height,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("place", "build", "capture", "win", "lose", "tie", "urgent"),
      seatColors: SIDES.map(({ color }) => color),
      seatDark: SIDES.map(({ dark }) => dark),
      urgentMs: 7000,
      toastMs: 2500,
      dockHtml: LEGEND_HTML,
      extraCss: STYLES,
    };
  }

  createScene(): TowersScene {
    return new TowersScene((cell) => this.onCellTap(cell));
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    // Each kind needs an element with this key in els. Without one the assignment throws, so a new
    // entry in KINDS also needs its place in the legend.
    for (const kind of KINDS) this.els[`legend-${kind}`]!.textContent = this.text(`ui.${kind}`);
    // The targets count in rows and columns, the rules in q and r, so the position is converted
    // before it joins the path of scene taps.
    this.addTargets("ui.a11y.cells", (row, col) => this.onCellTap(cellOfTarget(row, col)));
  }

  onCellTap({ q, r }: Cell): void {
    const { state } = this;
    if (!state || !this.guardTap(state)) return;
    // The rules' own reason doubles as the key of the message: a tap on a three-floor tower gives
    // tower_complete and shows errors.tower_complete. The assertion on turn relies on guardTap
    // having stopped taps while nobody is to move.
    const refusal = refusalOf(state, state.turn!, q, r);
    if (refusal !== null) {
      this.showError(`errors.${refusal}`);
      return;
    }
    this.clearNotice();
    this.play({ type: "place", q, r }, (scene) => scene.showPending({ q, r }));
  }

  override hintsFor(state: TowersState): BoardHints {
    const player = this.actingSeat(state.turn) ?? state.turn;
    // Whoever isn't the second player gets seat 0, so the scene has a valid seat in every case.
    return { interactive: this.mayAct(state), seat: state.players[1] === player ? 1 : 0 };
  }

  show(state: TowersState): void {
    const mayPlace = this.mayAct(state);
    // Keyed by both coordinates, so a legal build at q -2, r 0 is found under "-2:0" without
    // searching the list for each cell.
    const kinds = new Map(state.legalTargets.map(({ q, r, kind }) => [`${q}:${r}`, kind]));
    this.targets?.update(() =>
      CELLS.map((cell) => {
        // Both a viewer who may not act and a cell without a legal move end up as null, which
        // makes the button unavailable and leaves the move out of its label.
        const kind = (mayPlace && kinds.get(`${cell.q}:${cell.r}`)) || null;
        return {
          ...targetPlace(cell),
          label: this.labelOf(state, cell, kind),
          available: kind !== null,
        };
      }),
    );
    // A null turn has no index, so seat 0 stands in, and the second argument below tells that no
    // turn is running.
    const seat = state.turn === null ? 0 : (state.players.indexOf(state.turn) as Seat);
    this.setTurnColor(seat, state.turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
  }

  describe(): TablePresentation<TowersState> {
    return present(this);
  }

  override ruleExamples(): RuleExample[] {
    const drawings = figures.get();
    // Until the drawings have loaded there are no examples, rather than captions without figures.
    if (!drawings) return [];
    return KINDS.map((kind) => ({
      figure: drawings.ruleFigure(kind),
      caption: this.text(`ui.rules.examples.${kind}`),
    }));
  }

  /**
   * Puts together what the cell holds, the target edges it lies on, and the move open to the
   * player, in that order. The board lists only occupied cells, so finding no tower means the cell
   * is empty.
   */
  private labelOf({ board }: TowersState, { q, r }: Cell, kind: PlacementKind | null): string {
    const number = this.fmt();
    const tower = board.find((other) => other.q === q && other.r === r);
    const holds = tower
      ? this.text("ui.a11y.tower", {
          ...this.about(tower.owner),
          height: number(tower.height),
        })
      : this.text("ui.a11y.empty");
    const edges = seatsAtEdge({ q, r }).map((seat) => this.text(`ui.a11y.edge.${SIDE_KEYS[seat]}`));
    const move = kind && this.text(`ui.a11y.move.${kind}`);
    const { row, cell } = cellName({ q, r });
    return this.text("ui.a11y.cell", {
      row: number(row),
      cell: number(cell),
      content: this.joined(holds, ...edges, move),
    });
  }
}

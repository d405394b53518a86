import "@/runtime/table/styles/dock.css";
import { lateModule } from "@/core/defer/lateModule";
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { isOnBoard, type Spot, spotsOf } from "@/runtime/grid/spots";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import {
  ANCHORS,
  buildGraph,
  cellOf,
  colOf,
  goalRow,
  rowOf,
  type Seat,
  SIZE,
  shortestPath,
  type WallSlot,
  wallConflicts,
  wallKey,
} from "../board";
import type { QuoridorState } from "../rules";
import { DOCK_HTML, renderDock, SHIFTS, type Shift, shifted } from "./dock";
import { anchorPoint, BOARD, boxAround, centreOf } from "./layout";
import { describeBoard, present } from "./presentation";
import { type BoardHints, QuoridorScene } from "./scene";
import { STYLES } from "./styles";

const figures = lateModule(() => import("./figures"));

const CELL_SPOTS = spotsOf(SIZE, SIZE);
const ANCHOR_SPOTS = spotsOf(ANCHORS, ANCHORS);
/** A wall that makes the rival's path this many steps longer is announced. */
const LONG_DETOUR = 3;

const SIDES = [
  { name: "above", down: -1, right: 0 },
  { name: "right", down: 0, right: 1 },
  { name: "below", down: 1, right: 0 },
  { name: "left", down: 0, right: -1 },
] as const;

/** Pawn moves need one tap. Walls are placed as a preview first and then confirmed. */
export class QuoridorModule extends BoardModule<QuoridorState, QuoridorScene> {
  override ruleDrawings = figures;
  mode: "move" | "wall" = "move";
  private preview: WallSlot | null = null;
  private inFlight: BoardHints["inFlight"] = null;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD.width,
      boardHeight: BOARD.height,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("step", "wall", "win", "lose", "tie", "urgent"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      urgentMs: 8000,
      toastMs: 2500,
      dockHtml: DOCK_HTML,
      extraCss: STYLES,
    };
  }

  createScene(): QuoridorScene {
    return new QuoridorScene({
      onCell: (row, col) => this.onCellTap(row, col),
      onWall: (row, col) => this.onWallTap(row, col),
    });
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    this.addTargets("ui.a11y.targets", (row, col) => {
      if (this.mode === "wall") this.onWallTap(row, col);
      else this.onCellTap(row, col);
    });
  }

  onCellTap(row: number, col: number): void {
    const { state } = this;
    if (!state || !this.guardTap(state)) return;
    const cell = cellOf(row, col);
    if (!isOnBoard(SIZE, SIZE, row, col) || !state.legalMoves.includes(cell)) {
      this.showError("errors.illegal_step");
      return;
    }
    this.clearNotice();
    this.inFlight = { cell };
    this.play({ type: "move", row, col });
  }

  /** Moves the preview of a wall; `confirm` places it. */
  onWallTap(row: number, col: number): void {
    const { state } = this;
    if (!state || this.mode !== "wall" || !this.guardTap(state)) return;
    if (!isOnBoard(ANCHORS, ANCHORS, row, col)) return;
    this.showPreview({ row, col, orientation: this.preview?.orientation ?? "h" });
  }

  override handleClick(target: Element): void {
    const button = target.closest<HTMLElement>("[data-action]");
    const { action = "", cell } = button?.dataset ?? {};
    if (!this.isOwnAction(action)) {
      super.handleClick(target);
      return;
    }
    if (action === "step") this.onCellTap(rowOf(Number(cell)), colOf(Number(cell)));
    else this.arrange(action);
  }

  override handleState(state: QuoridorState, meta: StateMeta): void {
    if (state.moveSeq !== this.state?.moveSeq || state.turn !== this.state.turn) {
      this.inFlight = null;
      this.mode = "move";
      this.preview = null;
    }
    super.handleState(state, meta);
  }

  override takeBackMove(): void {
    this.inFlight = null;
    this.repaint();
  }

  override hintsFor(state: QuoridorState): BoardHints {
    const { mode, preview } = this;
    return {
      interactive: this.mayAct(state),
      seat: seatOnTurn(state),
      mode,
      preview,
      previewValid: preview !== null && isLegalWall(state, preview),
      inFlight: this.pending ? this.inFlight : null,
    };
  }

  show(state: QuoridorState, change: StateChange, before: QuoridorState | null): void {
    const hints = this.hintsFor(state);
    const seat = seatOnTurn(state);
    renderDock(this, {
      ...hints,
      pawn: state.pawns[seat]!,
      moves: state.legalMoves,
      wallsLeft: state.reserves[seat]!,
      tip: this.tipOf(state),
    });
    this.showTargets(state, hints);
    this.setTurnColor(seat, state.turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
    if (change === "moved" && before) this.sayDetour(before, state);
  }

  describe(): TablePresentation<QuoridorState> {
    return present(this);
  }

  override ruleExamples(): RuleExample[] {
    const drawings = figures.get();
    if (!drawings) return [];
    return (["straight", "side"] as const).map((lesson) => ({
      figure: drawings.lessonFigure(lesson),
      caption: this.text(`ui.lessons.${lesson}`),
    }));
  }

  /** Says whether the previewed wall is legal, and why not. */
  wallMessage(state: QuoridorState): string {
    const { preview } = this;
    if (!preview) return this.text("ui.wallHint");
    if (isLegalWall(state, preview)) return this.cellText("ui.wallReady", preview);
    return this.text(wallConflicts(state.walls, preview) ? "ui.wallOverlaps" : "ui.wallBlocks");
  }

  private isOwnAction(action: string): boolean {
    const own = ["move-mode", "wall-mode", "step", "rotate", "confirm"];
    return own.includes(action) || action in SHIFTS;
  }

  private arrange(action: string): void {
    const { state, preview } = this;
    if (!state || !this.guardTap(state)) return;
    if (action === "move-mode") this.leaveWallMode();
    else if (action === "wall-mode") this.enterWallMode(state);
    else if (!preview) return;
    else if (action === "confirm") this.placeWall(state, preview);
    else if (action !== "rotate") this.showPreview(shifted(preview, action as Shift));
    else this.showPreview({ ...preview, orientation: preview.orientation === "h" ? "v" : "h" });
  }

  private leaveWallMode(): void {
    this.mode = "move";
    this.preview = null;
    this.repaint();
  }

  /** Starts with a wall in front of the rival's pawn. */
  private enterWallMode(state: QuoridorState): void {
    const seat = seatOnTurn(state);
    if (this.mode === "wall" || state.reserves[seat] === 0) return;
    this.mode = "wall";
    const rival = state.pawns[1 - seat]!;
    const row = seat === 0 ? rowOf(rival) : rowOf(rival) - 1;
    const within = (value: number) => Math.min(Math.max(value, 0), ANCHORS - 1);
    this.showPreview({ row: within(row), col: within(colOf(rival)), orientation: "h" });
  }

  private showPreview(wall: WallSlot): void {
    this.preview = wall;
    this.host?.haptic("light");
    this.repaint();
  }

  private placeWall(state: QuoridorState, wall: WallSlot): void {
    if (!isLegalWall(state, wall)) return;
    this.inFlight = { wall };
    this.play({ type: "wall", ...wall });
  }

  private tipOf(state: QuoridorState): string {
    if (this.pending) return this.text("ui.sending");
    if (state.turn === null) return this.text("ui.standings");
    if (this.spectating()) return this.turnTitle(state);
    if (!this.isOwnTurn(state)) return this.text("ui.waitingHint");
    return this.mode === "wall" ? this.wallMessage(state) : this.text("ui.moveHint");
  }

  private showTargets(state: QuoridorState, { interactive, preview }: BoardHints): void {
    if (this.mode === "wall") {
      const wallAt = (spot: Spot): WallSlot => ({
        ...spot,
        orientation: preview?.orientation ?? "h",
      });
      const orientation = this.text(`ui.orientation.${preview?.orientation ?? "h"}`);
      this.targets?.update(
        ANCHOR_SPOTS.map((spot) => ({
          ...spot,
          ...boxAround(anchorPoint(spot)),
          available: interactive,
          label: this.joined(
            this.cellText("ui.a11y.wall", spot, { orientation }),
            this.wallStateOf(state, wallAt(spot)),
          ),
        })),
      );
      return;
    }
    const ways = buildGraph(state.walls);
    this.targets?.update(
      CELL_SPOTS.map((spot) => {
        const cell = cellOf(spot.row, spot.col);
        const content = this.joined(this.contentOf(state, cell), ...this.wallsAround(ways, spot));
        return {
          ...spot,
          ...boxAround(centreOf(cell)),
          label: this.cellText("ui.a11y.cell", spot, { content }),
          available: interactive && state.legalMoves.includes(cell),
        };
      }),
    );
  }

  private contentOf({ players, pawns }: QuoridorState, cell: number): string {
    const seat = pawns.indexOf(cell);
    return seat < 0 ? this.text("ui.a11y.empty") : this.isolatedName(players[seat]!);
  }

  /** Describes a wall position for screen readers. */
  private wallStateOf(state: QuoridorState, wall: WallSlot): string {
    if (isLegalWall(state, wall)) return this.text("ui.a11y.free");
    return this.text(wallConflicts(state.walls, wall) ? "ui.a11y.taken" : "ui.a11y.closed");
  }

  /** Lists the sides of the cell that are blocked by walls. */
  private wallsAround(ways: ReturnType<typeof buildGraph>, { row, col }: Spot): string[] {
    return SIDES.filter(
      ({ down, right }) =>
        isOnBoard(SIZE, SIZE, row + down, col + right) &&
        !ways[cellOf(row, col)]!.includes(cellOf(row + down, col + right)),
    ).map(({ name }) => this.text(`ui.a11y.walled.${name}`));
  }

  private sayDetour(before: QuoridorState, { lastMove, walls, pawns, players }: QuoridorState) {
    if (lastMove?.type !== "wall" || walls.length === before.walls.length) return;
    const rival = 1 - lastMove.seat;
    const stepsWith = (placed: readonly WallSlot[]) =>
      shortestPath(buildGraph(placed), pawns[rival]!, goalRow(rival))?.length ?? 0;
    const added = stepsWith(walls) - stepsWith(before.walls);
    if (added < LONG_DETOUR) return;
    const { type: _, seat, ...wall } = lastMove;
    this.scene?.pulseWall(wall, seat);
    const own = this.spectating() ? null : (this.host?.match.myPlayerId ?? null);
    const whose = own === null ? "named" : own === players[rival] ? "yours" : "rival";
    const facts = { n: this.fmt()(added), name: this.isolatedName(players[rival]!) };
    this.showNotice(this.text(`ui.detour.${whose}`, facts), "bounce");
  }
}

function seatOnTurn({ turn, players }: QuoridorState): Seat {
  return turn !== null && players[1] === turn ? 1 : 0;
}

function isLegalWall({ legalWalls }: QuoridorState, wall: WallSlot): boolean {
  const key = wallKey(wall);
  return legalWalls.some((other) => wallKey(other) === key);
}

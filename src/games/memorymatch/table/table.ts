import type { ShellConfig, TableOutcome, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { cellTargets } from "@/runtime/scene/cellTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import { attempt } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { canTurn, isCard, type MemoryMatchState } from "../board";
import { BOARD_SIZE, GRID, indexOf } from "./layout";
import { cardText, describeBoard, isSolo, present } from "./presentation";
import { MemoryMatchScene } from "./scene";
import { OWNER_COLORS, SEAT_DARK } from "./seatMarks";
import { STYLES } from "./styles";

/** On a shared device, a mismatch is shown for this long before the next player can turn a card. */
const HAND_ON_MS = 900;

export class MemoryMatchModule extends BoardModule<MemoryMatchState, MemoryMatchScene> {
  private ignoreTapsUntil = 0;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardLabelKey: "ui.a11y.board",
      boardClass: "mem-board",
      sfxFiles: soundFiles("flip", "pair", "win", "lose", "tie", "urgent"),
      seatColors: [OWNER_COLORS[0], OWNER_COLORS[1]],
      seatDark: SEAT_DARK,
      extraCss: STYLES,
      urgentMs: 8000,
      toastMs: 2500,
    };
  }

  createScene(): MemoryMatchScene {
    return new MemoryMatchScene((index) => this.onCardTap(index));
  }

  override afterLayout(): void {
    this.addTargets("ui.a11y.cards", (row, col) => this.onCardTap(indexOf({ row, col })));
  }

  onCardTap(index: number): void {
    const { state } = this;
    if (!state || performance.now() < this.ignoreTapsUntil) return;
    if (this.pending && !this.overlayOpen()) this.turn(index);
    else if (!this.guardTap(state)) return;
    else if (!isCard(index)) this.showError("errors.out_of_bounds", "cards");
    else if (!canTurn(state, index)) this.showError("errors.already_open", "cards");
    else this.turn(index);
  }

  /**
   * Turns a card, or queues the tap until the flip before it is answered. Drops the tap if others
   * have played since, even if it's this player's turn again.
   */
  private turn(index: number, seenSeq = this.state!.moveSeq): void {
    const state = this.state!;
    const isOvertaken = state.moveSeq > seenSeq + 1;
    if (isOvertaken || !this.isOwnTurn(state)) this.scene?.cancelTurn();
    else if (!canTurn(state, index)) return;
    else if (this.keepTap(() => this.turn(index, state.moveSeq))) this.scene?.beginTurn(index);
    else this.play({ type: "flip", index }, (scene) => scene.beginTurn(index));
  }

  /** Also drops a queued second card, because it was chosen to match the first one. */
  override takeBackMove(): void {
    this.keptTaps = [];
    this.scene?.cancelTurn();
  }

  override hintsFor(state: MemoryMatchState): boolean {
    return this.mayAct(state);
  }

  show(state: MemoryMatchState, change: StateChange): void {
    const mayAct = this.mayAct(state);
    const separator = this.host?.dir === "rtl" ? "،" : ",";
    const cells = cellTargets(GRID, (spot) => {
      const index = indexOf(spot);
      const content = cardText(this, state, index);
      return {
        label: `${this.cellText("ui.a11y.card", spot)}${separator} ${content}`,
        available: mayAct && canTurn(state, index),
      };
    });
    this.targets?.update(cells);
    this.setTurnColor(state.players.indexOf(state.turn ?? 0), state.turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
    const { lastMove } = state;
    // Ignore a quick third tap: it would turn the next player's first card.
    if (change === "moved" && this.isShared() && lastMove?.matched === false) {
      this.ignoreTapsUntil = performance.now() + HAND_ON_MS;
    }
    if (change === "moved" && lastMove?.matched && this.controls(lastMove.player)) {
      attempt(() => this.host?.haptic("success"));
    }
  }

  /** Solo play has no result screen, but finishing still plays the end sound. */
  override finishedStandings(state: MemoryMatchState): TableOutcome | null {
    if (!isSolo(this)) return super.finishedStandings(state);
    return state.phase === FINISHED_PHASE ? { ranking: state.players } : null;
  }

  describe(): TablePresentation<MemoryMatchState> {
    return present(this);
  }
}

/*
 * Connects the dominoes state with the board, the dock and the player's taps. `handleState` first
 * drops an outdated selection and updates the remembered hand, and only then passes the state to
 * the base class; `show` draws the dock from both. Taps on tiles, ends and the draw button are
 * checked against the current state and leave as intents through `play`. The hand is read through
 * `handOf`, which prefers the tiles in the state and falls back on the remembered ones, so what is
 * playable, whether to draw and what is shown rest on the same tiles.
 */
import "@/runtime/table/styles/dock.css";
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import type { Rack } from "@/runtime/rack/rack";
import type { PlayerId } from "@/runtime/rules/state";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import type { DominoesState } from "../rules";
import { type ChainEnd, type DominoTile, fittingEnds, isSameTile } from "../tiles";
import { createDock, DOCK_HTML, renderDock } from "./dock";
import { TABLE } from "./layout";
import { describeBoard, leadersOf, present } from "./presentation";
import { DominoesChainScene, type EndHints } from "./scene";
import { STYLES } from "./styles";

export class DominoesModule extends BoardModule<DominoesState, DominoesChainScene> {
  /** Chosen but not placed yet. */
  private selected: DominoTile | null = null;
  /** The viewer's hand, kept because some online updates come without tiles. */
  private ownHand: readonly DominoTile[] = [];
  /**
   * The `moveSeq` for which the state was last requested again. It limits requests to one per
   * move, so an answer that still lacks tiles can't start a loop.
   */
  private resyncedAt: number | null = null;
  /**
   * Null until `afterLayout`; `show` skips the dock until then.
   */
  private rack: Rack | null = null;

  shellConfig(): ShellConfig {
    return {
      boardWidth: TABLE.width,
      boardHeight: TABLE.height,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("place", "draw", "win", "lose", "tie", "urgent"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      hasBottomRow: true,
      dockHtml: DOCK_HTML,
      extraCss: STYLES,
    };
  }

  createScene(): DominoesChainScene {
    // Taps on the board's ends take the same path as the end buttons in the dock.
    return new DominoesChainScene((end) => this.onEndTap(end));
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    this.rack = createDock(this, (tile) => this.onTileTap(tile));
  }

  /**
   * The opening tile is placed at once. Other tiles are selected by the first tap and placed by the
   * second.
   */
  onTileTap(tile: DominoTile): void {
    const { state, selected } = this;
    if (!state || !this.guardTap(state)) return;
    // Before the first tile is laid, this lets only the opening tile through.
    if (!this.playableOf(state).some((other) => isSameTile(other, tile))) return;
    const ends = fittingEnds(tile, state.ends);
    // This case must come first: without a chain no end fits, so a second tap would only cancel
    // the selection. The end given doesn't matter, as `withTile` ignores it for an empty chain.
    if (state.chain.length === 0) {
      this.place(tile, "left");
    } else if (!selected || !isSameTile(selected, tile)) {
      this.select(tile);
      this.host?.haptic("light");
    } else if (ends.length === 1) {
      // With the ends 3 and 5, the tile [2, 5] fits only on the right, so the second tap is
      // unambiguous.
      this.place(tile, ends[0]!);
    } else {
      // The tile fits at both ends, such as [3, 5] at 3 and 5 or [2, 5] at 5 and 5. A second tap
      // can't tell which one is meant, so it cancels the selection.
      this.select(null);
    }
  }

  onEndTap(end: ChainEnd): void {
    const { state, selected } = this;
    if (!state || !selected || !this.guardTap(state)) return;
    // A tap on an end that doesn't fit keeps the selection, so the player can try again.
    if (this.chosenEnds(state).includes(end)) this.place(selected, end);
  }

  override handleClick(target: Element): void {
    // The click may land on an element inside the button.
    const button = target.closest<HTMLElement>("[data-action]");
    if (button?.dataset.action === "draw") this.draw();
    else if (button?.dataset.action === "end") this.onEndTap(button.dataset.end as ChainEnd);
    else super.handleClick(target);
  }

  override handleState(state: DominoesState, meta: StateMeta): void {
    // `this.state` is still the previous state here, so this must run before the base class takes
    // the new one. A repeated delivery with the same `moveSeq` keeps the selection.
    if (state.moveSeq !== this.state?.moveSeq) this.selected = null;
    this.holdOwnHand(state);
    super.handleState(state, meta);
  }

  override hintsFor(state: DominoesState): EndHints {
    return this.mayAct(state) ? this.chosenEnds(state) : [];
  }

  show(state: DominoesState, change: StateChange): void {
    if (this.rack) {
      renderDock(this, this.rack, {
        state,
        hand: this.handOf(state),
        playable: this.playableOf(state),
        selected: this.selected,
        ends: this.chosenEnds(state),
        active: this.mayAct(state),
        mustDraw: this.mayAct(state) && this.mustDraw(state),
        onTurn: this.isOwnTurn(state),
      });
    }
    const { turn, players } = state;
    this.setTurnColor(turn === null ? 0 : players.indexOf(turn), turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
    // Sounds and notices belong to a move; other changes only redraw.
    if (change === "moved") this.announce(state);
  }

  describe(): TablePresentation<DominoesState> {
    return present(this);
  }

  /** The hand of the player at this device; empty for spectators. */
  handOf(state: DominoesState): readonly DominoTile[] {
    const player = this.actingSeat(state.turn);
    // An empty list in the state counts as a hand here; only a missing one falls back on the
    // remembered tiles.
    return player === null ? [] : (state.secret[player] ?? this.ownHand);
  }

  /**
   * Compares the known tiles with the public count. A difference means that tiles are missing or
   * outdated.
   */
  isHandComplete(state: DominoesState): boolean {
    return this.handOf(state).length === state.handCounts[this.actingSeat(state.turn) ?? 0];
  }

  /**
   * With a chain, these are the tiles that fit at an end. Without one, only the opening tile
   * counts, and if there is none, nothing is playable.
   */
  playableOf(state: DominoesState): readonly DominoTile[] {
    const { openingTile, ends } = state;
    return this.handOf(state).filter((tile) =>
      ends
        ? fittingEnds(tile, ends).length > 0
        : openingTile !== null && isSameTile(tile, openingTile),
    );
  }

  /**
   * An incomplete hand doesn't count as stuck, because a missing tile might fit. With the ends 3
   * and 5, a complete hand of just [0, 0] must draw as long as the boneyard isn't empty.
   */
  mustDraw(state: DominoesState): boolean {
    const isStuck = this.isHandComplete(state) && this.playableOf(state).length === 0;
    return isStuck && state.boneyardCount > 0;
  }

  chosenEnds(state: DominoesState): readonly ChainEnd[] {
    return this.selected ? fittingEnds(this.selected, state.ends) : [];
  }

  private select(tile: DominoTile | null): void {
    this.selected = tile;
    this.repaint();
  }

  private place(tile: DominoTile, end: ChainEnd): void {
    // Cleared before the intent is sent, so another tap on the tile selects it afresh instead of
    // sending it twice.
    this.selected = null;
    this.play({ type: "place", tile, end });
    this.host?.haptic("medium");
  }

  private draw(): void {
    const { state } = this;
    if (!state || !this.guardTap(state)) return;
    // Checked again here, as a click can arrive while a tile is playable.
    if (this.mustDraw(state)) this.play({ type: "draw" });
  }

  /**
   * Keeps the hand when an update comes without tiles. Requests the state again when its length is
   * wrong.
   */
  private holdOwnHand(state: DominoesState): void {
    const player = this.actingSeat(state.turn);
    if (player === null) return;
    // `moveSeq` only falls when another game starts, and then the remembered tiles are worthless.
    const isNewGame = state.moveSeq < (this.state?.moveSeq ?? 0);
    const hand = state.secret[player];
    // On a shared device, a state without tiles means that they must stay hidden while it is passed
    // on.
    if (hand?.length || this.isShared()) {
      // Online, an empty list doesn't get here; it is handled below like a missing one.
      this.ownHand = hand ?? [];
      return;
    }
    // The chain may hold the tile turned round, so [5, 2] there also removes [2, 5] from the hand.
    const laid = (tile: DominoTile) => state.chain.some((other) => isSameTile(other, tile));
    this.ownHand = isNewGame ? [] : this.ownHand.filter((tile) => !laid(tile));
    // Removing laid tiles is enough after a placement: two tiles minus the laid one match a count
    // of 1. After a draw the count is one higher than the tiles known, so the state is needed
    // again.
    if (this.isHandComplete(state) || this.resyncedAt === state.moveSeq) return;
    // Set before the request, so a state delivered during the call doesn't cause a second one.
    this.resyncedAt = state.moveSeq;
    this.host?.resync?.();
  }

  private announce(state: DominoesState): void {
    const { passed, lastMove } = state;
    if (lastMove?.type === "place") this.cueSfx("sfx-place", 0.5);
    else if (lastMove) this.cueSfx("sfx-draw", 0.45);
    const own = this.actingSeat(state.turn);
    // The end goes first, so passes or a draw in the same state don't get a notice of their own.
    if (state.turn === null) {
      this.announceEnd(state);
    } else if (passed.length > 0) {
      // If the viewer is among those who passed, the notice addresses the viewer; otherwise it
      // names the first of them.
      const mine = own !== null && passed.includes(own);
      const name = this.isolatedName(passed[0]!);
      this.showNotice(this.text(mine ? "ui.youPassed" : "ui.passed", { name }), "skip");
    } else if (lastMove?.type === "draw") {
      const mine = lastMove.player === own;
      const name = this.isolatedName(lastMove.player);
      this.showToast(this.text(mine ? "ui.youDrew" : "ui.drew", { name }), "tiles");
    }
  }

  /**
   * Waits until the scene has settled, so the notice follows the last tile. Shows nothing if the
   * scene is missing or reports false, or if a state with another `moveSeq` has arrived meanwhile.
   */
  private async announceEnd(state: DominoesState): Promise<void> {
    // Compare `moveSeq`, not the state object: online, the same state often arrives twice.
    if (!(await this.scene?.whenSettled()) || this.state?.moveSeq !== state.moveSeq) return;
    const { endReason, winner, pipTotals } = state;
    if (endReason === "domino" && typeof winner === "number") {
      // On a shared device `ownPlayer` is null, so the winner is named instead of addressed.
      const key = winner === this.ownPlayer() ? "ui.dominoYou" : "ui.dominoBy";
      this.showNotice(this.text(key, { name: this.isolatedName(winner) }), "tiles", "six");
    } else if (endReason === "blocked" && pipTotals) {
      const leaders = leadersOf(state);
      const n = this.fmt()(pipTotals[leaders[0]!] ?? 0);
      const key = winner === "draw" ? "ui.lockedLevel" : "ui.locked";
      this.showNotice(this.text(key, { names: this.joinedNames(leaders), n }), "blocked");
    }
  }

  /** Null on a shared device and for spectators. */
  private ownPlayer(): PlayerId | null {
    return this.spectating() ? null : (this.host?.match.myPlayerId ?? null);
  }

  /**
   * Three names A, B and C give `first` as A and B with the joiner between them, and `last` as C.
   * With two names `first` is just A, and an empty list gives an empty text.
   */
  private joinedNames(players: readonly PlayerId[]): string {
    const names = players.map((player) => this.isolatedName(player));
    if (names.length < 2) return names[0] ?? "";
    const first = names.slice(0, -1).join(this.text("ui.namesJoin"));
    return this.text("ui.namesAnd", { first, last: names.at(-1) });
  }
}

import "@/runtime/table/styles/dock.css";
import type { GameEvent, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { SEAT_PALETTE } from "@/runtime/tokens";
import { createHeldHand } from "../../cards/heldHand";
import type { CardCode } from "../../cards/identity";
import type { Play } from "../actions";
import { captureSets } from "../captures";
import type { ChaharBargState } from "../rules";
import { breakdownHtml } from "./breakdown";
import { buildControls, updateControls } from "./dock";
import { present } from "./presentation";
import { ChaharBargScene, FELT } from "./scene";
import { type CardTable, claimOutcome, selectedPlay } from "./selection";
import { STYLES } from "./styles";
import { buildSurface, type Surface } from "./surface";
import { roundLine, surLine } from "./words";

/** Partners share a colour. */
const PALETTE = [1, 0, 1, 0].map((index) => SEAT_PALETTE[index]!);

export class ChaharBargModule
  extends BoardModule<ChaharBargState, ChaharBargScene>
  implements CardTable
{
  readonly hand = createHeldHand(this);
  owner: PlayerId | null = null;
  selected: CardCode | null = null;
  taking: CardCode[] = [];
  private surface: Surface | null = null;

  shellConfig(): ShellConfig {
    return {
      boardWidth: FELT.width,
      boardHeight: FELT.height,
      boardClass: "qeb-felt chahar-table",
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("play", "capture", "sur", "win", "lose", "tie", "urgent"),
      seatColors: PALETTE.map(({ color }) => color),
      seatDark: PALETTE.map(({ dark }) => dark),
      dockHtml: '<div class="chahar-controls" data-el="controls"></div>',
      hasBottomRow: true,
      extraCss: STYLES,
    };
  }

  createScene(): ChaharBargScene {
    return new ChaharBargScene();
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    buildControls(this);
    this.surface = buildSurface(this);
  }

  selectCard(card: CardCode): void {
    const { state } = this;
    if (!state || !this.guardTap(state) || !this.hand.complete) return;
    const sets = captureSets(card, state.table);
    this.selected = card;
    this.taking = sets.length === 1 ? sets[0]! : [];
    this.clearNotice();
    this.afterChoice();
  }

  toggleTaking(card: CardCode): void {
    const { state, taking } = this;
    if (!state || !this.selected || !this.guardTap(state)) return;
    this.taking = taking.includes(card)
      ? taking.filter((other) => other !== card)
      : [...taking, card];
    this.afterChoice();
  }

  override handleClick(target: Element): void {
    const action = target.closest<HTMLElement>("[data-action]")?.dataset.action;
    if (action === "round-details") this.showRoundDetails();
    else if (action === "clear") this.cancelSelection();
    else if (action === "confirm") this.submit(selectedPlay(this));
    else if (action === "claim" && claimOutcome(this)) this.submit({ type: "claim" });
    else super.handleClick(target);
  }

  private afterChoice(): void {
    this.host?.haptic("light");
    this.redraw();
  }

  private cancelSelection(): void {
    const card = this.selected;
    this.clearSelection();
    this.redraw();
    this.surface?.focusCard(card);
  }

  private submit(move: Play | { type: "claim" } | null): void {
    const { state } = this;
    if (!move || !state || !this.guardTap(state)) return;
    // The focused button is hidden now: move the focus to the hand.
    const fromDock = this.els.controls?.contains(this.doc().activeElement);
    this.clearNotice();
    this.clearSelection();
    if (!this.send(move)) return;
    this.host?.haptic("medium");
    this.drawPending(state, () => this.redraw());
    if (fromDock) this.surface?.focusCard(null);
  }

  private clearSelection(): void {
    this.selected = null;
    this.taking = [];
  }

  private showRoundDetails(): void {
    if (this.state) this.showSheet(breakdownHtml(this, this.state));
  }

  override handleState(state: ChaharBargState, meta: StateMeta): void {
    const before = this.state;
    if (before?.moveSeq !== state.moveSeq || before.turn !== state.turn) this.clearSelection();
    super.handleState(this.withHeldHand(state), meta);
  }

  /** Public updates carry no cards: fills in the hand kept on this device. */
  private withHeldHand(state: ChaharBargState): ChaharBargState {
    const before = this.state;
    const { players, hands, table, captured, handSizes, round, batchNumber } = state;
    const owner = this.actingSeat(state.turn);
    const seat = owner === null ? -1 : players.indexOf(owner);
    const isOtherHand =
      owner !== this.owner ||
      round !== before?.round ||
      batchNumber !== before.batchNumber ||
      state.moveSeq < before.moveSeq;
    this.owner = seat < 0 ? null : owner;
    const gone = [table, ...captured].flat();
    const expected = handSizes[seat] ?? 0;
    const news = { shown: hands[seat] ?? [], gone, expected, isOtherHand };
    this.hand.follow(state, seat < 0 ? null : news);
    const own = [...this.hand.cards];
    return { ...state, hands: hands.map((hand, other) => (other === seat ? own : hand)) };
  }

  override handleEvent(event: GameEvent): void {
    super.handleEvent(event);
    this.clearSelection();
    this.redraw();
  }

  override onLockExpired(): void {
    super.onLockExpired();
    this.redraw();
  }

  show(state: ChaharBargState, change: StateChange, before: ChaharBargState | null): void {
    const isPlay = change === "moved";
    this.surface?.update(state, isPlay ? before : null);
    updateControls(this, state);
    this.setTurnColor(state.players.indexOf(state.turn ?? Number.NaN), state.turn !== null);
    if (isPlay && before) this.announce(state, before);
  }

  describe(): TablePresentation<ChaharBargState> {
    return present(this);
  }

  private redraw(): void {
    const { state } = this;
    if (!state) return;
    this.surface?.update(state, null);
    updateControls(this, state);
    this.refreshPresentation();
  }

  private announce(state: ChaharBargState, before: ChaharBargState): void {
    const { lastRound } = state;
    if (lastRound && lastRound.number !== before.lastRound?.number) {
      const line = roundLine(this, state, lastRound, before.turn);
      this.showNotice(line, lastRound.claimed ? "finish" : "cards");
      return;
    }
    const sur = surLine(this, state);
    if (sur) this.showNotice(sur, "score", state.lastMove?.sur === "earned" ? "feast" : undefined);
  }
}

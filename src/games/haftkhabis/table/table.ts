/*
 * Runs the card table on screen: it turns taps into moves and game states into an updated,
 * animated table. Taps build up a selection, which is sent once it equals a legal move. In the
 * other direction, handleState fills in the viewer's cards before the base class takes the state,
 * and show updates the parts and starts the card flights. The parts read the owner, hand and
 * selection from the module, so these must be current before an update. They are built in
 * afterLayout, and until then show draws nothing.
 */
import { afterLayout } from "@/core/defer/afterLayout";
import { afterPaint, latestAfterPaint } from "@/core/defer/afterPaint";
import "@/runtime/table/styles/dock.css";
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import { reportMotion } from "@/runtime/scene/pageMotion";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { createHeldHand } from "../../cards/heldHand";
import { type CardCode, isSuit, rankOf } from "../../cards/identity";
import { type Action, TWO } from "../actions";
import type { HaftKhabisState } from "../rules";
import { buildCentre, type Centre } from "./centre";
import { buildChooser, type Chooser } from "./chooser";
import { buildControls, DOCK_HTML, updateControls } from "./dock";
import { buildEffectRow, type EffectRow } from "./effectRow";
import { type CardFlight, moveEffects } from "./effects";
import { showFlights } from "./flights";
import { buildHand, type HandZone } from "./hand";
import { present } from "./presentation";
import { FELT, HaftKhabisTableScene } from "./scene";
import { buildSeats, type Seats } from "./seats";
import { STYLES } from "./styles";
import { type HaftKhabisTable, lastGain, openActions, type Selection, selectedPlay } from "./view";
import { caughtLine } from "./words";

interface Parts {
  seats: Seats;
  centre: Centre;
  hand: HandZone;
  chooser: Chooser;
  effect: EffectRow;
  /** For cards in flight. */
  layer: HTMLElement;
}

export class HaftKhabisModule
  extends BoardModule<HaftKhabisState, HaftKhabisTableScene>
  implements HaftKhabisTable
{
  /**
   * Outlives the single states. While it isn't complete, openActions returns no moves, so nothing
   * can be played or drawn.
   */
  readonly hand = createHeldHand(this);
  owner: PlayerId | null = null;
  /**
   * Replaced as a whole, not changed in place. Submitting, a new state and a move taken back all
   * reset it to null.
   */
  selection: Selection | null = null;
  private parts: Parts | null = null;
  /** The lines and buttons around the cards, which would delay the frame that shows a move. */
  private readonly updateDock = latestAfterPaint();
  /** Position of the card that was just played, where its animation starts. */
  private sentFrom: DOMRectReadOnly | null = null;
  /** Cards drawn by the viewer whose faces haven't arrived yet. They are animated when they do. */
  private waiting: CardFlight[] = [];

  shellConfig(): ShellConfig {
    return {
      boardWidth: FELT.width,
      boardHeight: FELT.height,
      boardClass: "qeb-felt haft-table",
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("play", "draw", "special", "win", "lose", "tie", "urgent"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      dockHtml: DOCK_HTML,
      hasBottomRow: true,
      extraCss: STYLES,
    };
  }

  createScene(): HaftKhabisTableScene {
    return new HaftKhabisTableScene();
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    buildControls(this);
    const parts: Parts = {
      seats: buildSeats(this),
      centre: buildCentre(this),
      hand: buildHand(this),
      chooser: buildChooser(this),
      effect: buildEffectRow(this),
      layer: this.el("div", { className: "haft-flights", attrs: { "aria-hidden": "true" } }),
    };
    this.parts = parts;
    const { seats, centre, effect, hand, chooser, layer } = parts;
    // The order of the rows in the page, which differs from the order in which they are built.
    const rows = [seats, centre, effect, hand, chooser].map(({ element }) => element);
    const surface = this.el("div", {
      className: "haft-surface",
      attrs: { dir: this.host?.dir ?? "rtl" },
      children: rows,
    });
    this.els.board?.append(surface, layer);
    if (typeof ResizeObserver === "undefined") return;
    const observer = new ResizeObserver(() => hand.resize());
    observer.observe(hand.element);
    // Without this the observer would go on watching the hand after the table is taken down.
    this.unsubscribers.push(() => observer.disconnect());
  }

  /** The first tap selects a card, the second plays it. */
  pickCard(card: CardCode): void {
    if (!this.state || !this.guardTap(this.state)) return;
    // While a jack has no suit or a two no target, selectedPlay gives null and submit does
    // nothing, so a second tap leaves the card selected.
    if (this.selection?.card === card) {
      this.submit(selectedPlay(this));
      return;
    }
    const others = this.state.players.filter((player) => player !== this.owner);
    // With two players there is only one possible target.
    const target = rankOf(card) === TWO && others.length === 1 ? others[0]! : null;
    // Starts afresh: a suit, target or announcement chosen for another card isn't carried over.
    this.choose({ card, suit: null, target, declared: false });
  }

  /** Explains why a card can't be played now. */
  refuseCard(card: CardCode): void {
    const { state, hand } = this;
    if (!state || !this.guardTap(state) || !hand.complete) return;
    // The drawn card is the last in the hand. With H3 H4 and a drawn C3, tapping H3 gives
    // "drawn_only", but tapping C3 gives "must_match". An open seven takes precedence over both.
    const isOld = state.phase === "drawn" && card !== hand.cards.at(-1);
    const reason = state.pendingDraw > 0 ? "answer_seven" : isOld ? "drawn_only" : "must_match";
    this.showError(`errors.${reason}`, "cards");
  }

  override handleClick(target: Element): void {
    const button = target.closest<HTMLElement>("[data-action]");
    const { action, suit, player } = button?.dataset ?? {};
    const { selection } = this;
    if (action === "draw" || action === "pass" || action === "catch_last_card") {
      // An action that isn't legal now is not found, and submit ignores undefined.
      this.submit(openActions(this).find(({ type }) => type === action));
    } else if (!selection) super.handleClick(target);
    else if (action === "suit" && isSuit(suit)) this.choose({ ...selection, suit });
    else if (action === "target") this.choose({ ...selection, target: Number(player) });
    else if (action === "last-card") {
      this.choose({ ...selection, declared: !selection.declared });
    } else if (action === "confirm") this.submit(selectedPlay(this));
    else if (action === "clear") {
      this.selection = null;
      this.redraw();
      // Comes after the redraw and uses the selection read at the start, because the field is
      // already null.
      this.parts?.hand.rack.buttonOf(selection.card)?.focus({ preventScroll: true });
    } else super.handleClick(target);
  }

  private choose(selection: Selection): void {
    this.selection = selection;
    this.host?.haptic("light");
    this.redraw();
  }

  private submit(action: Action | null | undefined): void {
    const { state, parts } = this;
    if (!action || !state || !this.guardTap(state)) return;
    this.clearNotice();
    const card = action.type === "play" ? parts?.hand.rack.buttonOf(action.card) : null;
    // Measured before the redraw, which may move or remove the card.
    this.sentFrom = card?.getBoundingClientRect() ?? null;
    this.selection = null;
    // Read before the redraw, because hiding or disabling the pressed button can take the focus
    // away from it.
    const focused = this.doc().activeElement;
    if (!this.send(action)) return;
    parts?.hand.clearNewMarks();
    this.host?.haptic("medium");
    this.drawPending(state, () => this.redraw());
    // The pressed button is hidden or disabled now: move the focus to the hand.
    const isElsewhere = !parts?.hand.element.contains(focused);
    // A focus outside the table is left alone, and so is one that was already in the hand.
    if (isElsewhere && this.root?.contains(focused))
      this.later(afterPaint, () => parts?.hand.rack.focus());
  }

  override handleState(state: HaftKhabisState, meta: StateMeta): void {
    // The hand is filled in first, so whatever reads the stored state finds the owner's cards in
    // `secret`.
    super.handleState(this.withHeldHand(state), meta);
  }

  /** Public updates carry no cards: fills in the hand kept on this device. */
  private withHeldHand(state: HaftKhabisState): HaftKhabisState {
    // Still the previous state, because the base class gets the new one only after this method
    // returns.
    const before = this.state;
    const owner = this.actingSeat(state.turn);
    // From 5 to 6 is a step of 1, and the kept hand can be followed; from 5 to 7 is a gap. The
    // first state counts as 0.
    const step = state.moveSeq - (before?.moveSeq ?? state.moveSeq);
    // After a gap, the hand may have changed even if its size is right.
    const isOtherHand = owner !== this.owner || step < 0 || step > 1;
    this.owner = owner !== null && state.players.includes(owner) ? owner : null;
    if (this.owner === null) {
      this.hand.follow(state, null);
      return { ...state, secret: {} };
    }
    const shown = state.secret[this.owner] ?? [];
    const expected = state.handCounts[this.owner] ?? 0;
    this.hand.follow(state, { shown, gone: state.discard, expected, isOtherHand });
    // A new object with a copy of the cards, so neither the delivered state nor the held hand is
    // changed through it.
    return { ...state, secret: { [this.owner]: [...this.hand.cards] } };
  }

  show(state: HaftKhabisState, change: StateChange, before: HaftKhabisState | null): void {
    const { parts } = this;
    if (!parts) return;
    if (change !== "repeated") this.selection = null;
    // Unless exactly a move happened, there is no earlier state to compare with, and so no move to
    // animate.
    const { flights, shuffled } = moveEffects(change === "moved" ? before : null, state);
    // A repeated state may bring the faces that were missing, so the waiting flights are kept for
    // it.
    if (change !== "repeated") this.waiting = flights;
    const { seats, centre, hand, layer } = parts;
    const added = this.update(state);
    // The first state shows no move, so the table opens complete.
    if (!before) this.updateDock.flush();
    if (shuffled) centre.showShuffle();
    // Without an animation, for example after reloading, still show what the last action gave.
    const gain = change !== "repeated" && flights.length === 0 && lastGain(state);
    if (gain) seats.showGain(...gain);
    // The viewer's own draw waits until the hand is complete; other flights start at once, even if
    // their faces are unknown.
    const due = this.waiting.filter((flight) => this.hand.complete || !this.isOwnDraw(flight));
    this.waiting = this.waiting.filter((flight) => !due.includes(flight));
    const places = { seats, centre, hand, layer, added, sentFrom: this.sentFrom };
    if (due.length > 0)
      reportMotion(
        layer,
        afterLayout(() => showFlights(this, due, places)),
      );
    // `places` already holds the position for the queued flights. Kept longer, it would be the
    // start of a later move.
    if (change !== "repeated") this.sentFrom = null;
    if (change === "moved" && state.lastMove?.type === "catch_last_card") {
      this.showNotice(caughtLine(this, state.lastMove), "cards", "penalty");
    }
  }

  private isOwnDraw({ player, card }: CardFlight): boolean {
    return player === this.owner && card === null;
  }

  /** Updates everything except the animations; returns the cards that are new in the hand. */
  private update(state: HaftKhabisState): CardCode[] {
    const { parts } = this;
    if (!parts) return [];
    // Moving the focus, as the hand does, forces a layout, which costs least before other changes.
    const added = parts.hand.update(state);
    parts.seats.update(state);
    parts.centre.update(state);
    parts.chooser.update(state);
    this.updateDock(() => {
      // The callback runs after the paint, when the table may already be gone.
      if (!this.host) return;
      parts.effect.update(state);
      updateControls(this, state);
    });
    // Without a player on turn, indexOf looks for NaN, which it never finds, and gives -1.
    this.setTurnColor(state.players.indexOf(state.turn ?? Number.NaN), state.turn !== null);
    return added;
  }

  override takeBackMove(): void {
    super.takeBackMove();
    // The card wasn't played after all, so no later flight may start from its position.
    this.sentFrom = null;
    this.selection = null;
    this.redraw();
  }

  /**
   * Shows the current state again after a local change, without starting flights. Does nothing
   * before the first state.
   */
  private redraw(): void {
    if (!this.state) return;
    this.update(this.state);
    // An answer to the player's own tap.
    this.updateDock.flush();
    this.refreshPresentation();
  }

  describe(): TablePresentation<HaftKhabisState> {
    return present(this);
  }
}

/*
 * Runs the Hokm table: it turns incoming states into drawings, sounds, spoken messages and timed
 * animations, and turns taps into moves. A state enters through handleState, which takes it at
 * once or queues it while the result of a hand is being read; take fills in the player's own
 * cards, and show picks the cue, starts the timers and draws. Timers and taps draw again through
 * redraw, without a new flight. The pending cancel functions double as flags for a held trick and
 * a hidden winner, so they have to be null before the redraw that ends such a wait.
 */
import { afterLayout } from "@/core/defer/afterLayout";
import "@/runtime/table/styles/dock.css";
import { clamp } from "@/core/numbers";
import { prefersReducedMotionIn } from "@/core/reducedMotion";
import type { GameEvent, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { reportMotion } from "@/runtime/scene/pageMotion";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { SEAT_PALETTE } from "@/runtime/tokens";
import { suitLabel } from "../../cards/cardName";
import { createHeldHand } from "../../cards/heldHand";
import { type CardCode, isSuit, type Suit } from "../../cards/identity";
import { isOwn } from "../../cards/players";
import type { HokmState } from "../rules";
import { seatPosition, type TrickPlay } from "../tricks";
import { type DisplayCue, displayCueFor } from "./cue";
import { showDeal } from "./deal";
import { buildDock, updateDock } from "./dock";
import { buildFelt, type Felt } from "./felt";
import { buildHandZone, type HandZone } from "./handZone";
import { lastTrickHtml } from "./lastTrick";
import { present } from "./presentation";
import { HokmStage } from "./scene";
import { STYLES } from "./styles";
import {
  commandMode,
  type HokmTable,
  isHoldingLastHand,
  mayPlayCard,
  onlyCard,
  openCards,
  ownTeam,
  viewSeat,
} from "./view";

/** Partners share a colour. */
const PALETTE = [1, 0, 1, 0].map((index) => SEAT_PALETTE[index]!);

/**
 * How long a finished trick stays on the table. With a turn clock, it stays until the next turn's
 * clock starts.
 */
const TRICK_HOLD_MS = 1750;
/** The gathering animation starts this long before the hold ends. */
const GATHER_MS = 280;
/**
 * After a hand ends, its result is shown for `HAND_READ_MS`; states that arrive meanwhile are
 * queued and then shown every `CATCH_UP_MS`.
 */
const HAND_READ_MS = 1800;
const CATCH_UP_MS = 600;
/** Tolerance for clock differences between server and device. */
const CLOCK_ERROR_MS = 80;
/** Delay before the winning card is highlighted. */
const REVEAL = { mostMs: 400, marginMs: 350 };
/**
 * Has to cover every cue kind except sync, because show looks up the entry by the kind of the cue.
 */
const SOUNDS = { deal: 0.5, play: 0.55, trick: 0.5, trump: 0.55 };

/**
 * Two waits work at different levels. The trick hold keeps finished cards on the table although
 * the newer state has been taken; the reading time keeps whole states from being taken. Both can
 * follow each other after the last trick of a hand.
 */
export class HokmModule extends BoardModule<HokmState, HokmStage> implements HokmTable {
  /**
   * Outlives single states: withHeldHand updates it from each state and copies its cards back into
   * that state.
   */
  readonly hand = createHeldHand(this);
  /**
   * The card that waits for confirmation. Each new state, a sent move and an error clear it.
   */
  selected: CardCode | null = null;
  /**
   * Set just before the move is sent; the next new state or takeBack clears it.
   */
  sent: CardCode | null = null;
  /**
   * What the shown state has to animate. Sync means nothing, and finishGathering returns to it
   * when the trick has left the table.
   */
  cue: DisplayCue = { kind: "sync" };
  /** Where the sent card was in the hand: its flight to the table starts there. */
  private sentFrom: DOMRectReadOnly | null = null;
  /**
   * On the clock of performance.now(), and used only without a deadline; 0 means no hold.
   */
  private holdUntil = 0;
  /**
   * On the same clock as holdUntil. It lies after the hold, so the reading time starts when the
   * trick is gone.
   */
  private readUntil = 0;
  /** States that arrived while the result of a hand was still shown. */
  private queuedStates: [HokmState, StateMeta][] = [];
  /** Cancels the timers that end the display of a finished trick; null if none is shown. */
  private cancelGathering: (() => void) | null = null;
  /** Cancels the timer that ends `isRevealing`; null if it's false. */
  private cancelReveal: (() => void) | null = null;
  /** The hand before the deal, while the deal animation waits for the last trick to be gathered. */
  private waitingDeal: readonly CardCode[] | null = null;
  /** Callbacks for notices that would cover the finished trick. */
  private whenGathered: (() => void)[] = [];
  /**
   * This and the hand zone are null until afterLayout has built them, hence the optional calls.
   */
  private felt: Felt | null = null;
  private zone: HandZone | null = null;

  shellConfig(): ShellConfig {
    return {
      boardWidth: 800,
      boardHeight: 720,
      boardClass: "qeb-felt hokm-rebuilt-frame",
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("deal", "play", "trick", "trump", "win", "lose", "urgent"),
      seatColors: PALETTE.map(({ color }) => color),
      seatDark: PALETTE.map(({ dark }) => dark),
      dockHtml:
        '<section class="hokm-command-deck" data-el="commandDeck" data-mode="waiting"></section>',
      hasBottomRow: true,
      urgentMs: 7000,
      extraCss: STYLES,
    };
  }

  createScene(): HokmStage {
    return new HokmStage();
  }

  /**
   * Builds the parts once; later draws only update them. The fixed ltr direction keeps the surface
   * from being mirrored on a right-to-left page.
   */
  override afterLayout(): void {
    this.hudSingleColumn();
    buildDock(this);
    this.felt = buildFelt(this);
    this.zone = buildHandZone(this);
    const parts = [this.felt.element, this.zone.heading, this.zone.element];
    this.els.board?.append(
      this.el("div", {
        className: "hokm-surface",
        attrs: { "data-el": "hokmSurface", dir: "ltr" },
        children: [
          ...parts,
          this.el("div", {
            className: "hokm-flight",
            attrs: { "data-el": "flight", "aria-hidden": "true" },
          }),
        ],
      }),
    );
  }

  /**
   * A tap can hit an element inside the button, so the action is looked up through the ancestors.
   * Unknown actions, and taps before the first state, go to the base class.
   */
  override handleClick(target: Element): void {
    const { state } = this;
    const button = target.closest<HTMLElement>("[data-action]");
    const action = button?.dataset.action;
    if (!state || !action) super.handleClick(target);
    else if (action === "last-trick") this.showLastTrick(state);
    else if (action === "clear-card") this.choose(null);
    else if (action === "confirm-card") this.playCard(state, this.selected);
    else if (action === "play-only-card") this.playCard(state, onlyCard(this, state));
    else if (action === "choose-trump") this.nameTrump(state, button.dataset.suit);
    else super.handleClick(target);
  }

  /**
   * Only marks the card; the confirm-card action sends it. Selecting another card replaces the
   * first.
   */
  selectCard(card: CardCode): void {
    const { state } = this;
    if (!state || !mayPlayCard(this, state) || !this.guardTap(state)) return;
    this.clearNotice();
    this.host?.haptic("light");
    this.choose(card);
  }

  /** Called when the player taps a card that doesn't follow suit. */
  refuseCard(): void {
    if (this.state && mayPlayCard(this, this.state)) this.showError("ui.followSuit", "cards");
  }

  private choose(card: CardCode | null): void {
    const before = this.selected;
    this.selected = card;
    this.redraw();
    // The pressed button has been removed with the selection: move the focus back to the card.
    if (!card && before) this.zone?.rack.buttonOf(before)?.focus({ preventScroll: true });
  }

  /**
   * Checks everything again, because the turn may have changed since the button was drawn. A null
   * card, from no selection or no single open card, ends here.
   */
  private playCard(state: HokmState, card: CardCode | null): void {
    if (!card || !mayPlayCard(this, state) || !openCards(this, state).includes(card)) return;
    if (!this.guardTap(state)) return;
    // Measured now, while the card is still in the hand. The flight starts only when the move
    // comes back in a state, and by then the button may be gone.
    this.sentFrom = this.zone?.rack.buttonOf(card)?.getBoundingClientRect() ?? null;
    this.sent = card;
    this.submit({ type: "play", card });
  }

  /**
   * The suit comes from an attribute of the button, so it's an unknown value until isSuit has
   * checked it.
   */
  private nameTrump(state: HokmState, suit: unknown): void {
    if (!isSuit(suit) || commandMode(this, state) !== "choose-trump") return;
    if (this.guardTap(state)) this.submit({ type: "trump", suit });
  }

  private submit(move: { type: "play"; card: CardCode } | { type: "trump"; suit: Suit }): void {
    const { state } = this;
    this.clearNotice();
    this.selected = null;
    // Read before sending, because the redraw can remove the pressed button and the focus with it.
    // In that case the focus goes to the hand below.
    const fromDock = this.els.commandDeck?.contains(this.doc().activeElement);
    if (!this.send(move)) return;
    this.host?.haptic("medium");
    // Until this postponed redraw runs, the deck keeps its old mode.
    this.drawPending(state, () => this.redraw());
    if (fromDock) this.zone?.rack.focus();
  }

  private showLastTrick(state: HokmState): void {
    const html = lastTrickHtml(this, state);
    if (html) this.showSheet(html);
  }

  /**
   * Keeps states in the order of their arrival. Example: a hand ends at 0 ms with a hold of 1750,
   * so its result is readable until 3550. A state at 2000 is queued and catchUp is set for 1550 ms
   * later; more states only join the queue.
   */
  override handleState(state: HokmState, meta: StateMeta): void {
    const left = this.readUntil - performance.now();
    // Nobody has to wait for the result if the shown state asks this player to act, for example to
    // name the trump suit.
    const isReading = left > 0 && !this.controls(this.state?.turn ?? null);
    if (meta.deadline !== null && this.isOwnTurn(state)) {
      // The player's time is running, so the result of the last hand must not delay the state.
      this.takeQueued();
      // Comes after the queued states, or an older state would replace this one.
      this.take(state, meta);
    } else if (this.queuedStates.length > 0) {
      // Even a repeated state waits here, since the state it repeats may still be in the queue.
      this.queuedStates.push([state, meta]);
    } else if (isReading && this.changeTo(state, meta) !== "repeated") {
      // Starts the queue. A repeated state doesn't get here: it shows nothing new but can bring
      // the player's own cards, so it's taken at once.
      this.queuedStates.push([state, meta]);
      this.later(left, () => this.catchUp());
    } else {
      this.take(state, meta);
    }
  }

  private take(state: HokmState, meta: StateMeta): void {
    super.handleState(this.withHeldHand(state), meta);
  }

  /**
   * Empties the queue before taking the first state, so isMoving no longer counts these states as
   * waiting while they're drawn.
   */
  private takeQueued(): void {
    for (const news of this.queuedStates.splice(0)) this.take(...news);
  }

  private catchUp(): void {
    // The queue can be empty here, because takeQueued doesn't cancel this timer.
    const next = this.queuedStates.shift();
    if (!next) return;
    this.take(...next);
    // Online, each state arrives twice: the public one, then the one with the player's own cards.
    while (this.queuedStates[0] && this.changeTo(...this.queuedStates[0]) === "repeated") {
      this.take(...this.queuedStates.shift()!);
    }
    // The next step comes after a pause, so that each move can be seen. Only the last one ends the
    // motion.
    if (this.queuedStates.length > 0) this.later(CATCH_UP_MS, () => this.catchUp());
    else this.endMotion();
  }

  /**
   * Also true after the last trick of a match: scheduleGathering sets no timer then, and the cards
   * stay.
   */
  get isTableClear(): boolean {
    return this.cancelGathering === null;
  }

  get isRevealing(): boolean {
    return this.cancelReveal !== null;
  }

  /**
   * Waiting states count as motion, because the table shows an older state than the latest one
   * received.
   */
  override isMoving(): boolean {
    const isHeld = !this.isTableClear || this.isRevealing;
    return this.queuedStates.length > 0 || isHeld || super.isMoving();
  }

  /** Fills in the player's own cards, which public updates don't contain. */
  private withHeldHand(state: HokmState): HokmState {
    // Spectators have seat -1, so no hand matches below and the hands stay as they arrived. Held
    // cards can't be carried over into a first state, an earlier move, another hand or a return to
    // naming the trump suit; isOtherHand marks these cases.
    const before = this.state;
    const { hands, players, playedCards, handSizes } = state;
    const player = this.actingSeat(state.turn);
    const seat = player === null ? -1 : players.indexOf(player);
    const isOtherHand =
      !before ||
      state.moveSeq < before.moveSeq ||
      state.handNumber !== before.handNumber ||
      (state.phase === "trump" && before.phase !== "trump");
    // Example: the player holds S14 H2 D9 and a public state says that H2 was played. Nothing is
    // shown, H2 is gone and two cards are expected, so S14 and D9 remain and the hand is complete.
    const news = { shown: hands[seat] ?? [], gone: playedCards, expected: handSizes[seat] ?? 0 };
    const isShown = seat >= 0 && state.phase !== FINISHED_PHASE;
    this.hand.follow(state, isShown ? { ...news, isOtherHand } : null);
    // A copy, so later changes to the held hand can't reach into this state. The received state
    // isn't changed either.
    const own = [...this.hand.cards];
    return { ...state, hands: hands.map((hand, other) => (other === seat ? own : hand)) };
  }

  /**
   * Sets the cue and the hold first, since the reveal, the announcement and the timers depend on
   * them. A repeated state keeps cue and selection and plays no sound, but is still drawn, because
   * it may contain the player's own cards.
   */
  show(state: HokmState, change: StateChange, before: HokmState | null): void {
    const isNew = change !== "repeated";
    const moved = change === "moved";
    if (isNew) {
      this.cue = displayCueFor(before, state, moved);
      this.sent = null;
      this.selected = null;
      const isHeld = this.cue.kind === "trick" && state.phase !== FINISHED_PHASE;
      this.holdUntil = isHeld ? performance.now() + TRICK_HOLD_MS : 0;
      this.revealWinner(state);
      // Announce results even if some moves were missed.
      if (before && state.moveSeq > before.moveSeq) this.announce(state, before);
      if (this.cue.kind !== "sync") this.cueSfx(`sfx-${this.cue.kind}`, SOUNDS[this.cue.kind]);
    }
    // Runs for repeated states too: they can bring another deadline or a corrected clock, which
    // moves the end of the hold.
    this.scheduleGathering(state);
    // Without a hold, no timer would run the notices that announce has just added.
    if (this.isTableClear && !this.hidesEnd()) this.runWhenGathered();
    this.draw(state, isNew ? this.freshPlay() : null);
    if (!isNew) {
      // The cards that a waiting deal needs may have come with this state.
      this.dealWhenFree(state);
      return;
    }
    // A deal that still waits from an earlier state is outdated now.
    this.waitingDeal = null;
    const isNewHand = state.phase === "trump" && state.handNumber !== before?.handNumber;
    if (this.cue.kind === "deal" || (moved && isNewHand)) {
      // For a new hand every card is new, so the list is empty. For a later deal it has the cards
      // the player already held.
      this.waitingDeal = isNewHand ? [] : (before?.hands[viewSeat(this, state)] ?? []);
      this.dealWhenFree(state);
    }
  }

  /**
   * Finds the card that has to fly: the one just played, or the last of the four if it completed
   * the trick.
   */
  private freshPlay(): TrickPlay | null {
    const { cue } = this;
    if (cue.kind === "play") return cue;
    return cue.kind === "trick" ? (cue.resolved.plays.at(-1) ?? null) : null;
  }

  /**
   * Queued states are taken first, so that the event meets the newest state.
   */
  override handleEvent(event: GameEvent): void {
    this.takeQueued();
    super.handleEvent(event);
    this.takeBack();
  }

  override onLockExpired(): void {
    super.onLockExpired();
    this.takeBack();
  }

  /** Returns a sent card to the hand after an error or a timeout. */
  private takeBack(): void {
    this.sent = null;
    // Otherwise the player's next card could start from this old place, even if it was played
    // without a tap.
    this.sentFrom = null;
    this.selected = null;
    this.redraw();
  }

  /** Time until play continues. With a turn clock, the server adds this time to the turn. */
  private holdLeftMs(): number {
    // Example: with a deadline of 21,750, a turn of 20,000 and server time 0, 1750 ms are left. At
    // server time 2000 it's -250: the turn's clock is already running.
    if (this.deadline !== null) return this.deadline - this.turnMs - this.serverNow();
    return this.holdUntil - performance.now();
  }

  /** Highlights the winning card when the last card has landed, if there is time for that. */
  private revealWinner({ phase }: HokmState): void {
    this.cancelReveal?.();
    this.cancelReveal = null;
    if (this.cue.kind !== "trick") return;
    const { mostMs, marginMs } = REVEAL;
    // A full hold leaves 1750 - 280 - 350 = 1120 ms, capped at 400. A finished match has no hold,
    // so it gets the full delay.
    const free = phase === FINISHED_PHASE ? mostMs : this.holdLeftMs() - GATHER_MS - marginMs;
    // Too little time gives a negative value, which becomes 0: the winner is then highlighted at
    // once and isRevealing stays false.
    const delay = prefersReducedMotionIn(this.doc()) ? 0 : clamp(free, 0, mostMs);
    this.felt?.revealAfter(delay);
    if (delay === 0) return;
    this.cancelReveal = this.later(delay, () => {
      // Has to come before isMoving, which would otherwise count this reveal itself.
      this.cancelReveal = null;
      // Usually the trick is still held, and a redraw adds the winner's name. If the hold has
      // ended already, or there was none, this timer is the last motion and has to bring the table
      // to rest.
      if (this.isMoving()) {
        this.redraw();
      } else {
        this.showHints();
        this.onBoardRest();
      }
    });
  }

  /**
   * Starts again from the time left at each state, so the old timers are cancelled first.
   */
  private scheduleGathering(state: HokmState): void {
    this.cancelGathering?.();
    this.cancelGathering = null;
    const left = this.holdLeftMs();
    // With no more than 80 ms left, the difference may just be clock error. The table then counts
    // as clear at once.
    if (state.phase === FINISHED_PHASE || left <= CLOCK_ERROR_MS) return;
    const steps = [this.later(left, () => this.finishGathering())];
    // Reads the list when it's called, so it also cancels the gathering step that is added below.
    this.cancelGathering = () => {
      for (const cancel of steps) cancel();
    };
    const { cue } = this;
    const isStill = prefersReducedMotionIn(this.doc());
    // If there is no room for the animation, or motion is reduced, the cards stay until the hold
    // ends and then disappear.
    if (cue.kind !== "trick" || left <= GATHER_MS || isStill) return;
    const position = seatPosition(cue.resolved.winnerSeat, viewSeat(this, state));
    // With a full hold, this starts at 1470 ms and leaves 280 ms for the movement.
    steps.push(this.later(left - GATHER_MS, () => this.felt?.gather(position)));
  }

  /**
   * The cue and the flag change before the redraw, or it would draw the trick as still held.
   * Notices and the waiting deal come next, and the motion ends last.
   */
  private finishGathering(): void {
    const { state } = this;
    if (!state) return;
    this.cue = { kind: "sync" };
    this.cancelGathering = null;
    this.redraw();
    this.runWhenGathered();
    this.dealWhenFree(state);
    this.endMotion();
  }

  private runWhenGathered(): void {
    // Takes the list out first, so each callback runs once and one added meanwhile waits for the
    // next time.
    for (const run of this.whenGathered.splice(0)) run();
  }

  /**
   * Can be called at any time: if something is missing, the deal keeps waiting and a later state
   * or the end of the hold tries again.
   */
  private dealWhenFree(state: HokmState): void {
    const { waitingDeal: before, felt, zone } = this;
    const layer = this.els.flight;
    if (!before || !felt || !zone || !layer || isHoldingLastHand(this, state)) return;
    // Online, the player's own cards arrive after the public state.
    if (!this.spectating() && !this.hand.complete) return;
    // Cleared before the start, so a repeated state can't deal the same cards twice.
    this.waitingDeal = null;
    // A deal cue already made this sound in show.
    if (this.cue.kind !== "deal") this.cueSfx("sfx-deal", SOUNDS.deal);
    const deal = { state, before, felt, rack: zone.rack, layer };
    reportMotion(
      layer,
      afterLayout(() => showDeal(this, deal)),
    );
  }

  describe(): TablePresentation<HokmState> {
    return present(this);
  }

  private redraw(): void {
    const { state } = this;
    if (!state) return;
    this.draw(state, null);
    this.refreshPresentation();
  }

  private draw(state: HokmState, played: TrickPlay | null): void {
    const { felt, zone, sentFrom } = this;
    // Only the player's own card, sent from this device, starts from the measured place. Others
    // start where the felt puts their seat's origin.
    const isSent = played && sentFrom && isOwn(this, state.players[played.seat]!);
    // Measuring and moving the focus, as the hand does, force a layout. They come first, because
    // nothing has changed yet.
    const flight = played &&
      felt && {
        card: played.card,
        from: isSent ? sentFrom : felt.originOf(state, played),
        opacity: isSent ? 1 : 0.5,
      };
    if (played) this.sentFrom = null;
    // Has to stay before the update of the felt: moving the focus after the trick has changed
    // would force a layout of the changed page.
    zone?.update(state);
    felt?.update(state, flight);
    updateDock(this, state);
    const surface = this.els.hokmSurface;
    if (surface) surface.dataset.spectating = `${this.spectating()}`;
    const mode = commandMode(this, state);
    const acts = mode === "choose-trump" || mayPlayCard(this, state);
    this.els.hud?.classList.toggle("qeb-hud--ready", acts);
    // When it's nobody's turn, NaN makes indexOf return -1, since it never equals an element.
    this.setTurnColor(state.players.indexOf(state.turn ?? Number.NaN), state.turn !== null);
  }

  private announce(state: HokmState, before: HokmState): void {
    const { trump, lastHand, hakemSeat } = state;
    // Compares the hand numbers as well, because after missed moves both states can have a trump
    // suit that belongs to different hands.
    if (trump && !(before.trump && before.handNumber === state.handNumber)) {
      const hakem = state.players[hakemSeat]!;
      this.speak(
        this.text("ui.trumpNamed", { ...this.about(hakem), suit: suitLabel(this, trump) }),
      );
      this.cueSfx("sfx-trump", SOUNDS.trump);
      this.host?.haptic("light");
    }
    // The number of the last hand tells whether its result is new, so each result is announced
    // once.
    if (!lastHand || lastHand.handNumber === before.lastHand?.handNumber) return;
    const isKot = lastHand.kot || lastHand.hakemKot;
    if (state.phase === FINISHED_PHASE && !isKot) return;
    const own = ownTeam(this, state);
    const isOurs = lastHand.winnerTeam === own;
    // Spectators have no team of their own, so the team is named after a member. Partners sit at
    // alternate seats, so the team's number is also the seat of one of them.
    const team =
      own === null
        ? this.text("ui.teamOf", { name: this.isolatedName(state.players[lastHand.winnerTeam]!) })
        : this.text(isOurs ? "ui.teamYou" : "ui.teamThem");
    const won = this.text("ui.handWon", { team, points: this.fmt()(lastHand.points) });
    const kot = isKot ? `${this.text(lastHand.hakemKot ? "ui.hakemKot" : "ui.kot")} ` : "";
    this.speak(kot + won);
    // Starts counting at the end of the hold: with 1750 ms left, the result is readable for 1750 +
    // 1800 = 3550 ms from now. A hold that is already over counts as 0.
    this.readUntil = performance.now() + Math.max(0, this.holdLeftMs()) + HAND_READ_MS;
    this.whenGathered.push(() => {
      this.showNotice(kot + won, "cards", isKot ? "feast" : "hand");
      this.host?.haptic(isOurs ? "success" : "light");
    });
  }
}

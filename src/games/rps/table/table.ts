/*
 * Runs the match on one device: it turns clicks into throws, paces the reveal of each round and
 * keeps the dock and the arena in step. A state that adds one round starts a `reveal`, which
 * blocks new throws. Once the scene has settled, `announceVerdict` publishes the result and,
 * unless the match is over, starts the hold that ends in `endReveal`. The dock, the hint and the
 * arena's hints all read `reveal`, so it has to change before they are drawn.
 */
import "@/runtime/table/styles/dock.css";
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import type { RoundRecord, RpsState } from "../rules";
import { isThrow, type Throw } from "../throws";
import { DOCK_HTML, prepareDock, renderRounds, renderThrows, roundsSheet } from "./dock";
import { ARENA, SEATS } from "./layout";
import { beforeReveal, decidingRound, holderOf } from "./match";
import { present, ruleLine } from "./presentation";
import { type ArenaHints, RpsArenaScene } from "./scene";
import { STYLES } from "./styles";

/**
 * How long both throws are shown before the next round. With reduced motion, this includes the time
 * of the shake animation.
 */
const HOLD_MS = { moving: 1500, still: 2640 };

/** `isAnnounced`: the result of the round has been announced. */
interface Reveal {
  round: RoundRecord;
  isAnnounced: boolean;
}

export class RpsModule extends BoardModule<RpsState, RpsArenaScene> {
  /**
   * The round on show, or null while players can throw. After the last round of a match it stays
   * set, because no hold is started to end it.
   */
  private reveal: Reveal | null = null;
  /** The throw that this device sent in the current round. */
  private picked: Throw | null = null;
  /**
   * Cancels the hold after a verdict. It does nothing until the first hold has started.
   */
  private cancelRevealEnd = () => {};

  shellConfig(): ShellConfig {
    return {
      boardWidth: ARENA.width,
      boardHeight: ARENA.height,
      boardLabelKey: "ui.a11y.arena",
      sfxFiles: soundFiles(
        "lock",
        "reveal",
        "round-win",
        "round-lose",
        "draw",
        "win",
        "lose",
        "tie",
        "urgent",
      ),
      seatColors: SEATS.map(({ color }) => color),
      seatDark: SEATS.map(({ dark }) => dark),
      urgentMs: 7000,
      toastMs: 2500,
      dockHtml: DOCK_HTML,
      extraCss: STYLES,
    };
  }

  createScene(): RpsArenaScene {
    // The left-to-right mark keeps the plus sign before the number in right-to-left languages.
    const scoreMark = `\u200e+${this.fmt()(1)}`;
    return new RpsArenaScene({ versus: this.text("ui.versus"), scoreMark });
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    prepareDock(this);
  }

  get isRevealing(): boolean {
    return this.reveal !== null;
  }

  /**
   * Delays the next round until the last one has been shown, and the final result until the throws
   * are revealed.
   */
  override isMoving(): boolean {
    // A finished match has no hold that would clear `reveal`. Without this exception, the final
    // result would wait for ever.
    const isRead = this.reveal?.isAnnounced === true && this.state?.phase === FINISHED_PHASE;
    return (this.isRevealing && !isRead) || super.isMoving();
  }

  /**
   * Nobody can throw while a round is on show, even if the state already allows the next throw.
   */
  picker(state: RpsState): PlayerId | null {
    return this.reveal ? null : this.freeActor(state, (player) => !state.chosen[player]);
  }

  /**
   * Covers just the round and this player's own part, so a rival's throw that leaves the round
   * open doesn't change it.
   */
  override ownMoves({ round, chosen }: RpsState, player: PlayerId): unknown {
    return [round, chosen[player]];
  }

  override handleClick(target: Element): void {
    const button = target.closest<HTMLElement>("[data-action]");
    const { action, choice } = button?.dataset ?? {};
    if (action === "choose" && isThrow(choice)) this.throwIt(choice);
    else if (action === "rounds" && this.state) this.showSheet(roundsSheet(this, this.state));
    else super.handleClick(target);
  }

  override handleState(state: RpsState, meta: StateMeta): void {
    const { state: before } = this;
    // The same state delivered again must not restart the reveal or cancel its hold.
    const isNew = state.moveSeq !== before?.moveSeq || state.phase !== before?.phase;
    const endsRound = this.endsRound(state);
    // If the rival already throws for the next round, keep showing the last one.
    const staysOpen = this.justMoved(state) && !endsRound && state.phase !== FINISHED_PHASE;
    // With round 1 on show, the rival's throw for round 2 leaves one entry in `rounds`.
    // `endsRound` is then false, and the reveal carries on.
    if (isNew && !staysOpen) {
      this.cancelRevealEnd();
      if (this.reveal) this.clearNotice();
      this.reveal = endsRound ? { round: state.lastRound!, isAnnounced: false } : null;
    }
    // On a shared device, the next player must not see the previous player's throw.
    const player = this.actingSeat(state.turn);
    // A throw recorded in the state replaces the local one. If the state says that the player has
    // thrown but doesn't hold the throw, the local one is kept.
    if (player === null || !state.chosen[player]) this.picked = null;
    else this.picked = state.secret[player] ?? this.picked;
    super.handleState(state, meta);
  }

  /** Both throws can arrive at once, if the state with the rival's was late. */
  override changeTo(state: RpsState, meta: StateMeta): StateChange {
    return this.endsRound(state) ? "moved" : super.changeTo(state, meta);
  }

  /** True if the state is exactly one round later than the current one. */
  private endsRound({ rounds }: RpsState): boolean {
    // Going from 2 rounds to 3 gives 3 − 1 = 2, which is true. A jump of several rounds, or the
    // first state on this device, gives false, so old rounds aren't replayed.
    return rounds.length - 1 === this.state?.rounds.length;
  }

  override hintsFor(state: RpsState): ArenaHints {
    const finished = state.phase === FINISHED_PHASE && state.endReason === "rounds";
    // After a match that ended by its rounds, the last throws stay visible. With another end
    // reason, the covers return once no reveal is left.
    const revealed = this.reveal?.round ?? (finished ? state.lastRound : null);
    const number = this.fmt();
    // The label names the round on show, since `state.round` may already be the next one.
    const { round } = this.reveal?.round ?? state;
    const isOver = state.phase === FINISHED_PHASE && !this.reveal;
    return {
      revealed,
      decisive: revealed !== null && revealed.round === decidingRound(state),
      label: isOver
        ? ""
        : this.text("ui.round", { n: number(round), total: number(state.totalRounds) }),
      names: state.players.map((player) =>
        player === this.ownPlayer() ? this.text("ui.you") : this.nameOf(player),
      ),
    };
  }

  show(state: RpsState, change: StateChange): void {
    this.renderDock(state);
    const seat = state.turn === null ? 0 : state.players.indexOf(state.turn);
    this.setTurnColor(seat, state.turn !== null);
    this.setBoardLabel(() => this.joined(this.text("ui.a11y.arena"), this.hintOf(state)));
    // Further moves can arrive before the verdict, so this can start several waits for one reveal.
    // `announceVerdict` lets just one of them through.
    if (change === "moved" && this.reveal && !this.reveal.isAnnounced) this.announceVerdict();
  }

  describe(): TablePresentation<RpsState> {
    return present(this);
  }

  private throwIt(choice: Throw): void {
    const { state } = this;
    if (!state || this.reveal) return;
    if (this.guardFreeTap(state, (player) => !state.chosen[player]) === null) return;
    // Set before the move is sent, so the throw is marked without waiting for the server.
    // `takeBackMove` removes the mark again.
    this.picked = choice;
    this.cueSfx("sfx-lock", 0.55);
    this.play({ type: "choose", choice });
  }

  override takeBackMove(): void {
    this.picked = null;
    super.takeBackMove();
  }

  /** Announces the winner of the round once both throws are revealed. */
  private async announceVerdict(): Promise<void> {
    const { reveal } = this;
    if (!reveal || !(await this.scene?.whenSettled())) return;
    const { state } = this;
    // The state can change during the wait. Go on only if this reveal is still the current one and
    // no other call has announced it.
    if (!state || this.reveal !== reveal || reveal.isAnnounced) return;
    reveal.isAnnounced = true;
    const { winner } = reveal.round;
    const own = this.ownPlayer();
    // This can be true in a tie as well, which `verdictKey` needs when the tie settles the match.
    // The haptic below therefore checks `winner` too.
    const mine = own !== null && holderOf(state, reveal.round) === own;
    const decided = decidingRound(state) === reveal.round.round;
    const key = verdictKey(winner === null, decided, mine);
    this.showNotice(
      this.text(key, { name: this.isolatedName(holderOf(state, reveal.round)) }),
      "hand",
      "rps",
    );
    // After the last round there is no round sound and no hold, so the throws stay on show.
    if (state.phase !== FINISHED_PHASE) {
      if (winner === null) this.cueSfx("sfx-draw", 0.5);
      else if (own !== null) this.cueSfx(mine ? "sfx-round-win" : "sfx-round-lose", 0.5);
      if (own !== null) this.host?.haptic(mine && winner !== null ? "success" : "light");
      const hold = HOLD_MS[this.scene?.prefersStillness() ? "still" : "moving"];
      this.cancelRevealEnd = this.later(hold, () => this.endReveal());
    }
    // `isAnnounced` is set by now, so the score may include this round. In a finished match,
    // `isMoving` no longer waits for the reveal either.
    this.renderDock(state);
    this.endMotion();
  }

  private endReveal(): void {
    // Clear this first: the repaint, the picker and the hint all depend on it.
    this.reveal = null;
    this.clearNotice();
    this.repaint();
    this.onBoardRest();
    if (this.state) this.renderDock(this.state);
  }

  private renderDock(state: RpsState): void {
    // Until the verdict, the dots leave out the new round, or they would show the winner while the
    // hands still shake.
    const shown = this.reveal && !this.reveal.isAnnounced ? beforeReveal(state) : state;
    const own = this.actingSeat(state.turn) ?? state.players[0]!;
    renderRounds(this, shown, own);
    // During a reveal, the mark comes from the round itself, because `picked` may already belong
    // to the next one. A shared device and spectators get no mark then.
    const revealed = this.ownPlayer() === null ? null : this.reveal?.round.choices[own];
    renderThrows(this, this.picker(state) !== null, this.reveal ? (revealed ?? null) : this.picked);
    this.els.rpsHint!.textContent = this.hintOf(state);
  }

  private hintOf(state: RpsState): string {
    const { reveal } = this;
    const { lastRound, chosen, players, endReason } = state;
    // This comes first, so that no later branch can explain the result before the verdict.
    if (reveal && !reveal.isAnnounced) return this.text("ui.bothIn");
    const open = reveal?.round ?? (endReason === "rounds" ? lastRound : null);
    if (open) return ruleLine(this, open.choices, open.winner);
    if (state.phase === FINISHED_PHASE) return "";
    const player = this.actingSeat(state.turn);
    if (player === null) return this.text("ui.bothPicking");
    if (chosen[player]) return this.text("ui.youPicked");
    const rival = players.find((other) => other !== player)!;
    if (chosen[rival]) return this.invitation("ui.theyPicked", { name: this.isolatedName(rival) });
    // Rounds can go on after the match is decided, and the invitation then says so.
    return this.invitation(decidingRound(state) === null ? "ui.yourPick" : "ui.yourPickSettled");
  }

  /** Returns null on a shared device and for spectators. */
  private ownPlayer(): PlayerId | null {
    return this.spectating() ? null : (this.host?.match.myPlayerId ?? null);
  }
}

/**
 * A tie has its own texts for settling the match: with a lead of 2 and 2 rounds left, a tie leaves
 * just 1 round, so the leader has won. `mine` makes no difference in a tie that settles nothing.
 */
function verdictKey(tied: boolean, decided: boolean, mine: boolean): string {
  if (tied && !decided) return "ui.roundTie";
  if (tied) return mine ? "ui.roundTieWinMatch" : "ui.roundTieSettles";
  if (decided) return mine ? "ui.roundWinMatch" : "ui.roundTakesMatch";
  return mine ? "ui.roundWin" : "ui.roundLose";
}

import "@/runtime/table/styles/dock.css";
import "./balloon.css";
import { afterPaint, latestAfterPaint } from "@/core/defer/afterPaint";
import { clamp } from "@/core/numbers";
import { prefersReducedMotionIn } from "@/core/reducedMotion";
import type { GameEvent, ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { BoardModule } from "@/runtime/table/boardModule";
import { holdFocus } from "@/runtime/table/dockFocus";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { watchCover } from "@/runtime/table/watchCover";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { SAFE_TICKS } from "../count";
import type { BalloonState, RoundRecord } from "../rules";
import { COUNT_MS, type Count, replayMs, SOONEST_STOP, seemsRunning, tickAt } from "./counting";
import { type BalloonFace, openFace } from "./face";
import { historySheet } from "./history";
import { BOARD } from "./painting";
import { present } from "./presentation";
import { BalloonScene, type BalloonStage } from "./scene";
import { ownPlayer, roundText, seconds, stopsLine, verdictText } from "./words";

interface Reveal {
  name: "revealing";
  record: RoundRecord;
  round: number;
  start: number;
  ms: number;
  isAnnounced: boolean;
  isQuiet: boolean;
  /** How long the result stays visible; 0 until this time has begun. */
  restMs: number;
}

/** How long a settled round is shown before the next one can begin. */
const REVEAL_MS = 2700;
const VERDICT_LAG_MS = 160;
/** A stop is sent to arrive this long before the time is up. */
const SPARE_MS = 400;
/** Event times that differ more than this from `performance.now()` come from another clock. */
const PRESS_AGE_MS = 1000;

/** Each player inflates a balloon and stops it in time. Then both see when it bursts. */
export class BalloonModule extends BoardModule<BalloonState, BalloonScene> {
  /** What is running at this table: this player's count, or the replay of a round. */
  private stage: Count | Reveal | null = null;
  /** Cancels the next step of the stage: sending the stop, the verdict, or the end of the reveal. */
  private cancelStep = () => {};
  private face!: BalloonFace;
  private isOnline = false;
  private sendMs = 0;
  private clickedAt = 0;
  private readonly soon = latestAfterPaint();

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD,
      boardHeight: BOARD,
      boardLabelKey: "ui.a11y.board",
      boardClass: "bl-board",
      sfxFiles: soundFiles("air", "beat", "stop", "pop", "point", "win", "lose", "tie", "urgent"),
      seatColors: seatColors().slice(0, 2),
      seatDark: seatDarkColors().slice(0, 2),
      urgentMs: 9000,
      toastMs: 2200,
      dockHtml:
        '<div class="bl-dock"><span class="bl-hint" data-el="hint"></span><div class="bl-keys">' +
        '<button type="button" class="qeb-btn qeb-btn--primary" data-el="action" data-action="inflate" data-play disabled></button>' +
        '<button type="button" class="qeb-btn qeb-btn--ghost bl-log" data-el="log" data-action="rounds"></button></div></div>',
    };
  }

  createScene(): BalloonScene {
    return new BalloonScene({
      shown: (tick) => this.showTick(tick),
      beat: () => this.host?.haptic("light"),
    });
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    this.face = openFace(this);
    this.els.log!.textContent = this.text("ui.history");
    // A dialog outside the table ends the count, like one of the table's own.
    watchCover(this, () => {
      if (this.overlayOpen()) this.stop(performance.now(), true);
    });
    this.listen(this.els.action!, "pointerdown", (event) => {
      if ((event as PointerEvent).button === 0) this.stop(momentOf(event));
    });
    this.listen(this.els.action!, "click", (event) => {
      this.clickedAt = momentOf(event);
      // With a keyboard, the click has no `pointerdown` before it.
      if ((event as MouseEvent).detail > 0 || !this.isCounting()) return;
      event.stopPropagation();
      this.stop(this.clickedAt);
    });
    this.listen(this.doc(), "visibilitychange", () => {
      if (!this.doc().hidden) return;
      this.stop(performance.now(), true);
      // Timers may not run while the page is hidden, and the phone may go to sleep. Only an offline
      // game can wait with a stop that is held back.
      if (this.count?.heldMs == null || this.isOnline) this.sendHeldStop();
    });
  }

  /** A stop counts even if the player leaves the table before it has been sent. */
  override onDispose(): void {
    this.sendHeldStop();
  }

  private get count(): Count | null {
    return this.stage?.name === "counting" ? this.stage : null;
  }

  private get reveal(): Reveal | null {
    return this.stage?.name === "revealing" ? this.stage : null;
  }

  private enterStage(stage: Count | Reveal | null): void {
    this.cancelStep();
    this.stage = stage;
  }

  starter(state: BalloonState): PlayerId | null {
    if (this.reveal || this.isPassedOn()) return null;
    return this.freeActor(state, (player) => !state.chosen[player]);
  }

  isCounting(): boolean {
    return this.count?.stop === null;
  }

  hasCount(): boolean {
    return this.count !== null;
  }

  isRevealing(): boolean {
    return this.reveal !== null && this.state?.phase !== FINISHED_PHASE;
  }

  passingText(): string | null {
    const { reveal, count } = this;
    if (reveal && (this.isMoving() || this.isRevealing())) {
      return reveal.isAnnounced ? verdictText(this, reveal.record) : this.text("ui.replay");
    }
    if (count?.stop == null) return null;
    return this.text(count.heldMs ? "ui.saving" : "ui.replay");
  }

  /** Hides the result until the balloon has burst. */
  override isMoving(): boolean {
    return this.reveal?.isAnnounced === false || super.isMoving();
  }

  /**
   * No warning as long as there is a count: on a shared phone, it could reveal that the player has
   * stopped.
   */
  override onTurnUrgent(): void {
    if (!this.count) super.onTurnUrgent();
  }

  override showSheet(content: string | Element): void {
    this.stop(performance.now(), true);
    super.showSheet(content);
  }

  override handleClick(target: Element): void {
    const button = target.closest<HTMLElement>("[data-action]");
    const { state } = this;
    if (button?.dataset.action === "inflate" && state) {
      const player = this.starter(state);
      if (player !== null && !this.count && !this.overlayOpen()) this.start(state, player);
    } else if (button?.dataset.action === "rounds" && state) {
      if (!this.count && !this.reveal) this.showSheet(historySheet(this, state));
    } else {
      super.handleClick(target);
    }
  }

  override handleState(state: BalloonState, meta: StateMeta): void {
    const { state: before, count } = this;
    this.sendMs = meta.sendMs ?? this.sendMs;
    this.isOnline ||= meta.clockOffsetMs !== undefined && meta.clockOffsetMs !== null;
    if (count && !this.isStillValid(count, state)) this.dropCount();
    const isOver = state.phase === FINISHED_PHASE;
    const isPlayedOut = state.endReason === "three_wins" || state.endReason === "limit";
    const record = state.rounds.at(-1);
    const isLastShown = isOver && state.endReason !== RESIGN_INTENT;
    const isNew = record && (before ? state.rounds.length > before.rounds.length : isLastShown);
    const isTaken = !isNew && this.reveal !== null && this.isShared() && !this.isPassedOn();
    if (isNew) this.openReveal(record, state.rounds.length, before === null);
    else if (isTaken || (isOver && !isPlayedOut)) this.closeReveal();
    super.handleState(state, meta);
    if (isNew) this.announceLater(state);
    // Updates the texts at once, so that the next player doesn't see those of the last round.
    if (isTaken) this.write(state);
    // The status line depends on the replay and on the count.
    if (this.isMoving() || (count && !this.count)) this.refreshPresentation();
  }

  override handleEvent(event: GameEvent): void {
    // The other player has left, so the count or the replay ends.
    if (event.type === "match.ended" && this.state?.winner === null) {
      this.dropCount();
      this.closeReveal();
    }
    super.handleEvent(event);
  }

  /**
   * Whether the count continues: it belongs to this round, and the state doesn't contain its stop
   * yet.
   */
  private isStillValid({ player, round, stop }: Count, state: BalloonState): boolean {
    if (state.phase === FINISHED_PHASE || state.round !== round) return false;
    if (this.actingSeat(state.turn) !== player) return false;
    return !state.chosen[player] || (stop !== null && state.secret[player] === undefined);
  }

  // Counting

  private start(state: BalloonState, player: PlayerId): void {
    const left = this.leftToSend() ?? COUNT_MS;
    this.enterStage({
      name: "counting",
      start: this.clickedAt,
      round: state.round,
      player,
      stop: null,
      heldMs: null,
      isSecret: false,
      isWarned: false,
    });
    // On a shared phone, the message would reveal the first stop.
    const isCut = left < COUNT_MS && !(this.isShared() && isFirstStop(state));
    this.cancelStep = this.later(clamp(left, 0, COUNT_MS), () => {
      this.sendStop();
      if (isCut) this.showToast(this.text("ui.outOfTime"), "turn");
    });
    this.cueSfx("sfx-air", 0.5);
    this.host?.haptic("light");
    this.repaint();
  }

  /**
   * `time` is on the clock of `performance.now()`. `isForced`: the count ends because the player
   * can't see it any more.
   */
  private stop(time: number, isForced = false): void {
    const { count, state } = this;
    if (!count || !state || count.stop !== null || this.starter(state) !== count.player) return;
    const tick = tickAt(count.start, time);
    if (!isForced && (tick < SOONEST_STOP || this.overlayOpen())) return;
    count.stop = tick;
    const isFirst = isFirstStop(state);
    const isShared = this.isShared();
    count.isSecret = isFirst && isShared;
    this.host?.haptic(count.isSecret ? "light" : "medium");
    if (!count.isSecret) this.cueSfx("sfx-stop", 0.5);

    const end = count.start + COUNT_MS - performance.now();
    const left = this.leftToSend() ?? end;
    const heldMs = isFirst && (this.isOnline || isShared) ? Math.min(end, left) : 0;
    this.cancelStep();
    if (heldMs > 0) {
      count.heldMs = heldMs;
      this.cancelStep = this.later(heldMs, () => this.sendStop());
    } else if (isForced) {
      this.sendStop();
      return;
    } else {
      // Sent after the next paint, so that the balloon stops without delay.
      this.cancelStep = this.later(afterPaint, () => this.sendStop(true));
    }
    this.repaint();
  }

  /** How long a stop can be held back and still arrive in time. Null if there is no clock. */
  private leftToSend(): number | null {
    if (this.deadline === null) return null;
    return this.deadline - this.serverNow() - this.sendMs - SPARE_MS;
  }

  private sendHeldStop(): void {
    if (this.count?.stop != null && !this.pending) this.sendStop();
  }

  /** `isShown`: the stopped balloon has already been drawn. */
  private sendStop(isShown = false): void {
    const { count, state } = this;
    if (!count || !state) return;
    this.cancelStep();
    const isOpen = this.starter(state) === count.player && state.round === count.round;
    count.stop ??= tickAt(count.start, performance.now());
    count.isSecret = false;
    if (!isOpen || !this.send({ type: "stop", tick: count.stop })) this.takeBackMove();
    else if (!isShown) this.repaint();
  }

  private dropCount(): void {
    if (this.count) this.enterStage(null);
  }

  override takeBackMove(): void {
    this.dropCount();
    super.takeBackMove();
    this.repaint();
  }

  override ownMoves({ round, chosen }: BalloonState, player: PlayerId): unknown {
    return [round, chosen[player]];
  }

  /** The balloon stays stopped until the table knows whether the stop has counted. */
  override showsAhead(): boolean {
    const { count, state } = this;
    return count?.stop != null && state?.chosen[count.player] !== true;
  }

  // Showing a settled round

  private openReveal(record: RoundRecord, round: number, isQuiet: boolean): void {
    const isStill = isQuiet || prefersReducedMotionIn(this.doc());
    const ms = isStill ? 0 : replayMs(record.burst);
    const start = performance.now();
    this.enterStage({
      name: "revealing",
      record,
      round,
      start,
      ms,
      isAnnounced: isQuiet,
      isQuiet,
      restMs: 0,
    });
  }

  private announceLater(state: BalloonState): void {
    const { reveal } = this;
    if (!reveal || reveal.isAnnounced) return;
    const lag = reveal.ms === 0 ? 0 : reveal.ms + VERDICT_LAG_MS;
    this.cancelStep = this.later(lag, () => {
      reveal.isAnnounced = true;
      // The parts of the burst are still moving.
      const burst = this.scene?.whenStill() ?? Promise.resolve();
      if (state.phase !== FINISHED_PHASE) {
        this.signalVerdict(reveal.record);
        if (this.isPassedOn()) void burst.then(() => this.host && this.awaitHandover(reveal));
        else this.awaitNextRound(reveal, REVEAL_MS - lag);
      }
      void this.awaitMotion(burst);
      this.repaint();
    });
  }

  private awaitNextRound(reveal: Reveal, restMs: number): void {
    reveal.restMs = restMs;
    this.cancelStep = this.later(restMs, () => {
      this.closeReveal();
      this.repaint();
      // Players can act only from now on, so the clock's warnings begin now.
      this.onBoardRest();
    });
  }

  /**
   * On a shared phone, the next player is asked to take it after `REVEAL_MS`. The result stays
   * until they have done so.
   */
  private awaitHandover(reveal: Reveal): void {
    reveal.restMs = REVEAL_MS;
    this.repaint();
  }

  private signalVerdict({ winner }: RoundRecord): void {
    const own = ownPlayer(this);
    const isWon = winner !== null && winner === own;
    if (own === null ? winner !== null : isWon) this.cueSfx("sfx-point", 0.42);
    if (own !== null) this.host?.haptic(isWon ? "success" : "light");
  }

  private closeReveal(): void {
    if (this.reveal) this.enterStage(null);
  }

  override hintsFor(state: BalloonState): BalloonStage {
    const { reveal, count } = this;
    if (reveal) {
      const { record, round, isAnnounced, isQuiet } = reveal;
      const { burst, stops, winner } = record;
      return {
        tick: () => replayTick(reveal, performance.now()),
        runs: !isAnnounced,
        trembles: false,
        beats: false,
        marker: null,
        replay: {
          round,
          burst,
          stops: state.players.map((player) => stops[player]!),
          winner: winner === null ? null : state.players.indexOf(winner),
          isAnnounced,
          isLast: state.phase === FINISHED_PHASE,
          isQuiet,
        },
      };
    }
    const stop = this.ownStop(state);
    const runs = seemsRunning(count);
    return {
      tick: () => (runs ? tickAt(count.start, performance.now()) : (stop ?? 0)),
      runs,
      trembles: this.isCounting(),
      beats: runs,
      marker: stop,
      replay: null,
    };
  }

  /** This player's stop in the current round, if this device knows it. */
  private ownStop(state: BalloonState): number | null {
    const player = this.actingSeat(state.turn);
    return this.count?.stop ?? (player === null ? null : (state.secret[player] ?? null));
  }

  /** The balloon is drawn first. Texts and buttons follow after the next paint. */
  show(state: BalloonState, _change: StateChange, before: BalloonState | null): void {
    if (before) this.soon(() => this.host && this.state && this.write(this.state));
    else this.write(state);
  }

  private write(state: BalloonState): void {
    const { reveal, count } = this;
    const isOver = state.phase === FINISHED_PHASE;
    const line = this.joined(roundText(this, reveal?.round ?? state.round), this.hintOf(state));
    if (this.els.hint!.textContent !== line) this.els.hint!.textContent = line;
    const announced = reveal?.isAnnounced ? reveal.record : null;
    const stop = this.ownStop(state);
    this.setBoardLabel(() =>
      this.joined(
        this.text("ui.a11y.board"),
        line,
        stop !== null && !count?.isSecret && this.text("ui.safe", { n: seconds(this, stop) }),
        announced && stopsLine(this, state, announced),
      ),
    );

    const isIdle = !reveal && !count;
    const player = this.actingSeat(state.turn);
    const hasStopped = player !== null && state.chosen[player] === true;
    const past = isIdle && !hasStopped ? (state.rounds.at(-1) ?? null) : null;
    this.face.compare(state, announced ?? past, !announced);
    if (!reveal || reveal.isAnnounced) this.showTick(this.hintsFor(state).tick());
    this.renderKeys(state, isOver, isIdle && state.rounds.length > 0);
  }

  private renderKeys(state: BalloonState, isOver: boolean, hasHistory: boolean): void {
    const { reveal, count } = this;
    const action = this.els.action as HTMLButtonElement;
    const passFocus = holdFocus(this, this.els.hud!);
    const player = this.actingSeat(state.turn);
    const isLocked = count ? count.stop !== null : player !== null && !!state.chosen[player];
    // Before the burst, the button mustn't reveal whether there is another round.
    const isOpen = reveal?.isAnnounced === false;
    const label = isOpen
      ? "locked"
      : isOver
        ? "over"
        : reveal
          ? "next"
          : isLocked
            ? "locked"
            : this.isCounting()
              ? "stop"
              : "start";
    const text = this.text(`ui.${label}`);
    if (action.textContent !== text) action.textContent = text;
    action.disabled = isLocked || this.starter(state) === null;
    action.toggleAttribute("data-counting", this.isCounting());
    const hasBar = !isOver && !prefersReducedMotionIn(this.doc());
    const waitMs = hasBar ? (reveal ? reveal.restMs : count?.heldMs) : null;
    if (waitMs) {
      // The two waits have separate CSS animations, so that the bar starts again when one follows
      // the other.
      action.dataset.wait = reveal ? "next" : "send";
      action.style.setProperty("--bl-wait", `${waitMs}ms`);
    } else {
      delete action.dataset.wait;
    }
    // Never hidden, so that the other button doesn't move under the player's finger.
    (this.els.log as HTMLButtonElement).disabled = !hasHistory;
    passFocus(action);
  }

  private hintOf(state: BalloonState): string {
    const { reveal, count } = this;
    if (reveal?.isAnnounced) return verdictText(this, reveal.record);
    const passing = this.passingText();
    if (passing !== null) return passing;
    if (state.phase === FINISHED_PHASE) return this.text("ui.over");
    if (this.spectating()) return this.text("ui.watching");
    if (this.isCounting()) return this.text(count?.isWarned ? "ui.risk" : "ui.startSafe");
    const player = this.actingSeat(state.turn);
    if (player !== null && state.chosen[player]) return this.text("ui.wait");
    return this.isShared() && player !== null ? this.isolatedName(player) : this.text("ui.tip");
  }

  /** Called in each frame while a count or a replay runs. */
  private showTick(tick: number): void {
    const { reveal, state, count } = this;
    if (!state) return;
    if (reveal) {
      const hasBurst = tick >= reveal.record.burst;
      this.face.write(seconds(this, tick), this.text(hasBurst ? "ui.popTime" : "ui.seconds"));
      return;
    }
    if (this.spectating()) {
      this.face.write(roundText(this, state.round), this.text("ui.watching"));
      return;
    }
    const stop = this.ownStop(state);
    const player = this.actingSeat(state.turn);
    const isLocked = stop !== null || (player !== null && state.chosen[player] === true);
    if (isLocked) {
      this.face.write(stop === null ? "—" : seconds(this, stop), this.text("ui.stopped"));
    } else {
      this.face.write(seconds(this, count ? tick : 0), this.text("ui.seconds"));
    }
    // Also announced after a secret stop: on a shared phone, its absence would reveal the stop.
    if (seemsRunning(count) && !count.isWarned && tick > SAFE_TICKS) {
      count.isWarned = true;
      this.show(state, "repeated", state);
      this.speak(this.text("ui.risk"));
    }
  }

  describe(): TablePresentation<BalloonState> {
    return present(this);
  }
}

const isFirstStop = ({ players, chosen }: BalloonState) =>
  players.every((player) => !chosen[player]);

/** The event's own time is more accurate: a busy page may handle it up to a frame later. */
function momentOf({ timeStamp }: Event): number {
  const now = performance.now();
  return Math.abs(now - timeStamp) < PRESS_AGE_MS ? timeStamp : now;
}

function replayTick({ record, start, ms }: Reveal, now: number): number {
  if (ms === 0) return record.burst;
  return Math.min(record.burst, Math.floor((record.burst * (now - start)) / ms));
}

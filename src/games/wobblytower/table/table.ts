import { writeText } from "@/runtime/markup";
import "@/runtime/table/styles/dock.css";
import { systemClock } from "@/core/clock";
import { afterPaint, latestAfterPaint } from "@/core/defer/afterPaint";
import { lateModule } from "@/core/defer/lateModule";
import { clamp } from "@/core/numbers";
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { Press } from "@/runtime/table/tableState";
import type { StateChange } from "@/runtime/table/turns";
import type { WobblyTowerState } from "../rules";
import { drawnSwingOffset, TOWER_FLOORS } from "../tower";
import { BOARD, SEATS } from "./layout";
import { present } from "./presentation";
import { createReleaseLead, type ReleaseLead } from "./releaseLead";
import { type TowerHints, WobblyTowerScene } from "./scene";
import { STYLES } from "./styles";

/** If an event seems to be older than this, its time comes from another clock. */
const LATEST_PRESS_MS = 300;
/** How often to check whether a stopped clock runs again. */
const STOPPED_CLOCK_MS = 500;

const lesson = lateModule(() => import("./lesson"));

/** This player's drop, while its answer is pending. */
interface PendingRelease {
  /** When the finger went down, on this device's clock. */
  at: number;
  seq: number;
}

export class WobblyTowerModule extends BoardModule<WobblyTowerState, WobblyTowerScene> {
  private lead: ReleaseLead | null = null;
  private released: PendingRelease | null = null;
  private cancelWaking = () => {};
  private readonly soon = latestAfterPaint();

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD.width,
      boardHeight: BOARD.height,
      boardLabelKey: "ui.a11y.label",
      sfxFiles: soundFiles("release", "land", "creak", "collapse", "win", "lose", "tie", "urgent"),
      seatColors: SEATS.map(({ color }) => color),
      seatDark: SEATS.map(({ dark }) => dark),
      urgentMs: 4000,
      toastMs: 2500,
      dockHtml:
        '<div class="wt-dock" data-play="all"><button type="button" class="qeb-btn qeb-btn--primary" data-action="drop" data-el="drop" data-meaning=""></button></div>',
      extraCss: STYLES,
    };
  }

  createScene(): WobblyTowerScene {
    const scene = new WobblyTowerScene({
      now: () => this.serverNow(),
      swing: () => this.swingNow(),
    });
    scene.onPress = () => {
      if (!this.overlayOpen()) this.drop(this.lastPress);
    };
    return scene;
  }

  override afterLayout(): void {
    this.hudSingleColumn();
    const { drop } = this.els;
    if (!drop || !this.root) return;
    // The floor drops on `pointerdown`. The click that follows must not drop another one.
    this.listen(drop, "pointerdown", (event) => {
      if ((event as PointerEvent).button === 0) this.drop(this.lastPress);
    });
    this.listen(drop, "click", (event) => {
      if ((event as MouseEvent).detail > 0) event.stopPropagation();
    });
    this.listen(this.doc(), "keydown", (event) => this.onKey(event as KeyboardEvent));
    this.listen(this.doc(), "visibilitychange", () => this.sendDrop());
  }

  override handleClick(target: Element): void {
    const { action } = target.closest<HTMLElement>("[data-action]")?.dataset ?? {};
    const tried = target.closest<HTMLElement>("[data-wt-toggle], [data-wt-drop]");
    if (action === "drop") this.drop();
    else if (action === "rules") lesson.use(({ lessonSheet }) => this.showSheet(lessonSheet(this)));
    else if (tried) lesson.use(({ pressInLesson }) => pressInLesson(this, tried));
    else super.handleClick(target);
  }

  /** Online, the player's own floor is shown where it will be when a drop reaches the server. */
  private swingNow(): number {
    const { state } = this;
    const isOwn = state?.phase === "play" && !this.spectating() && this.controls(state.turn);
    return this.serverNow() + (isOwn ? (this.lead?.ms() ?? 0) : 0);
  }

  /** True from a drop until its floor has landed. */
  isDropping(): boolean {
    return this.released !== null || this.pending || this.isMoving();
  }

  canDrop(state: WobblyTowerState): boolean {
    const { readyAtMs } = state;
    const isReady = readyAtMs === null || this.serverNow() >= readyAtMs;
    return this.mayAct(state) && !this.released && !this.scene?.busy && isReady;
  }

  /** Uses the time of the press: a busy page may handle it some frames later. */
  drop(press: Pick<Press, "at"> | null = null): void {
    const { state, scene } = this;
    // A tap on the last tower must not tell the end before the result does.
    if (!state || !scene || state.phase === FINISHED_PHASE || this.isMoving()) return;
    if (!this.guardTap(state)) return;
    // On a slow connection, the pictures of the tower may not have loaded yet.
    if (!scene.shownState || !this.canDrop(state)) return;
    const seat = state.players.indexOf(state.turn!);
    const lateMs = press ? clamp(performance.now() - press.at, 0, LATEST_PRESS_MS) : 0;
    const at = Math.round(systemClock.now() - lateMs);
    const offset = Math.round(
      drawnSwingOffset(this.swingNow() - lateMs, state.phaseMs, state.floors.length),
    );
    this.released = { at, seq: state.moveSeq };
    // Online, the move is sent at once, because the floor swings until the server has it. A referee
    // on this device gets the move after the next paint, with its age.
    if (this.lead && !this.send({ type: "drop" })) {
      this.takeBackMove();
      return;
    }
    scene.release(offset, seat);
    this.host?.haptic("light");
    this.later(afterPaint, () => this.sendDrop());
    this.renderSoon();
  }

  /** Called after the next paint, or when the page is hidden and may not paint any more. */
  private sendDrop(): void {
    const { released } = this;
    if (!released) return;
    if (this.lead) this.refreshPresentation();
    else if (!this.pending && !this.send({ type: "drop" }, systemClock.now() - released.at)) {
      this.takeBackMove();
    }
  }

  override takeBackMove(): void {
    this.released = null;
    super.takeBackMove();
    this.repaint();
  }

  override handleState(state: WobblyTowerState, meta: StateMeta): void {
    const isOnline = meta.clockOffsetMs !== undefined && meta.clockOffsetMs !== null;
    if (isOnline) this.lead ??= createReleaseLead(this.host?.releaseTiming);
    if (meta.sendMs !== undefined) this.lead?.expect(meta.sendMs);
    this.learnFrom(state, meta);
    const { state: before } = this;
    if (before?.moveSeq !== state.moveSeq || before.phase !== state.phase) this.released = null;
    super.handleState(state, meta);
    // The line above the board shows that the floor is falling.
    if (this.isMoving()) this.refreshPresentation();
  }

  /** Measures the delay of this player's drop by the referee's timestamp. */
  private learnFrom(
    { lastDrop, moveSeq, players }: WobblyTowerState,
    { missedTurns }: StateMeta,
  ): void {
    const { released } = this;
    const isNews = lastDrop?.seq === moveSeq && moveSeq === (released?.seq ?? -2) + 1;
    if (!released || !isNews) return;
    const player = players[lastDrop.seat]!;
    // If the turn ran out first, the referee has dropped the floor itself.
    const isStandIn = (missedTurns?.[player] ?? 0) > (this.missedTurns?.[player] ?? 0);
    if (isStandIn || !this.controls(player)) return;
    this.lead?.learn(lastDrop.atMs - released.at - this.clockOffsetMs);
  }

  override hintsFor(state: WobblyTowerState): TowerHints {
    const { turn, players, floors } = state;
    const seat = turn === null ? -1 : players.indexOf(turn);
    const number = this.fmt();
    return {
      mover: seat < 0 ? null : (seat as 0 | 1),
      mine: seat >= 0 && !this.spectating() && this.controls(turn),
      count: `${number(floors.length)}/${number(TOWER_FLOORS)}`,
    };
  }

  override onBoardRest(): void {
    super.onBoardRest();
    this.renderSoon();
  }

  show(state: WobblyTowerState, _change: StateChange, before: WobblyTowerState | null): void {
    if (before) this.renderSoon();
    else this.renderDock(state);
    const seat = state.turn === null ? 0 : state.players.indexOf(state.turn);
    this.setTurnColor(seat, state.turn !== null);
    const board = this.counted("ui.a11y.board", state.floors.length);
    const isOver = state.phase === FINISHED_PHASE || this.spectating();
    const turn = isOver ? null : this.controls(state.turn) ? "turnYou" : "turnRival";
    this.setBoardLabel(() => this.joined(board, turn && this.text(`ui.a11y.${turn}`)));
    this.wakeWhenReady(state);
  }

  describe(): TablePresentation<WobblyTowerState> {
    return present(this);
  }

  /** Updates the button after the board has been drawn. */
  private renderSoon(): void {
    this.soon(() => this.host && this.state && this.renderDock(this.state));
  }

  private renderDock(state: WobblyTowerState): void {
    const button = this.els.drop as HTMLButtonElement | undefined;
    if (!button) return;
    const own = this.controls(state.turn);
    const isOver = state.phase === FINISHED_PHASE && !this.hidesEnd();
    // Not with `hidden`, so that the board keeps its size.
    this.els.hud!.style.visibility = isOver ? "hidden" : "";
    button.disabled = !own || !this.canDrop(state);
    const label = this.isDropping() ? "dropSent" : own ? "drop" : "dropWaiting";
    const text = this.text(`ui.${label}`);
    writeText(button, text);
    button.dataset.shortcut = this.text("ui.dropKey");
  }

  private wakeWhenReady({ readyAtMs, phase }: WobblyTowerState, leastMs = 0): void {
    this.cancelWaking();
    const left = (readyAtMs ?? 0) - this.serverNow();
    if (phase === FINISHED_PHASE || left <= 0) return;
    this.cancelWaking = this.later(Math.max(left + 15, leastMs), () => {
      if (!this.state) return;
      this.renderDock(this.state);
      // The table's clock may have been stopped meanwhile.
      this.wakeWhenReady(this.state, STOPPED_CLOCK_MS);
    });
  }

  /** Space and Enter drop the floor, unless the focused element uses these keys itself. */
  private onKey(event: KeyboardEvent): void {
    if (event.key !== " " && event.key !== "Enter") return;
    const target = event.target as Element | null;
    const isOwn = target?.closest?.('[data-action="drop"]');
    const isUsed = target?.closest?.(
      "button, a, input, textarea, select, dialog, [contenteditable], [role=dialog]",
    );
    const page = this.doc();
    const isHere =
      !target ||
      target === page.body ||
      target === page.documentElement ||
      this.root?.contains(target);
    if (!isHere || (isUsed && !isOwn) || this.overlayOpen()) return;
    event.preventDefault();
    if (!event.repeat) this.drop({ at: event.timeStamp });
  }
}

import { joinForLocale } from "@/core/joinForLocale";
import type {
  GameEvent,
  GameHost,
  IntentAnswer,
  PlayTip,
  PresentationBase,
  ResyncOutcome,
  SeatMetric,
  ShellConfig,
  SoundSetting,
  StateMeta,
  TableModule,
  TableOutcome,
  TablePresence,
  TablePresentation,
  TextOptions,
  Unsubscribe,
} from "../contract";
import type { Engine } from "../engine/engine";
import type { PhaseDeadline } from "../phaseDeadline";
import { FINISHED_PHASE, type GameMove, type GameState, type PlayerId } from "../rules/state";
import { fitBoard } from "./boardBox";
import { paintClock } from "./clock";
import { lapseCommand, sendCommand, settleCommand, unlock } from "./commands";
import { handleTableKey } from "./dialogKeys";
import {
  clearFeedback,
  type FeedbackSlot,
  RETRY_AFTER_ERRORS,
  showError,
  showFeedback,
} from "./feedback";
import type { FeedbackIcon } from "./feedbackIcons";
import { DEFAULT_NAV_ACTIONS, refreshEls } from "./layout";
import { mountTable, unmountTable } from "./lifecycle";
import { buildElement, createTextNode, type ElementOptions } from "./markup";
import { type OutcomeClass, RESULT_SFX } from "./outcome";
import { closeOverlay, overlayLayer, reportDialog, showOverlay } from "./overlays";
import { renderStatus } from "./presenceBanner";
import { handleResignClick } from "./resign";
import { settleResult } from "./resultCue";
import {
  forfeitWinner,
  type ResultOptions,
  rankingFor,
  renderResults,
  type Winner,
} from "./results";
import { type RuleExample, rulesSheetHtml } from "./rulesSheet";
import { renderCards, seatCard } from "./seatCards";
import { guardTap } from "./tapGuard";
import { countedText, formatNumber, outcomeHeading, playerName } from "./texts";
import { settleUrgency } from "./urgency";

/**
 * The table of every game: mounting, the one command in flight, clocks, layers and feedback. A
 * game extends it, writes the abstract hooks and draws its board through a scene.
 */
export abstract class BaseGameModule<State extends GameState = GameState> implements TableModule {
  host: GameHost | null = null;
  root: HTMLElement | null = null;
  game: Engine.Game | null = null;
  /** The shown state; only the game's `handleState` assigns it. */
  state: State | null = null;
  /** Elements by their `data-el` name. */
  els: Record<string, HTMLElement | undefined> = {};
  cfg!: ShellConfig;

  deadline: number | null = null;
  phaseDeadline: PhaseDeadline | null = null;
  turnMs = 30_000;
  clockOffsetMs = 0;
  phaseClockPaint = "";
  rafId: number | null = null;
  clockTimer: ReturnType<typeof setTimeout> | null = null;
  timerFill: SVGCircleElement | null = null;

  /** A command is in flight: taps are locked. */
  pending = false;
  pendingTimer: ReturnType<typeof setTimeout> | null = null;
  commandSeq = 0;
  awaitedCommand = 0;

  inputErrors = 0;
  feedbackTimers = new Map<FeedbackSlot, ReturnType<typeof setTimeout>>();
  feedbackDismissals = new Map<FeedbackSlot, () => void>();
  armedResign = false;
  resignConfirmTimer: ReturnType<typeof setTimeout> | null = null;
  overlayFocus = new Map<string, HTMLElement>();
  dialogReported = false;

  resultShown = false;
  sawUnfinished = false;
  resultDecided = false;
  urgencyMine = false;
  urgencyArmed = false;

  presence: TablePresence = { connection: "live", absentSeats: [] };
  contextLost = false;
  canvas: HTMLCanvasElement | null = null;
  boardObserver: ResizeObserver | null = null;
  viewportHeight = 0;
  unsubscribers: Unsubscribe[] = [];

  // What every game writes.

  abstract shellConfig(): ShellConfig;
  /** Creates the engine's game inside the board; its canvas must stand there on return. */
  abstract createGame(board: HTMLElement, sfxKeys: string[]): Engine.Game;
  /** Stores the state as `this.state` and draws it. */
  abstract handleState(state: State, meta: StateMeta): void;
  abstract handleEvent(event: GameEvent): void;

  // What a game may write.

  presentation?(): TablePresentation<State>;

  /** Every click that the base does not take itself: the rules and resigning, unless a game adds. */
  handleClick(target: Element): void {
    if (target.closest('[data-action="rules"]')) {
      this.showSheet(this.rulesSheetHtml("qeb-sheet-copy", undefined, this.ruleExamples()));
    } else if (target.closest('[data-action="close-sheet"]')) {
      this.closeSheet();
    } else {
      this.handleResignClick(target, this.state?.phase !== FINISHED_PHASE);
    }
  }

  /** Drawings that explain the rules, with their captions. */
  ruleExamples(): readonly RuleExample[] {
    return [];
  }
  onDispose(): void {}
  onSoloPause(_paused: boolean): void {}
  /** The phase's countdown has another second to show; null without a phase. */
  onPhaseClockTick(_remainingMs: number | null, _phase: PhaseDeadline | null): void {}
  /** The elements stand; games add their layers and keyboard targets here. */
  afterLayout(): void {}
  /** No answer came in time; the table is about to be read again. */
  onLockExpired(): void {}
  onSettled(_answer: IntentAnswer, _detail?: ResyncOutcome): void {}
  /** Plays a sound of the game, usually through its scene. */
  cueSfx(_key: string, _volume: number): void {}

  onResult(outcome: OutcomeClass): void {
    this.cueSfx(RESULT_SFX[outcome], 0.5);
  }

  onTurnUrgent(): void {
    this.cueSfx("sfx-urgent", 0.35);
  }

  /** Markup of a seat's face at a standalone table. */
  renderAvatar(seat: number, _playerId: PlayerId): string {
    return `<span class="qeb-avatar">${this.fmt()(seat + 1)}</span>`;
  }

  // Life.

  async mount(host: GameHost): Promise<void> {
    try {
      mountTable(this, host);
    } catch (error) {
      this.unmount();
      throw error;
    }
  }

  unmount(): void {
    unmountTable(this);
  }

  resize(): void {
    fitBoard(this);
  }

  focusGameplay(): void {
    const { board } = this.els;
    if (!board || this.overlayOpen()) return;
    if (!board.hasAttribute("tabindex")) board.tabIndex = -1;
    board.focus({ preventScroll: true });
  }

  supportsAction(action: string): boolean {
    const offered = this.cfg?.navActions ?? DEFAULT_NAV_ACTIONS;
    return action === "rules" && offered.includes("rules");
  }

  /** Does what pressing the table's own button of that action would do. */
  runAction(action: string): void {
    if (!this.host || !this.state || !this.supportsAction(action)) return;
    this.handleClick(this.el("button", { attrs: { "data-action": action } }));
  }

  requireHost(method: string): GameHost {
    if (this.host) return this.host;
    throw new Error(`BaseGameModule.${method}() ran with no host: the module is not mounted.`);
  }

  // Who acts.

  spectating(): boolean {
    return this.host?.match.spectating === true;
  }

  /** This device may act for that player. */
  controls(playerId: PlayerId | null): boolean {
    const match = this.host?.match;
    if (!match || match.spectating || match.withdrawn || playerId === null) return false;
    return match.myPlayerId === null || match.myPlayerId === playerId;
  }

  /** The game runs, and this device may act for whose turn it is. */
  mayMove({ phase, turn }: Pick<GameState, "phase" | "turn">): boolean {
    return phase !== FINISHED_PHASE && this.controls(turn);
  }

  /** The player this device acts as; on a shared device the one given, usually whose turn it is. */
  actingSeat(fallback: PlayerId | null = null): PlayerId | null {
    if (this.spectating()) return null;
    return this.host?.match.myPlayerId ?? fallback;
  }

  /** True when the device may act now; else the reason is shown. */
  guardTap(state: Pick<GameState, "phase" | "turn">): boolean {
    return guardTap(this, state);
  }

  // Commands.

  /** Hands one intent to the referee; false while another is under way. */
  send(intent: GameMove): boolean {
    return sendCommand(this, intent);
  }

  settle(commandSeq: number, answer: IntentAnswer): void {
    settleCommand(this, commandSeq, answer);
  }

  lapse(commandSeq: number): void {
    lapseCommand(this, commandSeq);
  }

  concluded(answer: IntentAnswer, detail?: ResyncOutcome): void {
    this.onSettled(answer, detail);
    if (answer !== "accepted") this.refreshPresentation();
  }

  releaseLock(): void {
    unlock(this);
  }

  /** Takes a rules error: taps work again, and the player reads why. */
  refuse(event: GameEvent): void {
    this.releaseLock();
    if (event.type === "illegal_move") this.showError(event.payload.key);
  }

  /** The given state is exactly one action after the shown one, so there is one to animate. */
  justMoved(state: Pick<GameState, "moveSeq">): boolean {
    const shown = this.state?.moveSeq;
    return typeof shown === "number" && state.moveSeq === shown + 1;
  }

  // Clocks, cues and what the shell reads.

  tickTimer = (): void => paintClock(this);

  serverNow(): number {
    return Date.now() + this.clockOffsetMs;
  }

  settleUrgency(): void {
    settleUrgency(this);
  }

  refreshPresentation(): void {
    this.host?.refreshPresentation();
    this.settleResult();
  }

  presentationBase(): PresentationBase {
    const { seatColors, seatDark, boardWidth, boardHeight, boardSizing } = this.cfg;
    const sizing = boardSizing ? { sizing: boardSizing } : {};
    return { seatColors, seatDark, board: { width: boardWidth, height: boardHeight, ...sizing } };
  }

  /** The tip of that id, when one may be shown now. */
  playTip(id: string, options?: TextOptions): PlayTip | null {
    const { host } = this;
    if (!host || this.pending || this.spectating() || host.match.withdrawn) return null;
    if (this.gameLayerOpen()) return null;
    const text = (part: string) => host.t(`ui.guidance.${id}.${part}`, options);
    const retry = this.inputErrors >= RETRY_AFTER_ERRORS;
    return { id, retry, short: text("short"), detail: text("detail") };
  }

  settleResult(): void {
    settleResult(this);
  }

  finishedStandings(state: State): TableOutcome | null {
    return this.presentation?.().outcome(state) ?? null;
  }

  renderPresence(presence: TablePresence): void {
    this.presence = presence;
    this.renderStatus();
  }

  renderStatus(): void {
    renderStatus(this);
  }

  applySound({ enabled, volume }: SoundSetting): void {
    const sound = this.game?.sound;
    if (!sound) return;
    try {
      sound.mute = !enabled;
      sound.volume = Math.min(Math.max(volume, 0), 1);
    } catch {
      // A sound system that is closing takes no settings.
    }
  }

  // Texts.

  /** The number format of the table's language. */
  fmt(): (value: number) => string {
    return formatNumber(this.host);
  }

  /** The text of a key that counts something. */
  counted(key: string, count: number, options?: TextOptions): string {
    return countedText(this.host, key, count, options);
  }

  seatMetric(key: string, value: number, target?: number): SeatMetric {
    const label = this.host?.t(key, { count: value }) ?? "";
    return target === undefined ? { value, label } : { value, label, target };
  }

  nameOf(playerId: PlayerId): string {
    return playerName(this.host, playerId);
  }

  joined(...parts: unknown[]): string {
    return joinForLocale(this.host?.locale ?? "fa", parts);
  }

  outcomeHeading(winner: Winner, players: readonly PlayerId[]): string {
    return outcomeHeading(this.host, winner, players);
  }

  // Elements.

  doc(): Document {
    return this.root?.ownerDocument ?? document;
  }

  el<Tag extends keyof HTMLElementTagNameMap>(
    tag: Tag,
    options?: ElementOptions,
  ): HTMLElementTagNameMap[Tag] {
    return buildElement(this.doc(), tag, options);
  }

  txt(text: string): Text {
    return createTextNode(this.doc(), text);
  }

  refreshEls(): void {
    refreshEls(this);
  }

  setBoardLabel(text: string): void {
    this.canvas?.setAttribute("aria-label", text);
  }

  hudSingleColumn(): void {
    this.els.hud?.style.setProperty("grid-template-columns", "minmax(0, 1fr)");
  }

  /** Colours board and HUD for the seat on turn, and lights the board while the table is live. */
  setTurnColor(seat: number, live: boolean): void {
    const color = this.cfg.seatColors[Math.max(0, seat)] ?? "";
    for (const element of [this.els.board, this.els.hud]) {
      element?.style.setProperty("--turn-c", color);
    }
    this.els.board?.classList.toggle("qeb-board--live", live);
  }

  // Layers over the table.

  overlayLayer(attrs: Readonly<Record<string, string>>): HTMLElement {
    return overlayLayer(this, attrs);
  }

  /** Adds an empty, closed layer of that `data-el` name. */
  addOverlayLayer(name: string): void {
    const layer = this.overlayLayer({ "data-el": name, "aria-hidden": "true" });
    this.els.stage?.append(layer);
  }

  showOverlay(name: string, content: string | Element, closeAction: string): void {
    showOverlay(this, name, content, closeAction);
  }

  closeOverlay(name: string): void {
    closeOverlay(this, name);
  }

  showSheet(html: string): void {
    if (!this.els.sheet) {
      this.addOverlayLayer("sheet");
      this.refreshEls();
    }
    this.showOverlay("sheet", html, "close-sheet");
  }

  closeSheet(): void {
    this.closeOverlay("sheet");
  }

  gameLayerOpen(): boolean {
    return Object.values(this.els).some((element) => element?.classList.contains("qeb-open"));
  }

  /** A layer of the game is open, or a dialog of the screen around it. */
  overlayOpen(): boolean {
    return !!this.root?.closest("[inert]") || this.gameLayerOpen();
  }

  reportDialog(): void {
    reportDialog(this);
  }

  rulesSheetHtml(
    bodyClass: string,
    options?: TextOptions,
    examples?: readonly RuleExample[],
  ): string {
    return rulesSheetHtml(this, bodyClass, options, examples);
  }

  // Feedback.

  showFeedback(
    slot: FeedbackSlot,
    text: string,
    icon: FeedbackIcon,
    tone?: string,
    holdMs?: number,
  ): void {
    showFeedback(this, slot, text, icon, tone, holdMs);
  }

  showError(key: string, icon?: FeedbackIcon): void {
    showError(this, key, icon);
  }

  showToast(text: string, icon: FeedbackIcon): void {
    this.showFeedback("toast", text, icon, "info", this.cfg.toastMs);
  }

  showNotice(text: string, icon: FeedbackIcon, tone?: string): void {
    this.showFeedback("fx", text, icon, tone);
  }

  clearNotice(): void {
    clearFeedback(this, "fx");
  }

  // Resigning and results.

  handleResignClick(target: Element, enabled: boolean): boolean {
    return handleResignClick(this, target, enabled);
  }

  forfeitWinner(event: GameEvent, finished: boolean): Winner | null {
    return forfeitWinner(event, finished);
  }

  rankingFor(winner: Winner, players: readonly PlayerId[]): PlayerId[] {
    return rankingFor(winner, players);
  }

  renderResults(
    ranking: readonly PlayerId[] | null | undefined,
    subtitle?: string,
    options?: ResultOptions,
  ): boolean {
    return renderResults(this, ranking, subtitle, options);
  }

  renderOutcome(
    winner: Winner | null,
    players: readonly PlayerId[],
    subtitle?: string,
    options?: ResultOptions,
  ): boolean {
    if (winner === null) return this.renderResults(null);
    const heading = this.outcomeHeading(winner, players);
    const draw = winner === "draw";
    return this.renderResults(this.rankingFor(winner, players), subtitle, {
      ...options,
      heading,
      draw,
    });
  }

  // Seat cards of a standalone table.

  cardEl(
    seat: number,
    playerId: PlayerId,
    active: boolean,
    withTimer: boolean,
    detail: string,
  ): HTMLElement {
    return seatCard(this, seat, playerId, active, withTimer, detail);
  }

  renderCards(
    players: readonly PlayerId[],
    active: PlayerId | null,
    withTimer: boolean,
    detail: (player: PlayerId) => string,
  ): void {
    renderCards(this, players, active, withTimer, detail);
  }

  // Listeners, bound once so that they can be taken off again.

  onClick = ({ target }: Event): void => {
    if (!this.host || !(target instanceof Element)) return;
    if (target.closest('[data-action="rematch"]')) this.host.onRematch?.();
    else if (target.closest('[data-action="home"]')) this.host.onExit();
    else if (this.state) this.handleClick(target);
  };

  onKeyDown = (event: KeyboardEvent): void => handleTableKey(this, event);

  /** Any press closes the lines that are shown: they have been seen. */
  acknowledgeFeedback = (): void => {
    for (const close of this.feedbackDismissals.values()) close();
  };

  onCanvasGesture = (): void => this.resize();

  onContextLost = (event: Event): void => {
    // Without this the browser never gives the context back.
    event.preventDefault();
    this.contextLost = true;
    this.renderStatus();
  };

  onContextRestored = (): void => {
    this.contextLost = false;
    this.renderStatus();
  };
}

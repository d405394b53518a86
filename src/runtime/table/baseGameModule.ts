import { joinForLocale } from "@/core/joinForLocale";
import type {
  GameEvent,
  GameHost,
  PlayTip,
  PresentationBase,
  SeatMetric,
  SoundSetting,
  TableModule,
  TablePresence,
  TextOptions,
} from "../contract";
import type { FeedbackIcon } from "../feedbackIcons";
import { createTextNode, type ElementOptions } from "../markup";
import { FINISHED_PHASE, type GameMove, type GameState, type PlayerId } from "../rules/state";
import { fitBoard } from "./boardBox";
import { serverNow } from "./clock";
import { releaseLock, sendCommand } from "./commands";
import { applySound, renderPresence } from "./delivery";
import type { ResultOptions } from "./dress";
import { doc, el, refreshEls } from "./elements";
import { showError, showFeedback } from "./feedback";
import { clearFeedback } from "./feedbackSlots";
import { withLayers } from "./lateLayers";
import { DEFAULT_NAV_ACTIONS } from "./layout";
import { mountTable, unmountTable } from "./lifecycle";
import type { Winner } from "./outcome";
import { addOverlayLayer, gameLayerOpen, overlayLayer, overlayOpen } from "./overlays";
import { playTip } from "./playTip";
import { handleResignClick } from "./resign";
import { refreshPresentation } from "./resultCue";
import { forfeitWinner, rankingFor, renderOutcome, renderResults } from "./results";
import { type RuleExample, rulesSheetHtml } from "./rulesSheet";
import { type FeedbackSlot, requireHost, Table } from "./table";
import { guardTap } from "./tapGuard";
import { countedText, formatNumber, outcomeHeading, playerName } from "./texts";
import { controls, mayMove, spectating } from "./turns";

/**
 * The table that every game extends: it writes the steps that `Table` names, calls the methods
 * here and draws its board through a scene.
 */
export abstract class BaseGameModule<State extends GameState = GameState>
  extends Table<State>
  implements TableModule
{
  // Life.

  async mount(host: GameHost): Promise<void> {
    try {
      if (host.chrome !== "platform") {
        this.host = host;
        await this.loadStandalone();
        // The screen may have gone meanwhile.
        if (this.host !== host) return;
      }
      mountTable(this, host);
    } catch (error) {
      this.unmount();
      throw error;
    }
  }

  unmount(): void {
    unmountTable(this);
  }

  /** Fetches what only a table without a shell around it needs. */
  async loadStandalone(): Promise<void> {
    const { dressTable } = await import("./standalone/dressTable");
    this.dress = dressTable(this);
  }

  resize(): void {
    fitBoard(this);
  }

  requireHost(method: string): GameHost {
    return requireHost(this, method);
  }

  // What the screen around the table asks for.

  /** Opens and closes the rules, and resigns; a game adds its own buttons. */
  handleClick(target: Element): void {
    if (target.closest('[data-action="rules"]')) {
      // Written only when it can open: the drawings of the rules come after the board as well.
      withLayers(this, (layers) => {
        const examples = this.ruleExamples();
        layers.showSheet(this, this.rulesSheetHtml("qeb-sheet-copy", undefined, examples));
      });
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

  supportsAction(action: string): boolean {
    const offered = this.cfg?.navActions ?? DEFAULT_NAV_ACTIONS;
    return action === "rules" && offered.includes("rules");
  }

  /** Does what pressing the table's own button of that action would do. */
  runAction(action: string): void {
    if (!this.host || !this.state || !this.supportsAction(action)) return;
    this.handleClick(this.el("button", { attrs: { "data-action": action } }));
  }

  focusGameplay(): void {
    const { board } = this.els;
    if (!board || this.overlayOpen()) return;
    if (!board.hasAttribute("tabindex")) board.tabIndex = -1;
    board.focus({ preventScroll: true });
  }

  refreshPresentation(): void {
    refreshPresentation(this);
  }

  presentationBase(): PresentationBase {
    const { seatColors, seatDark, boardWidth, boardHeight, boardSizing } = this.cfg;
    const sizing = boardSizing ? { sizing: boardSizing } : {};
    return { seatColors, seatDark, board: { width: boardWidth, height: boardHeight, ...sizing } };
  }

  /** The tip of that id, when one may be shown now. */
  playTip(id: string, options?: TextOptions): PlayTip | null {
    return playTip(this, id, options);
  }

  renderPresence(presence: TablePresence): void {
    renderPresence(this, presence);
  }

  applySound(sound: SoundSetting): void {
    applySound(this, sound);
  }

  // Who acts.

  spectating(): boolean {
    return spectating(this);
  }

  /** This device may act for that player. */
  controls(playerId: PlayerId | null): boolean {
    return controls(this, playerId);
  }

  /** The game runs, and this device may act for whose turn it is. */
  mayMove(state: Pick<GameState, "phase" | "turn">): boolean {
    return mayMove(this, state);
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

  // Moves.

  /** Hands one intent to the referee; false while another is under way. */
  send(intent: GameMove): boolean {
    return sendCommand(this, intent);
  }

  releaseLock(): void {
    releaseLock(this);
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

  serverNow(): number {
    return serverNow(this);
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
    return doc(this);
  }

  el<Tag extends keyof HTMLElementTagNameMap>(
    tag: Tag,
    options?: ElementOptions,
  ): HTMLElementTagNameMap[Tag] {
    return el(this, tag, options);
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
    addOverlayLayer(this, name);
  }

  showOverlay(name: string, content: string | Element, closeAction: string): void {
    withLayers(this, (layers) => layers.showOverlay(this, name, content, closeAction));
  }

  closeOverlay(name: string): void {
    withLayers(this, (layers) => layers.closeOverlay(this, name));
  }

  showSheet(html: string): void {
    withLayers(this, (layers) => layers.showSheet(this, html));
  }

  closeSheet(): void {
    this.closeOverlay("sheet");
  }

  gameLayerOpen(): boolean {
    return gameLayerOpen(this);
  }

  /** A layer of the game is open, or a dialog of the screen around it. */
  overlayOpen(): boolean {
    return overlayOpen(this);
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
    return renderOutcome(this, winner, players, subtitle, options);
  }

  // Seat cards of a standalone table.

  cardEl(
    seat: number,
    playerId: PlayerId,
    active: boolean,
    withTimer: boolean,
    detail: string,
  ): HTMLElement {
    this.requireHost("cardEl");
    if (!this.dress) throw new Error("Only a table without a shell has seat cards.");
    return this.dress.seatCard(seat, playerId, active, withTimer, detail);
  }

  renderCards(
    players: readonly PlayerId[],
    active: PlayerId | null,
    withTimer: boolean,
    detail: (player: PlayerId) => string,
  ): void {
    this.dress?.renderCards(players, active, withTimer, detail);
  }
}

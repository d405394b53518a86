import { latestAfterPaint } from "@/core/defer/afterPaint";
import { isolateText } from "@/core/format";
import { joinForLocale } from "@/core/joinForLocale";
import type {
  GameEvent,
  GameHost,
  PlayTip,
  PresentationBase,
  SeatMetric,
  SoundSetting,
  TableModule,
  TableOutcome,
  TablePresence,
  TextOptions,
} from "../contract";
import type { FeedbackIcon } from "../feedbackIcons";
import { createTextNode, type ElementOptions } from "../markup";
import { FINISHED_PHASE, type GameMove, type GameState, type PlayerId } from "../rules/state";
import { fitBoard } from "./boardBox";
import { serverNow } from "./clock";
import { releaseLock, sendCommand } from "./commands";
import { doc, el, refreshEls, setPositionText } from "./elements";
import { clearFeedback, placeNotices, playTip, showError, showFeedback } from "./feedback";
import { rulesSheetHtml, withLayers } from "./layers";
import { DEFAULT_NAV_ACTIONS } from "./layout";
import { applySound, mountTable, renderPresence, unmountTable } from "./lifecycle";
import { forfeitWinner, outcomeOf, rankingFor, type Winner } from "./outcome";
import { addOverlayLayer, gameLayerOpen, overlayLayer, overlayOpen } from "./overlays";
import { refreshPresentation, renderOutcome, renderResults } from "./results";
import { speak } from "./speech";
import type { ResultOptions } from "./standaloneTable";
import { type FeedbackSlot, type RuleExample, requireHost, Table } from "./table";
import { guardTap } from "./taps";
import {
  aboutPlayer,
  cellText,
  countedText,
  formatNumber,
  listText,
  outcomeHeading,
  playerName,
} from "./texts";
import {
  actingSeat,
  changeBetween,
  controls,
  freeActor,
  mayMove,
  seatsOnTurn,
  spectating,
  turnTitle,
} from "./turns";

/**
 * The table that every game extends, most of them through `BoardModule`: a game writes the steps
 * that `Table` names and calls the methods here. It imports nothing else of this folder but types.
 */
export abstract class BaseGameModule<State extends GameState = GameState>
  extends Table<State>
  implements TableModule
{
  private readonly writeLabel = latestAfterPaint();

  // Who acts.

  /** The game runs, and this device may act for whose turn it is. */
  mayMove(state: Pick<GameState, "phase" | "turn">): boolean {
    return mayMove(this, state);
  }

  /** `mayMove`, and no move is on its way: what can be played may light up. */
  mayAct(state: Pick<GameState, "phase" | "turn">): boolean {
    return !this.pending && mayMove(this, state);
  }

  /** True when a tap may become a move now; else the reason is shown where it helps. */
  guardTap(state: Pick<GameState, "phase" | "turn">): boolean {
    return guardTap(this, state);
  }

  /**
   * Where players act at once and nobody holds the turn: the player whom this device may act for
   * now, or null. `owes` says whether the game still awaits an action of that player.
   */
  freeActor(
    state: Pick<GameState, "phase" | "turn" | "players">,
    owes: (player: PlayerId) => boolean,
  ): PlayerId | null {
    return freeActor(this, state, owes);
  }

  /** `freeActor` for a tap, which means nothing under an open layer. */
  guardFreeTap(
    state: Pick<GameState, "phase" | "turn" | "players">,
    owes: (player: PlayerId) => boolean,
  ): PlayerId | null {
    return overlayOpen(this) ? null : freeActor(this, state, owes);
  }

  spectating(): boolean {
    return spectating(this);
  }

  /** This device may act for that player. */
  controls(playerId: PlayerId | null): boolean {
    return controls(this, playerId);
  }

  /** The player this device acts as; on a shared device the one given, usually whose turn it is. */
  actingSeat(fallback: PlayerId | null = null): PlayerId | null {
    return actingSeat(this, fallback);
  }

  // Moves.

  /** Hands one intent to the referee; false while another is under way. For `age` see `sendIntent`. */
  send(intent: GameMove, ...age: [ms?: number]): boolean {
    return sendCommand(this, intent, ...age);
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
    return changeBetween(this.state, state as GameState) === "moved";
  }

  serverNow(): number {
    return serverNow(this);
  }

  // What the screen around the table draws.

  /** Asks for `presentation` to be read again: a selection changed what it says. */
  refreshPresentation(): void {
    refreshPresentation(this);
  }

  repaint(): void {
    this.refreshPresentation();
  }

  presentationBase(): PresentationBase {
    const { seatColors, seatDark, boardWidth, boardHeight, boardSizing } = this.cfg;
    const sizing = boardSizing ? { sizing: boardSizing } : {};
    return { seatColors, seatDark, board: { width: boardWidth, height: boardHeight, ...sizing } };
  }

  /** The seat on turn, for `activeSeats`; none once the game is over. */
  seatsOnTurn(state: GameState): number[] {
    return seatsOnTurn(state);
  }

  /**
   * How the state's own fields say that the game ended, shared places included. `behind` orders the
   * others where only the winner is known.
   */
  outcomeOf(
    state: State,
    subtitle: string,
    behind?: (state: State, winner: PlayerId) => readonly PlayerId[],
  ): TableOutcome | null {
    return outcomeOf(state, subtitle, behind);
  }

  /** The tip of that id, when one may be shown now. */
  playTip(id: string, options?: TextOptions): PlayTip | null {
    return playTip(this, id, options);
  }

  // Texts.

  /** A text of the game; empty once the table has gone. */
  text(key: string, options?: TextOptions): string {
    return this.host?.t(key, options) ?? "";
  }

  /** The text of a key that counts something. */
  counted(key: string, count: number, options?: TextOptions): string {
    return countedText(this.host, key, count, options);
  }

  /** The text of a key that names a cell by its `row` and `col`, counted from one. */
  cellText(key: string, cell: { row: number; col: number }, options?: TextOptions): string {
    return cellText(this.host, key, cell, options);
  }

  /** Whose turn it is, or that the game is over. */
  turnTitle(state: GameState): string {
    return turnTitle(this, state);
  }

  seatMetric(key: string, value: number, target?: number): SeatMetric {
    const label = this.text(key, { count: value });
    return target === undefined ? { value, label } : { value, label, target };
  }

  nameOf(playerId: PlayerId): string {
    return playerName(this.host, playerId);
  }

  /** The name for use inside a sentence, whose direction it leaves alone. */
  isolatedName(playerId: PlayerId): string {
    return isolateText(this.nameOf(playerId));
  }

  /**
   * The values for a text about that player: the `name`, which is "You" for the player of this device.
   * Where the text has a form `…You`, that player reads it instead.
   */
  about(playerId: PlayerId): { name: string; you: boolean } {
    return aboutPlayer(this.host, playerId);
  }

  /** The number format of the table's language. */
  fmt(): (value: number) => string {
    return formatNumber(this.host);
  }

  joined(...parts: unknown[]): string {
    return joinForLocale(this.host?.locale ?? "fa", parts);
  }

  /** Things read out one after the other. */
  listed(items: readonly string[]): string {
    return listText(this.host, items);
  }

  outcomeHeading(winner: Winner, players: readonly PlayerId[]): string {
    return outcomeHeading(this.host, winner, players);
  }

  // Feedback.

  showError(key: string, icon?: FeedbackIcon): void {
    showError(this, key, icon);
  }

  showToast(text: string, icon: FeedbackIcon): void {
    this.showFeedback("toast", text, icon, "info", this.cfg.toastMs);
  }

  showNotice(text: string, icon: FeedbackIcon, tone?: string): void {
    this.showFeedback("fx", text, icon, tone);
  }

  /**
   * For notices that would hide what has happened: they begin at this part of the board's height, so
   * many pixels further down, until another place is given. Null is the usual one.
   */
  placeNotices(height: number | null, offsetPx?: number): void {
    placeNotices(this, height, offsetPx);
  }

  clearNotice(): void {
    clearFeedback(this, "fx");
  }

  showFeedback(
    slot: FeedbackSlot,
    text: string,
    icon: FeedbackIcon,
    tone?: string,
    holdMs?: number,
  ): void {
    showFeedback(this, slot, text, icon, tone, holdMs);
  }

  /**
   * For whoever cannot see the board: told with the move that it belongs to, in one line. Notices are
   * told so by themselves.
   */
  speak(text: string): void {
    speak(this, text);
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

  /** Asked once the board has been drawn: telling where everything lies takes longer than a move. */
  setBoardLabel(describe: () => string): void {
    this.writeLabel(() => this.canvas?.setAttribute("aria-label", describe()));
  }

  /** Says where each piece stands; `prefix` begins the game's own class names. */
  setPositionText(prefix: string, text: string): void {
    setPositionText(this, prefix, text);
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

  /** Adds an empty, closed layer of that `data-el` name. */
  addOverlayLayer(name: string): void {
    addOverlayLayer(this, name);
  }

  overlayLayer(attrs: Readonly<Record<string, string>>): HTMLElement {
    return overlayLayer(this, attrs);
  }

  showOverlay(name: string, content: string | Element, closeAction: string): void {
    withLayers(this, (layers) => layers.showOverlay(this, name, content, closeAction));
  }

  closeOverlay(name: string): void {
    withLayers(this, (layers) => layers.closeOverlay(this, name));
  }

  /** Markup, or an element that a game keeps. */
  showSheet(content: string | Element): void {
    withLayers(this, (layers) => layers.showSheet(this, content));
  }

  /**
   * Shows a card in the sheet that is drawn anew with every state. While it is about the same subject,
   * the open one changes in place, and keeps focus, scroll, typed text and open `details`:
   *
   *     this.showPane(card, `deed/${position}`);
   *
   * Its buttons have a `data-key` each, and one the action `close-sheet`; `closeSheet` closes it.
   */
  showPane(card: HTMLElement, subject: string): void {
    withLayers(this, (layers) => layers.showPane(this, card, subject));
  }

  closeSheet(): void {
    this.closeOverlay("sheet");
  }

  rulesSheetHtml(
    bodyClass: string,
    options?: TextOptions,
    examples?: readonly RuleExample[],
  ): string {
    return rulesSheetHtml(this, bodyClass, options, examples);
  }

  gameLayerOpen(): boolean {
    return gameLayerOpen(this);
  }

  /** A layer of the game is open, or a dialog of the screen around it. */
  overlayOpen(): boolean {
    return overlayOpen(this);
  }

  // What the screen around the table calls.

  async mount(host: GameHost): Promise<void> {
    try {
      if (host.chrome !== "platform") {
        this.host = host;
        const { tableAlone } = await import("./standalone/tableAlone");
        // The screen may have gone meanwhile.
        if (this.host !== host) return;
        this.standalone = tableAlone(this);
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

  resize(): void {
    fitBoard(this);
  }

  requireHost(method: string): GameHost {
    return requireHost(this, method);
  }

  /** Opens and closes the rules, and resigns; a game adds its own buttons. */
  handleClick(target: Element): void {
    if (target.closest('[data-action="rules"]')) {
      // Written only when it can open: the drawings of the rules come after the board as well.
      withLayers(this, () => {
        const examples = this.ruleExamples();
        this.showSheet(this.rulesSheetHtml("qeb-sheet-copy", undefined, examples));
      });
    } else if (target.closest('[data-action="close-sheet"]')) {
      this.closeSheet();
    } else {
      this.handleResignClick(target, this.state?.phase !== FINISHED_PHASE);
    }
  }

  handleResignClick(target: Element, enabled: boolean): boolean {
    return this.standalone?.resignClick(target, enabled) ?? false;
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
    if (gameLayerOpen(this)) withLayers(this, (layers) => layers.focusDialog(this));
    if (!board || this.overlayOpen()) return;
    if (!board.hasAttribute("tabindex")) board.tabIndex = -1;
    board.focus({ preventScroll: true });
  }

  renderPresence(presence: TablePresence): void {
    renderPresence(this, presence);
  }

  applySound(sound: SoundSetting): void {
    applySound(this, sound);
  }

  // Where no shell shows seats and results.

  cardEl(
    seat: number,
    playerId: PlayerId,
    active: boolean,
    withTimer: boolean,
    detail: string,
  ): HTMLElement {
    return this.standalone!.seatCard(seat, playerId, active, withTimer, detail);
  }

  renderCards(
    players: readonly PlayerId[],
    active: PlayerId | null,
    withTimer: boolean,
    detail: (player: PlayerId) => string,
  ): void {
    this.standalone?.renderCards(players, active, withTimer, detail);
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
}

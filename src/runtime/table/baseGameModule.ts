import { latestAfterPaint } from "@/core/defer/afterPaint";
import type {
  GameEvent,
  GameHost,
  PlayTip,
  PresentationBase,
  SoundSetting,
  TableModule,
  TableOutcome,
  TablePresence,
  TextOptions,
} from "../contract";
import type { FeedbackIcon } from "../feedbackIcons";
import { rankedResult } from "../rules/results";
import { FINISHED_PHASE, type GameMove, type GameState, type PlayerId } from "../rules/state";
import { fitBoard } from "./boardBox";
import { releaseLock, sendCommand } from "./commands";
import { clearFeedback, showError, showFeedback } from "./feedback";
import { lateLayers, rulesSheetHtml, withLayers } from "./layers";
import { DEFAULT_NAV_ACTIONS } from "./layout";
import { mountTable, unmountTable } from "./lifecycle";
import { forfeitWinner, rankingFor, type Winner } from "./outcome";
import { settleResult } from "./results";
import { speak } from "./speech";
import type { ResultOptions } from "./standaloneTable";
import { type RuleExample, Table } from "./table";
import { type FeedbackSlot, RETRY_AFTER_ERRORS } from "./tableState";
import { changeBetween } from "./turns";

/**
 * The table that every game extends, most of them through `BoardModule`: a game writes the steps
 * that `Table` names, and calls methods of both. It imports nothing else of this folder but types
 * and pure helpers: whatever takes a table is one of its methods.
 */
export abstract class BaseGameModule<State extends GameState = GameState>
  extends Table<State>
  implements TableModule
{
  private readonly writeLabel = latestAfterPaint();
  /** The dock was written while the last move of the game was still to be seen. */
  protected owesEnd = false;

  // Moves.

  /** True when a tap may become a move now; else the reason is shown where it helps. */
  guardTap({ phase, turn }: Pick<GameState, "phase" | "turn">): boolean {
    const taps = lateLayers.get();
    if (this.overlayOpen() || taps?.endsDoubleTap(this)) return false;
    if (phase === FINISHED_PHASE || turn === null) {
      this.showError("errors.game_over");
      return false;
    }
    if (this.pending) {
      taps?.tellOfDelay(this);
      return false;
    }
    if (this.controls(turn)) return true;
    this.showError(this.spectating() ? "errors.not_in_match" : "errors.not_your_turn");
    return false;
  }

  /** `freeActor` for a tap, which means nothing under an open layer. */
  guardFreeTap(...state: Parameters<Table["freeActor"]>): PlayerId | null {
    return this.overlayOpen() ? null : this.freeActor(...state);
  }

  /**
   * For races, in which nobody waits: while a move is on its way, keeps this tap and answers true.
   * It is played again when the answer comes, after those before it, and by then may mean nothing.
   */
  keepTap(play: () => void): boolean {
    if (this.pending) this.keptTaps.push(play);
    return this.pending;
  }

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

  // What the screen around the table draws.

  /** Asks for `presentation` to be read again: a selection changed what it says. */
  refreshPresentation(): void {
    this.host?.refreshPresentation();
    settleResult(this);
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
  seatsOnTurn({ phase, turn, players }: GameState): number[] {
    return phase === FINISHED_PHASE || turn === null ? [] : [players.indexOf(turn)];
  }

  /**
   * How the state's own fields say that the game ended; null while it runs. `behind` puts the
   * others in order where the server has named only a winner; else they keep the order of the
   * seats.
   */
  outcomeOf(
    state: State,
    subtitle: string,
    behind?: (state: State, winner: PlayerId) => readonly PlayerId[],
  ): TableOutcome | null {
    const { finished, rankings, draw, tiers } = rankedResult(state);
    if (!finished) return null;
    const [winner] = rankings;
    const isPlaced = !behind || draw || winner === undefined || !!state.rankings?.length;
    const ranking = isPlaced ? rankings : [winner, ...behind(state, winner)];
    return { ranking, draw, ...(tiers.length > 0 && { tiers }), subtitle };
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
   * For notices that would hide what has happened: they begin at this part of the board's height,
   * so many pixels further down, until another place is given. Null is the usual one.
   */
  placeNotices(height: number | null, offsetPx?: number): void {
    withLayers(this, (layers) => layers.placeNotices(this, height, offsetPx));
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
   * For whoever cannot see the board: told with the move that it belongs to, in one line. Notices
   * are told so by themselves.
   */
  speak(text: string): void {
    speak(this, text);
  }

  /** Writes a line of the dock, and tells it when it says something else than before. */
  writeSpoken(element: HTMLElement | undefined, text: string): void {
    if (!element || element.textContent === text) return;
    element.textContent = text;
    this.speak(text);
  }

  /** A line of the dock that says that the game is over: empty until its last move has been seen. */
  endText(key: string): string {
    this.owesEnd = this.isMoving();
    return this.owesEnd ? "" : this.text(key);
  }

  // Elements.

  /** Asked once the board has been drawn: telling where everything lies takes longer than a move. */
  setBoardLabel(describe: () => string): void {
    this.writeLabel(() => this.canvas?.setAttribute("aria-label", describe()));
  }

  /**
   * Says where each piece stands, which a screen reader tells after the board's label. `prefix`
   * begins the game's own class names.
   */
  setPositionText(prefix: string, text: string): void {
    const id = `${prefix}-position`;
    if (!this.els.position) {
      const className = `qeb-position-text ${prefix}-a11y`;
      this.els.position = this.el("p", { className, attrs: { id, "data-el": "position" } });
      this.els.stage?.append(this.els.position);
    }
    this.els.position.textContent = text;
    this.canvas?.setAttribute("aria-describedby", id);
  }

  hudSingleColumn(): void {
    this.els.hud?.style.setProperty("grid-template-columns", "minmax(0, 1fr)");
  }

  /** Colours the HUD for the seat on turn, and lights the board while the table is live. */
  setTurnColor(seat: number, live: boolean): void {
    // Not on the board: all its elements would inherit the property and be styled anew.
    this.els.hud?.style.setProperty("--turn-c", this.cfg.seatColors[Math.max(0, seat)] ?? "");
    this.els.board?.classList.toggle("qeb-board--live", live);
  }

  // Layers over the table.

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
   * Shows a card in the sheet that is drawn anew with every state. While it is about the same
   * subject, the open one changes in place, and keeps focus, scroll, typed text and open `details`:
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
    if (this.gameLayerOpen()) withLayers(this, (layers) => layers.focusDialog(this));
    if (!board || this.overlayOpen()) return;
    if (!board.hasAttribute("tabindex")) board.tabIndex = -1;
    board.focus({ preventScroll: true });
  }

  renderPresence(presence: TablePresence): void {
    this.presence = presence;
    this.standalone?.renderStatus();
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

  readonly forfeitWinner = forfeitWinner;
  readonly rankingFor = rankingFor;

  /** Shows the results, or closes them without a ranking. Answers whether they have just opened. */
  renderResults(
    ranking: readonly PlayerId[] | null | undefined,
    subtitle = "",
    options: ResultOptions = {},
  ): boolean {
    if (this.standalone) return this.standalone.renderResults(ranking, subtitle, options);
    const isReached = !!ranking?.length && !this.resultShown;
    this.resultShown = !!ranking?.length;
    return isReached;
  }

  /** Shows the results of a game that one player won or nobody did; closes them without a winner. */
  renderOutcome(
    winner: Winner | null,
    players: readonly PlayerId[],
    subtitle?: string,
    options?: ResultOptions,
  ): boolean {
    const { standalone } = this;
    if (standalone) return standalone.renderOutcome(winner, players, subtitle, options);
    return this.renderResults(winner === null ? null : rankingFor(winner, players));
  }

  /** The title of the results, as seen by the player of this device. */
  outcomeHeading(winner: Winner, players: readonly PlayerId[]): string {
    return this.standalone?.outcomeHeading(winner, players) ?? "";
  }
}

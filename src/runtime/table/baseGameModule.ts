import { latestAfterPaint } from "@/core/defer/afterPaint";
import { writeText } from "@/runtime/markup";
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
 * The base class of all tables; most games extend `BoardModule` instead. A game implements the
 * methods that `Table` lists, and calls the methods of both classes. Many of these wrap a function from
 * another file of this folder; games use the method.
 */
export abstract class BaseGameModule<State extends GameState = GameState>
  extends Table<State>
  implements TableModule
{
  private readonly writeLabel = latestAfterPaint();
  /** The table hides the end until the game's last move has been shown completely. */
  protected isEndPending = false;

  // Moves.

  /** True if a tap may become a move now. Otherwise shows the player the reason, if that helps. */
  guardTap({ phase, turn }: Pick<GameState, "phase" | "turn">): boolean {
    if (this.overlayOpen() || this.endsDoubleTap()) return false;
    if (phase === FINISHED_PHASE || turn === null) {
      this.showError("errors.game_over");
      return false;
    }
    if (this.pending) {
      lateLayers.get()?.showDelay(this);
      return false;
    }
    if (this.controls(turn)) return true;
    this.showError(this.spectating() ? "errors.not_in_match" : "errors.not_your_turn");
    return false;
  }

  /** True if the last press is the second half of a double tap whose first half has been played. */
  endsDoubleTap(): boolean {
    return lateLayers.get()?.endsDoubleTap(this) === true;
  }

  /** Like `freeActor`, but null while a dialog is open. */
  guardFreeTap(...state: Parameters<Table["freeActor"]>): PlayerId | null {
    return this.overlayOpen() ? null : this.freeActor(...state);
  }

  /**
   * For races, in which players don't take turns. While a move is being sent, stores the tap and
   * returns true. Stored taps run in order when the answer arrives; by then they may have no
   * effect.
   */
  keepTap(play: () => void): boolean {
    if (this.pending) this.keptTaps.push(play);
    return this.pending;
  }

  /**
   * Sends a move to the referee. Returns false while another one is being sent. For `age`, see
   * `sendIntent`.
   */
  send(intent: GameMove, ...age: [ms?: number]): boolean {
    return sendCommand(this, intent, ...age);
  }

  releaseLock(): void {
    releaseLock(this);
  }

  /** Unlocks the table after a refused move and shows the player the reason. */
  refuse(event: GameEvent): void {
    this.releaseLock();
    if (event.type === "illegal_move") this.showError(event.payload.key);
  }

  /** True if the state is exactly one action after the current one, so that it can be animated. */
  justMoved(state: Pick<GameState, "moveSeq">): boolean {
    return changeBetween(this.state, state as GameState) === "moved";
  }

  // What the screen around the table draws.

  /** Makes the shell read `presentation` again, for example after a new selection. */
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

  /** For `activeSeats`: the seat on turn, or none after the end. */
  seatsOnTurn({ phase, turn, players }: GameState): number[] {
    return phase === FINISHED_PHASE || turn === null ? [] : [players.indexOf(turn)];
  }

  /**
   * Reads the outcome from the state; null while the game runs. `behind` ranks the other players if
   * the server has named only a winner. Otherwise they keep the order of their seats.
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

  /** Returns the tip with this id, or null if no tip may be shown now. */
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
   * Sets where notices start, if they would hide what has happened: `height` is a share of the
   * board's height, from 0 to 1. Null restores the default place.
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
   * Announces a text to screen readers, together with the latest move. Not needed for notices, which
   * are announced automatically.
   */
  speak(text: string): void {
    speak(this, text);
  }

  /** Updates a line of the dock, and announces it if the text has changed. */
  writeSpoken(element: HTMLElement | undefined, text: string): void {
    if (!element || element.textContent === text) return;
    writeText(element, text);
    this.speak(text);
  }

  /**
   * True while the last move of a finished game is still being shown. Until then, nothing around the
   * board may reveal the end. `show` is called again afterwards.
   */
  hidesEnd(): boolean {
    this.isEndPending = this.state !== null && this.isOver(this.state) && this.isMoving();
    return this.isEndPending;
  }

  /**
   * A line for the dock that says how the game has ended. Empty until the last move has been shown.
   */
  endText(key: string): string {
    return this.hidesEnd() ? "" : this.text(key);
  }

  // Elements.

  /**
   * `describe` is called after the next paint, because describing a position takes longer than a
   * move.
   */
  setBoardLabel(describe: () => string): void {
    this.writeLabel(() => this.canvas?.setAttribute("aria-label", describe()));
  }

  /**
   * Describes the position to screen readers, after the board's label. `prefix` is the prefix of
   * the game's own CSS classes.
   */
  setPositionText(prefix: string, text: string): void {
    const id = `${prefix}-position`;
    if (!this.els.position) {
      const className = `qeb-position-text ${prefix}-a11y`;
      this.els.position = this.el("p", { className, attrs: { id, "data-el": "position" } });
      this.els.stage?.append(this.els.position);
    }
    writeText(this.els.position, text);
    this.canvas?.setAttribute("aria-describedby", id);
  }

  hudSingleColumn(): void {
    this.els.hud?.style.setProperty("grid-template-columns", "minmax(0, 1fr)");
  }

  /** Colours the HUD for the seat on turn. `live` highlights the board. */
  setTurnColor(seat: number, live: boolean): void {
    if (this.hidesEnd()) return;
    // Not set on the board: all its elements would inherit the property and be styled again.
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

  /** `content` is markup, or an element that the game keeps. */
  showSheet(content: string | Element): void {
    withLayers(this, (layers) => layers.showSheet(this, content));
  }

  /**
   * Shows a card that can change with every state. If a card about the same subject is open, it is
   * updated in place, and keeps focus, scroll position, typed text and open `details`:
   *
   *     this.showPane(card, `deed/${position}`);
   *
   * Each button needs a `data-key`, and one of them the action `close-sheet`.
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
        // The table may have been unmounted in the meantime.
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

  /** Handles the buttons for the rules and for resigning. Games override this to add their own. */
  handleClick(target: Element): void {
    if (target.closest('[data-action="rules"]')) {
      withLayers(this, (layers) =>
        layers.showRules(this, () =>
          this.showSheet(this.rulesSheetHtml("qeb-sheet-copy", undefined, this.ruleExamples())),
        ),
      );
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

  /** Does the same as a press of the table's own button for this action. */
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
      // The engine throws while it closes its sound.
    }
  }

  // Seats and results of standalone tables.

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

  /**
   * Shows the results, or closes them if there is no ranking. Returns true if they have just
   * opened.
   */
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

  /** Shows the results of a game with one winner or a draw. Closes them if `winner` is null. */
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

  /** The title of the results, from the view of this device's player. */
  outcomeHeading(winner: Winner, players: readonly PlayerId[]): string {
    return this.standalone?.outcomeHeading(winner, players) ?? "";
  }
}

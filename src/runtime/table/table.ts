import { systemClock } from "@/core/clock";
import type { LateModule } from "@/core/defer/lateModule";
import { isolateText, listFormat, numberFormat } from "@/core/format";
import { joinForLocale } from "@/core/joinForLocale";
import { isMissing, missingValue } from "@/core/missingValue";
import type {
  GameEvent,
  GameHost,
  IntentAnswer,
  ResyncOutcome,
  SeatMetric,
  ShellConfig,
  StateMeta,
  TableOutcome,
  TablePresentation,
  TextOptions,
  Unsubscribe,
} from "../contract";
import type { Engine } from "../engine/engine";
import { buildElement, createTextNode, type ElementOptions } from "../markup";
import type { PhaseDeadline } from "../phaseDeadline";
import { FINISHED_PHASE, type GameState, type PlayerId } from "../rules/state";
import { type OutcomeClass, RESULT_SFX } from "./outcome";
import { TableState } from "./tableState";

export interface RuleExample {
  /** Markup of the drawing that explains a rule. */
  figure: string;
  caption: string;
}

/** The events of a press, on the canvas and on the layers above it. */
export const GESTURE_EVENTS = ["mousedown", "mouseup", "touchstart", "touchend"] as const;

type Turn = Pick<GameState, "phase" | "turn">;

/**
 * The methods that a game can implement, and helpers that every game needs: who may act, texts, new
 * elements. Everything else that a table does is in the other files of this folder, as functions
 * with the table as their first parameter. Games call most of them as methods of `BaseGameModule`.
 */
export abstract class Table<State extends GameState = GameState> extends TableState<State> {
  // Every game needs these; `BoardModule` already implements most of them.

  abstract shellConfig(): ShellConfig;
  /** Creates the engine's game inside the board. The canvas must exist when this returns. */
  abstract createGame(board: HTMLElement, sfxKeys: string[]): Engine.Game;
  /** Must store the state as `this.state` and draw it. */
  abstract handleState(state: State, meta: StateMeta): void;
  abstract handleEvent(event: GameEvent): void;

  // Games can override these.

  /** Called for clicks, except on the buttons for a rematch and for leaving. */
  abstract handleClick(target: Element): void;
  presentation?(): TablePresentation<State>;

  /** True while the latest move is still being shown. Texts and results wait for its end. */
  isMoving(): boolean {
    return false;
  }

  /**
   * Some games don't change their phase at the end. Override this if the game ends in a phase of
   * another name.
   */
  isOver({ phase, winner }: State): boolean {
    return phase === FINISHED_PHASE || (winner ?? null) !== null;
  }

  /** The outcome, or null if it can't be announced yet. */
  finishedStandings(state: State): TableOutcome | null {
    return this.presentation?.().outcome(state) ?? null;
  }

  /** Drawings that explain the rules, with their captions. */
  ruleExamples(): readonly RuleExample[] {
    return [];
  }

  /** The code of these drawings, if it loads after the board. */
  readonly ruleDrawings?: LateModule<unknown>;

  /**
   * Called before the table ends. Not needed for anything started with `later` or added to
   * `unsubscribers`. Not used in this repository, but part of this module's public interface.
   */
  onDispose(): void {}
  onSoloPause(_paused: boolean): void {}
  /** Called when the displayed seconds of a phase change; both values are null without a phase. */
  onPhaseClockTick(_remainingMs: number | null, _phase: PhaseDeadline | null): void {}
  /** The table's elements exist now. Games add their layers and keyboard targets here. */
  afterLayout(): void {}
  /**
   * Called when a sent move was refused, or when no answer came in time. Taps work again. The table
   * itself tells the player.
   */
  onLockExpired(): void {}
  onSettled(_answer: IntentAnswer, _detail?: ResyncOutcome): void {}
  /**
   * True if the board already shows the sent move as accepted, or if another move is waiting for
   * it. If no answer comes, the player is then told only after the table has been read again.
   */
  showsAhead(): boolean {
    return false;
  }
  /**
   * For games in which several players can act at once: what the state says about this player's own
   * moves, as a value or a list of values. It changes with each of them, but not with those of others.
   */
  ownMoves?(state: State, player: PlayerId): unknown;
  /** Redraws what depends on more than the state, such as whether taps work. */
  abstract repaint(): void;
  /** Plays a sound of the game, usually through its scene. */
  cueSfx(_key: string, _volume: number): void {}

  onResult(outcome: OutcomeClass): void {
    this.cueSfx(RESULT_SFX[outcome], 0.5);
  }

  onTurnUrgent(): void {
    this.cueSfx("sfx-urgent", 0.35);
  }

  /** Markup of a seat's picture at a standalone table. */
  renderAvatar(seat: number, _playerId: PlayerId): string {
    return this.standalone?.avatar(seat) ?? "";
  }

  // Timers and listeners, which end with the table.

  /**
   * Calls `run` after a number of milliseconds, or when a function such as `afterPaint` calls it.
   * Cancelled if the table ends before; the returned function cancels it too. Use this for every
   * timer of a table. Anything else that must be stopped, such as an observer, goes to
   * `unsubscribers`.
   *
   *     this.later(NEWS_MS, () => this.hideNews());
   *     this.later(afterPaint, () => this.focusGameplay());
   */
  later(when: number | ((run: () => void) => Unsubscribe), run: () => void): Unsubscribe {
    if (!this.host) return () => {};
    const start = typeof when === "number" ? timerOf(when) : when;
    const stop = this.endWithTable(
      start(() => {
        stop();
        run();
      }),
    );
    return stop;
  }

  /** Calls `end` when the table ends, or earlier if the returned function is called. */
  endWithTable(end: Unsubscribe): Unsubscribe {
    const stop = () => {
      this.unsubscribers = this.unsubscribers.filter((other) => other !== stop);
      end();
    };
    this.unsubscribers.push(stop);
    return stop;
  }

  /** Removes the listener when the table ends. */
  listen(
    target: EventTarget,
    type: string,
    handler: (event: Event) => void,
    options?: AddEventListenerOptions,
  ): void {
    target.addEventListener(type, handler, options);
    this.unsubscribers.push(() => target.removeEventListener(type, handler, options));
  }

  /** The current time on the referee's clock. */
  serverNow(): number {
    return (this.host?.now ?? systemClock.now)() + this.clockOffsetMs;
  }

  /** True while the player is told that the move is still being sent. */
  get isDelayed(): boolean {
    return this.isLate;
  }

  // Who acts.

  spectating(): boolean {
    return this.host?.match.spectating === true;
  }

  /** True if this device plays for that player. */
  controls(playerId: PlayerId | null): boolean {
    const match = this.host?.match;
    if (!match || match.spectating || match.withdrawn || playerId === null) return false;
    return match.myPlayerId === null || match.myPlayerId === playerId;
  }

  /**
   * This device's player; null for spectators. On a shared device returns `fallback`, which is
   * usually the player on turn.
   */
  actingSeat(fallback: PlayerId | null = null): PlayerId | null {
    return this.spectating() ? null : (this.host?.match.myPlayerId ?? fallback);
  }

  /** True if several players share this device. */
  isShared(): boolean {
    return !this.spectating() && this.host?.match.myPlayerId == null;
  }

  /**
   * True while a shared device is being passed to the next player. The clock starts when they take
   * it.
   */
  isPassedOn(): boolean {
    return this.isShared() && this.deadline === null;
  }

  /** True if the game is running and this device plays for the player on turn. */
  isOwnTurn({ phase, turn }: Turn): boolean {
    return phase !== FINISHED_PHASE && this.controls(turn);
  }

  /**
   * Like `isOwnTurn`, but false while a move is being sent. Use this to highlight what can be played.
   */
  mayAct(state: Turn): boolean {
    return !this.pending && this.isOwnTurn(state);
  }

  /**
   * For games in which all players act at once: the player for whom this device can act now, or
   * null. `owes` returns true if the game still waits for that player.
   */
  freeActor(
    { phase, turn, players }: Pick<GameState, "phase" | "turn" | "players">,
    owes: (player: PlayerId) => boolean,
  ): PlayerId | null {
    const player = this.actingSeat(turn);
    if (player === null || phase === FINISHED_PHASE || this.pending) return null;
    return players.includes(player) && this.controls(player) && owes(player) ? player : null;
  }

  // Texts.

  /** Returns an empty text after the table has ended. */
  text(key: string, options?: TextOptions): string {
    return this.host?.t(key, options) ?? "";
  }

  /**
   * For texts of the dock that ask for a move: empty while the line above the board says that the
   * last one is still being confirmed.
   */
  invitation(key: string, options?: TextOptions): string {
    return this.isDelayed ? "" : this.text(key, options);
  }

  /** For texts with a number: `n` is the formatted number, and `count` selects the plural form. */
  counted(key: string, count: number, options?: TextOptions): string {
    return this.text(key, { ...options, n: this.fmt()(count), count });
  }

  /** For texts that name a cell by its `row` and `col`, counted from one. */
  cellText(key: string, { row, col }: { row: number; col: number }, options?: TextOptions): string {
    const number = this.fmt();
    return this.text(key, { row: number(row + 1), col: number(col + 1), ...options });
  }

  /** Says whose turn it is, or that the game is over. */
  turnTitle(state: GameState): string {
    const { phase, turn } = state;
    if (phase === FINISHED_PHASE || turn === null) return this.text("ui.standings");
    return this.isOwnTurn(state)
      ? this.text("ui.yourTurn")
      : this.text("ui.turn", this.about(turn));
  }

  seatMetric(key: string, value: number, target?: number): SeatMetric {
    const label = this.text(key, { count: value });
    if (target === undefined) return { value, label };
    return { value, label, target, targetLabel: this.text(key, { count: target }) };
  }

  /** The player's name, or a numbered one if the player isn't in the list. */
  nameOf(playerId: PlayerId): string {
    const player = this.host?.match.players.find(({ id }) => id === playerId);
    return player?.name ?? this.text("ui.player", { n: this.fmt()(playerId) });
  }

  /** The name for use in a sentence. It doesn't change the direction of the surrounding text. */
  isolatedName(playerId: PlayerId): string {
    return isolateText(this.nameOf(playerId));
  }

  /**
   * Values for a text about a player. `name` is "You" for this device's player. If the text has a
   * variant whose key ends in `You`, that player reads the variant instead.
   */
  about(playerId: PlayerId): { name: string; you: boolean } {
    const you = playerId === this.host?.match.myPlayerId;
    return { name: you ? this.text("ui.you") : this.isolatedName(playerId), you };
  }

  /** Formats numbers in the table's language. */
  fmt(): (value: number) => string {
    const { format } = numberFormat(this.locale());
    return (value) => (isMissing(value) ? missingValue("a number") : format(value));
  }

  joined(...parts: unknown[]): string {
    return joinForLocale(this.locale(), parts);
  }

  /** Joins items into a list to be read out. */
  listed(items: readonly string[]): string {
    return listFormat(this.locale(), { type: "unit" }).format(items);
  }

  private locale(): "en" | "fa" {
    return this.host?.locale === "en" ? "en" : "fa";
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

  /** Call this after adding elements with `data-el` names, so that `els` contains them. */
  refreshEls(): void {
    const { root, els } = this;
    if (!root) return;
    for (const element of root.querySelectorAll<HTMLElement>("[data-el]")) {
      els[element.dataset.el!] = element;
    }
    this.timerFill = root.querySelector<SVGCircleElement>(".qeb-timer-fill");
  }

  // Layers over the table.

  /** A closed layer. Presses on it don't reach the table below. */
  overlayLayer(attrs: Readonly<Record<string, string>>): HTMLElement {
    const layer = this.el("div", { className: "qeb-results", attrs });
    for (const event of GESTURE_EVENTS) {
      layer.addEventListener(event, (press) => press.stopPropagation(), { passive: true });
    }
    return layer;
  }

  /** Adds an empty, closed layer with this `data-el` name. */
  addOverlayLayer(name: string): void {
    this.els.stage?.append(this.overlayLayer({ "data-el": name, "aria-hidden": "true" }));
  }

  /** True if one of the table's own layers is open. */
  gameLayerOpen(): boolean {
    return Object.values(this.els).some((element) => element?.classList.contains("qeb-open"));
  }

  /** True if one of the table's own layers is open, or a dialog of the screen around it. */
  overlayOpen(): boolean {
    return !!this.root?.closest("[inert]") || this.gameLayerOpen();
  }

  requireHost(method: string): GameHost {
    if (this.host) return this.host;
    throw new Error(`BaseGameModule.${method}() ran with no host: the module is not mounted.`);
  }
}

const timerOf = (ms: number) => (run: () => void) => {
  const timer = setTimeout(run, ms);
  return () => clearTimeout(timer);
};

/** For vibration and sounds, which must never stop the game. */
export function attempt(action: () => void): void {
  try {
    action();
  } catch {
    // The player misses nothing important.
  }
}

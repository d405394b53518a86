import { systemClock } from "@/core/clock";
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

/** A drawing that explains a rule. */
export interface RuleExample {
  /** Markup of the game's own drawing. */
  figure: string;
  caption: string;
}

/** The events that make up a press, on the canvas and on what lies over it. */
export const GESTURE_EVENTS = ["mousedown", "mouseup", "touchstart", "touchend"] as const;

type Turn = Pick<GameState, "phase" | "turn">;

/**
 * The steps that a game may write, and what everybody asks of a table: who may act, texts in its
 * language, new elements. What a table does stands in the other files of this folder, as functions
 * that take it first; games call all of it as methods of `BaseGameModule`.
 */
export abstract class Table<State extends GameState = GameState> extends TableState<State> {
  // What every game writes; `BoardModule` has written most of it.

  abstract shellConfig(): ShellConfig;
  /** Creates the engine's game inside the board; its canvas must stand there on return. */
  abstract createGame(board: HTMLElement, sfxKeys: string[]): Engine.Game;
  /** Stores the state as `this.state` and draws it. */
  abstract handleState(state: State, meta: StateMeta): void;
  abstract handleEvent(event: GameEvent): void;

  // What a game may write.

  /** Every click that means neither another game nor leaving. */
  abstract handleClick(target: Element): void;
  presentation?(): TablePresentation<State>;

  /** The board still shows what has happened: nothing is told of it yet. */
  isMoving(): boolean {
    return false;
  }

  /** How the game ended, once the table may say so. */
  finishedStandings(state: State): TableOutcome | null {
    return this.presentation?.().outcome(state) ?? null;
  }

  /** Drawings that explain the rules, with their captions. */
  ruleExamples(): readonly RuleExample[] {
    return [];
  }

  /**
   * The table is about to end. What `later` and `unsubscribers` hold needs no step here.
   * The product's own games don't write this: it is part of what other modules may rely on.
   */
  onDispose(): void {}
  onSoloPause(_paused: boolean): void {}
  /** The phase's countdown has another second to show; null without a phase. */
  onPhaseClockTick(_remainingMs: number | null, _phase: PhaseDeadline | null): void {}
  /** The elements stand; games add their layers and keyboard targets here. */
  afterLayout(): void {}
  /**
   * A sent move came to nothing, and taps work again: it was refused, or no answer came in time.
   * The player has been told of it.
   */
  onLockExpired(): void {}
  onSettled(_answer: IntentAnswer, _detail?: ResyncOutcome): void {}
  /**
   * The board shows the sent move as if it had been taken, or another one waits for it, and no
   * state has brought it yet. Without an answer, nothing is said before the table has been read
   * again.
   */
  showsAhead(): boolean {
    return false;
  }
  /** Shows anew what depends on more than the position, such as whether taps work. */
  abstract repaint(): void;
  /** Plays a sound of the game, usually through its scene. */
  cueSfx(_key: string, _volume: number): void {}

  onResult(outcome: OutcomeClass): void {
    this.cueSfx(RESULT_SFX[outcome], 0.5);
  }

  onTurnUrgent(): void {
    this.cueSfx("sfx-urgent", 0.35);
  }

  /** Markup of a seat's face at a standalone table: its mark, or its number. */
  renderAvatar(seat: number, _playerId: PlayerId): string {
    return this.standalone?.avatar(seat) ?? "";
  }

  // What ends with the table.

  /**
   * Runs this later, unless the table ends before: after so many milliseconds, or when a function
   * such as `afterPaint` calls it. Returns a function that cancels it. Every timer of a table
   * starts here. What else goes on by itself, such as an observer, is given to `unsubscribers`
   * where it starts.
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

  /** Ends with the table what may end before: the function that is returned does that. */
  endWithTable(end: Unsubscribe): Unsubscribe {
    const stop = () => {
      this.unsubscribers = this.unsubscribers.filter((other) => other !== stop);
      end();
    };
    this.unsubscribers.push(stop);
    return stop;
  }

  /** Listens until the table ends. */
  listen(
    target: EventTarget,
    type: string,
    handler: (event: Event) => void,
    options?: AddEventListenerOptions,
  ): void {
    target.addEventListener(type, handler, options);
    this.unsubscribers.push(() => target.removeEventListener(type, handler, options));
  }

  /** The time on the referee's clock. */
  serverNow(): number {
    return (this.host?.now ?? systemClock.now)() + this.clockOffsetMs;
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

  /** The player this device acts as; on a shared device the one given, usually whose turn it is. */
  actingSeat(fallback: PlayerId | null = null): PlayerId | null {
    return this.spectating() ? null : (this.host?.match.myPlayerId ?? fallback);
  }

  /** The game runs, and this device may act for whose turn it is. */
  mayMove({ phase, turn }: Turn): boolean {
    return phase !== FINISHED_PHASE && this.controls(turn);
  }

  /** `mayMove`, and no move is on its way: what can be played may light up. */
  mayAct(state: Turn): boolean {
    return !this.pending && this.mayMove(state);
  }

  /**
   * Where players act at once and nobody holds the turn: the player whom this device may act for
   * now, or null. `owes` says whether the game still awaits an action of that player.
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

  /** A text of the game; empty once the table has gone. */
  text(key: string, options?: TextOptions): string {
    return this.host?.t(key, options) ?? "";
  }

  /** The text of a key that counts something: `n` is the number in the language's digits, `count` picks the plural. */
  counted(key: string, count: number, options?: TextOptions): string {
    return this.text(key, { ...options, n: this.fmt()(count), count });
  }

  /** The text of a key that names a cell by its `row` and `col`, counted from one. */
  cellText(key: string, { row, col }: { row: number; col: number }, options?: TextOptions): string {
    const number = this.fmt();
    return this.text(key, { row: number(row + 1), col: number(col + 1), ...options });
  }

  /** Whose turn it is, or that the game is over. */
  turnTitle(state: GameState): string {
    const { phase, turn } = state;
    if (phase === FINISHED_PHASE || turn === null) return this.text("ui.standings");
    return this.mayMove(state) ? this.text("ui.yourTurn") : this.text("ui.turn", this.about(turn));
  }

  seatMetric(key: string, value: number, target?: number): SeatMetric {
    const label = this.text(key, { count: value });
    if (target === undefined) return { value, label };
    return { value, label, target, targetLabel: this.text(key, { count: target }) };
  }

  /** The player's name in the roster, or their number. */
  nameOf(playerId: PlayerId): string {
    const player = this.host?.match.players.find(({ id }) => id === playerId);
    return player?.name ?? this.text("ui.player", { n: this.fmt()(playerId) });
  }

  /** The name for use inside a sentence, whose direction it leaves alone. */
  isolatedName(playerId: PlayerId): string {
    return isolateText(this.nameOf(playerId));
  }

  /**
   * The values for a text about that player: the `name`, which is "You" for the player of this
   * device. Where the text has a form `…You`, that player reads it instead.
   */
  about(playerId: PlayerId): { name: string; you: boolean } {
    const you = playerId === this.host?.match.myPlayerId;
    return { name: you ? this.text("ui.you") : this.isolatedName(playerId), you };
  }

  /** The number format of the table's language. */
  fmt(): (value: number) => string {
    const { format } = numberFormat(this.locale());
    return (value) => (isMissing(value) ? missingValue("a number") : format(value));
  }

  joined(...parts: unknown[]): string {
    return joinForLocale(this.locale(), parts);
  }

  /** Things read out one after the other. */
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

  /** A new element in the table's document. */
  el<Tag extends keyof HTMLElementTagNameMap>(
    tag: Tag,
    options?: ElementOptions,
  ): HTMLElementTagNameMap[Tag] {
    return buildElement(this.doc(), tag, options);
  }

  txt(text: string): Text {
    return createTextNode(this.doc(), text);
  }

  /** Registers new elements under their `data-el` names. */
  refreshEls(): void {
    const { root, els } = this;
    if (!root) return;
    for (const element of root.querySelectorAll<HTMLElement>("[data-el]")) {
      els[element.dataset.el!] = element;
    }
    this.timerFill = root.querySelector<SVGCircleElement>(".qeb-timer-fill");
  }

  // Layers over the table.

  /** A closed layer, through which no press reaches what lies below. */
  overlayLayer(attrs: Readonly<Record<string, string>>): HTMLElement {
    const layer = this.el("div", { className: "qeb-results", attrs });
    for (const event of GESTURE_EVENTS) {
      layer.addEventListener(event, (press) => press.stopPropagation(), { passive: true });
    }
    return layer;
  }

  /** Adds an empty, closed layer of that `data-el` name. */
  addOverlayLayer(name: string): void {
    this.els.stage?.append(this.overlayLayer({ "data-el": name, "aria-hidden": "true" }));
  }

  /** A layer of the game is open. */
  gameLayerOpen(): boolean {
    return Object.values(this.els).some((element) => element?.classList.contains("qeb-open"));
  }

  /** A layer of the game is open, or a dialog of the screen around it. */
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

/** For buzzes and sounds, without which a table goes on. */
export function attempt(action: () => void): void {
  try {
    action();
  } catch {
    // Nothing that a player could miss has failed.
  }
}

import type { ActionDomain } from "../rules/legalActions";
import type { GameMove, GameState, PlayerId } from "../rules/state";

export type BotLevel = "easy" | "medium" | "expert";

/** Posted to the worker, so it must be cloneable. */
export interface BotRequest {
  gameId: string;
  matchId: string;
  /** The table's sequence number at the time of the request. */
  seq: number;
  /** The time of the request on the table's clock, which can differ from the device's. */
  askedAt: number;
  playerId: PlayerId;
  seat: number;
  /** The state as this seat may see it. */
  state: GameState;
  /** Defaults to `DEFAULT_BOT_LEVEL`. */
  level?: BotLevel;
  /** Canonical JSON of moves that the table has refused for this seat in this position. */
  avoid?: string[];
  budgetMs: number;
  nodeBudget: number;
  /** Seeds all random numbers of the decision. */
  seed: number;
}

export interface BotContext<State = unknown, Analysis = unknown> {
  state: State;
  playerId: PlayerId;
  seat: number;
  level?: BotLevel;
  /** Set by `choose` for the members that are called after it. */
  analysis?: Analysis;
}

export interface BotBudget {
  /** A number in [0, 1). Decisions may use no other source of randomness. */
  random(): number;
  /** True once time or nodes are used up; never turns false again. */
  expired(): boolean;
  /** Counts one node. Returns true if the budget is used up. */
  spend(): boolean;
  /** Never below 0. */
  remainingMs(): number;
}

/** How the bot stands after its move. Selects its chat messages. */
export interface BotAssessment {
  /** From −1 (losing) to 1 (winning). */
  standing: number;
  /** A notable gain, such as a corner taken or a ladder climbed. */
  gain?: boolean;
}

/** How one game's bot decides. Each game's `strategy.ts` exports one as `strategy`. */
export interface BotStrategy<
  State = unknown,
  Move extends GameMove = GameMove,
  Analysis = unknown,
> {
  gameId: string;
  /** Parameters per level; the strategy reads them with `forLevel`. */
  levels?: Readonly<Record<BotLevel, unknown>>;
  /** Returns null if the seat's view isn't what the strategy expects. */
  readState(raw: unknown): State | null;
  /** Candidate moves; empty if the seat has nothing to do. */
  actions(context: BotContext<State, Analysis>): readonly Move[];
  /** Returns one of `actions`. Called only if there are at least two. */
  choose(context: BotContext<State, Analysis>, actions: readonly Move[], budget: BotBudget): Move;
  /**
   * All legal moves. Candidates outside are dropped; if the table has refused all candidates, a
   * move is taken from here.
   */
  actionDomain?(context: BotContext<State, Analysis>): ActionDomain;
  /** How many of the actions the choice really compared. */
  weighed?(context: BotContext<State, Analysis>, actions: readonly Move[]): number;
  /** How hard the choice was, from 0 to 1; undefined if unknown. */
  effort?(
    context: BotContext<State, Analysis>,
    actions: readonly Move[],
    chosen: Move,
  ): number | undefined;
  /**
   * How long a person would think, in milliseconds from `askedAt` on. Replaces the default pacing
   * if defined.
   */
  thinkMs?(
    context: BotContext<State, Analysis>,
    actions: readonly Move[],
    chosen: Move,
    random: () => number,
    askedAt: number,
  ): number | undefined;
  assess?(context: BotContext<State, Analysis>, chosen: Move): BotAssessment | null | undefined;
}

export interface BotMoveDecision {
  status: "move";
  move: GameMove;
  /** How many actions the decision compared. */
  options: number;
  effort?: number;
  thinkMs?: number;
  assessment?: BotAssessment;
  /** Errors that didn't affect the move itself. */
  warning?: string;
}

/** `move` is the first candidate, if there was one, and may still be played. */
export interface BotFailedDecision {
  status: "failed";
  move: GameMove | null;
  options: number;
  reason: string;
}

/** Failures are returned, never thrown. */
export type BotDecision = BotMoveDecision | { status: "none" } | BotFailedDecision;

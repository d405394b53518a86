import type { ActionDomain } from "../rules/legalActions";
import type { GameMove, GameState, PlayerId } from "../rules/state";

/** How strong a bot plays. */
export type BotLevel = "easy" | "medium" | "expert";

/** What a bot seat asks for. It travels to the worker unchanged. */
export interface BotRequest {
  gameId: string;
  matchId: string;
  /** The table's sequence number that the request was made at. */
  seq: number;
  playerId: PlayerId;
  seat: number;
  /** The seat's own view of the state. */
  state: GameState;
  /** Absent means the strategy's default. */
  level?: BotLevel;
  /** Canonical texts of moves that the table refused for this seat at this position. */
  avoid?: string[];
  budgetMs: number;
  nodeBudget: number;
  /** Seeds all chance of the decision. */
  seed: number;
}

/** The position a strategy thinks about. */
export interface BotContext<State = unknown, Thought = unknown> {
  state: State;
  playerId: PlayerId;
  seat: number;
  /** Only when the request carried one. */
  level?: BotLevel;
  /** What `choose` found, left there for the questions that follow it. */
  thought?: Thought;
}

/** What a decision may spend. */
export interface BotBudget {
  /** A number in [0, 1): all chance of a decision comes from here. */
  random(): number;
  /** True once time or nodes are spent; it stays true. */
  expired(): boolean;
  /** Counts one node and answers whether the budget is spent. */
  spend(): boolean;
  /** Milliseconds left, never below 0. */
  remainingMs(): number;
}

/** How the position stands after a move, from the bot's side. It drives the bot's table talk. */
export interface BotAssessment {
  /** From −1, losing, to 1, winning. */
  standing: number;
  /** A notable gain: a corner taken, a ladder climbed. */
  gain?: boolean;
}

/** How one game's bot thinks. Each game's strategy module exports one under the name `strategy`. */
export interface BotStrategy<State = unknown, Move extends GameMove = GameMove, Thought = unknown> {
  gameId: string;
  /** The strategy's own tuning for each level; it reads it itself through `forLevel`. */
  levels?: Readonly<Record<BotLevel, unknown>>;
  /** Accepts the seat's view when it has the shape the strategy needs. */
  readState(raw: unknown): State | null;
  /** The candidates; empty when the seat owes nothing. */
  actions(context: BotContext<State, Thought>): readonly Move[];
  /** One of the actions; asked only when there are two or more. */
  choose(context: BotContext<State, Thought>, actions: readonly Move[], budget: BotBudget): Move;
  /** The legal moves: candidates outside are dropped, and it supplies one when all were refused. */
  actionDomain?(context: BotContext<State, Thought>): ActionDomain;
  /** How many of the actions the choice really weighed. */
  weighed?(context: BotContext<State, Thought>, actions: readonly Move[]): number;
  /** How hard the choice was, 0 to 1; nothing when it cannot say. */
  effort?(
    context: BotContext<State, Thought>,
    actions: readonly Move[],
    chosen: Move,
  ): number | undefined;
  /** How long a person would take, in milliseconds; replaces the kit's pacing where it can say. */
  thinkMs?(
    context: BotContext<State, Thought>,
    actions: readonly Move[],
    chosen: Move,
    random: () => number,
  ): number | undefined;
  assess?(context: BotContext<State, Thought>, chosen: Move): BotAssessment | null | undefined;
}

/** A move was chosen. */
export interface BotMoveDecision {
  status: "move";
  move: GameMove;
  /** How many actions the decision weighed. */
  options: number;
  effort?: number;
  thinkMs?: number;
  assessment?: BotAssessment;
  /** What went wrong beside the move itself. */
  warning?: string;
}

/** Something went wrong; the first candidate, when there was one, may still be played. */
export interface BotFailedDecision {
  status: "failed";
  move: GameMove | null;
  options: number;
  reason: string;
}

/** The answer to a request: a move, nothing to do, or a failure. Never an exception. */
export type BotDecision = BotMoveDecision | { status: "none" } | BotFailedDecision;

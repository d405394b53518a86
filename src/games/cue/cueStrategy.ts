import { forLevel } from "@/runtime/bots/levels";
import type { BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { type BotAccuracy, chooseStrike } from "./wavers";

/** The parts of a bot that differ between the cue games. */
interface CueBot<State extends GameState, Move extends GameMove, Tuning extends BotAccuracy> {
  rules: GameRules<State>;
  levels: Readonly<Record<BotLevel, Tuning>>;
  /** Shots must come from `withWavers`. Of other moves, the bot plays the first. */
  candidates(context: BotContext<State>, tuning: Tuning): Move[];
  play(state: State, player: PlayerId, move: NoInfer<Move>): State;
  rate(after: State, player: PlayerId): number;
}

/** Simulates the candidate shots, and plays the best one with the inaccuracy of the bot's level. */
export const cueStrategy = <
  State extends GameState,
  Move extends GameMove,
  Tuning extends BotAccuracy,
>({
  rules,
  levels,
  candidates,
  play,
  rate,
}: CueBot<State, Move, Tuning>): BotStrategy<State, Move> => ({
  gameId: rules.gameId,
  levels,
  readState: rules.readState,
  actionDomain: ({ state, playerId }) => rules.legalActions(state, playerId),
  actions: (context) => candidates(context, forLevel(levels, context)),

  choose(context, actions, budget) {
    const { state, playerId } = context;
    if (actions[0]!.type !== "shot") return actions[0]!;
    return chooseStrike(actions, budget, forLevel(levels, context), (move) =>
      rate(play(state, playerId, move), playerId),
    );
  },
});

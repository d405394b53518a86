import { forLevel } from "@/runtime/bots/levels";
import type { BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { chooseStrike, type Steadiness } from "./wavers";

/** What the bot of one cue game knows. */
interface CueBot<State extends GameState, Move extends GameMove, Tuning extends Steadiness> {
  rules: GameRules<State>;
  levels: Readonly<Record<BotLevel, Tuning>>;
  /** Strikes come from `withWavers`; of anything else the first is played. */
  candidates(context: BotContext<State>, tuning: Tuning): Move[];
  play(state: State, player: PlayerId, move: NoInfer<Move>): State;
  /** How good the position after a strike is for whoever played it. */
  rate(after: State, player: PlayerId): number;
}

/** The bot plays its best strikes through, with the hand that it has. */
export const cueStrategy = <
  State extends GameState,
  Move extends GameMove,
  Tuning extends Steadiness,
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

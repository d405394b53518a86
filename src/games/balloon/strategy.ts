import { forLevel } from "@/runtime/bots/levels";
import { pickPlausible } from "@/runtime/bots/plausible";
import type { BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import type { PlayerId } from "@/runtime/rules/state";
import { LAST_TICK, SAFE_TICKS } from "./count";
import rules, { type BalloonState, type RoundRecord } from "./rules";

type Stop = { type: "stop"; tick: number };

/** How a level chooses the tick at which it wants to stop. */
type Style =
  | { kind: "timid"; greed: number }
  | { kind: "momentum"; centre: number; spread: number; up: number; down: number; gut: number }
  | { kind: "reader"; first: number; step: number; cap: number };

interface Tuning {
  style: Style;
  /** How many ticks before or after that the bot may stop. */
  tolerance: number;
}

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: { style: { kind: "timid", greed: 0.18 }, tolerance: 6 },
  medium: {
    style: { kind: "momentum", centre: 460, spread: 65, up: 30, down: 40, gut: 0.25 },
    tolerance: 6,
  },
  expert: { style: { kind: "reader", first: 0.4, step: 0.12, cap: 0.8 }, tolerance: 8 },
};

/** From 1.2 to 6.8 seconds, in steps of 0.02 seconds. */
const STOPS = Array.from(
  { length: 281 },
  (_, index): Stop => ({
    type: "stop",
    tick: 120 + 2 * index,
  }),
);

/** The bot knows the stops of earlier rounds, but never the opponent's stop in this one. */
export const strategy: BotStrategy<BalloonState, Stop> = {
  gameId: rules.gameId,
  levels,

  readState(raw) {
    const seen = rules.readView!(raw);
    return seen?.phase === "choose" ? { ...seen, secret: {} } : null;
  },

  actionDomain: ({ state, playerId }) => rules.legalActions(state, playerId),
  actions: ({ state, playerId }) => (rules.currentActors(state).includes(playerId) ? STOPS : []),

  choose(context, actions, { random }) {
    const { state, playerId } = context;
    const { style, tolerance } = forLevel(levels, context);
    const rival = state.players.find((player) => player !== playerId)!;
    const target = targetOf(style, state.rounds, playerId, rival, random);
    const near = actions.map((stop) => ({ candidate: stop, score: -Math.abs(stop.tick - target) }));
    return pickPlausible(near, random, { tolerance, temperature: tolerance / 2 });
  },

  effort: ({ state }) => (state.rounds.length < 2 ? 0.45 : 0.65),
};

function targetOf(
  style: Style,
  rounds: readonly RoundRecord[],
  me: PlayerId,
  rival: PlayerId,
  random: () => number,
): number {
  switch (style.kind) {
    case "timid":
      return random() < style.greed ? 520 + 150 * random() : 230 + 230 * random();
    case "momentum": {
      const centre = rounds.reduce(
        (at, round) => moodAfter(at, round, me, rival, style),
        style.centre,
      );
      if (random() < style.gut) return gutStop(random());
      return centre + (random() + random() + random() - 1.5) * 2 * style.spread;
    }
    case "reader": {
      const reads = Math.min(style.cap, style.first + style.step * rounds.length);
      if (random() >= reads) return gutStop(random());
      const next = followTrend(rounds, me, rival);
      if (next !== null) return bestReply([next - 20, next, next + 20], [1, 2, 1]);
      return readSpread(rounds.map(({ stops }) => stops[rival] ?? 0));
    }
  }
}

/** After a burst the bot stops earlier, after losing to a later stop it stops later. */
function moodAfter(
  centre: number,
  { stops, burst, winner }: RoundRecord,
  me: PlayerId,
  rival: PlayerId,
  { up, down }: Extract<Style, { kind: "momentum" }>,
): number {
  const own = stops[me] ?? 0;
  const isLate = winner === rival && (stops[rival] ?? 0) > own;
  const moved = own >= burst ? centre - down : isLate ? centre + up : centre;
  return Math.min(590, Math.max(340, moved));
}

/** A random stop without any analysis, more often late than early. */
const gutStop = (draw: number) => SAFE_TICKS + 400 * (1 - 1 / (1 + draw) ** 2);

const burstChance = (tick: number) =>
  Math.min(1, Math.max(0, (tick - SAFE_TICKS) / (LAST_TICK - SAFE_TICKS)));

function stopGain(mine: number, theirs: number): number {
  if (mine === theirs) return 0;
  const [later, earlier] = [Math.max(mine, theirs), Math.min(mine, theirs)];
  const gain = 1 - 2 * burstChance(later) + burstChance(earlier);
  return mine === later ? gain : -gain;
}

function bestReply(stops: readonly number[], weights: readonly number[]): number {
  let best = 0;
  let most = Number.NEGATIVE_INFINITY;
  for (let tick = 300; tick <= 660; tick += 5) {
    const gain = stops.reduce(
      (sum, stop, index) => sum + weights[index]! * stopGain(tick, stop),
      0,
    );
    if (gain <= most) continue;
    most = gain;
    best = tick;
  }
  return best;
}

/** Replies to an opponent without a pattern, by the mean and the spread of earlier stops. */
function readSpread(stops: readonly number[]): number {
  const count = 1 + stops.length;
  const mean = stops.reduce((sum, stop) => sum + stop, 450) / count;
  const spread = stops.reduce((sum, stop) => sum + (stop - mean) ** 2, 70 ** 2) / count;
  const deviation = Math.max(25, Math.sqrt(spread));
  const steps = Array.from({ length: 17 }, (_, index) => (index - 8) / 4);
  return bestReply(
    steps.map((step) => Math.min(LAST_TICK, Math.max(1, mean + step * deviation))),
    steps.map((step) => Math.exp(-(step ** 2) / 2)),
  );
}

/**
 * Predicts an opponent who always stops a little later than the bot did in the round before. Null
 * for any other.
 */
function followTrend(rounds: readonly RoundRecord[], me: PlayerId, rival: PlayerId): number | null {
  if (rounds.length < 3) return null;
  const last = rounds.length - 1;
  const stopIn = (round: number, player: PlayerId) => rounds[round]!.stops[player] ?? 0;
  const steps = [last - 1, last].map((round) => stopIn(round, rival) - stopIn(round - 1, me));
  if (!steps.every((step) => step > -10 && step < 90)) return null;
  return stopIn(last, me) + (steps[0]! + steps[1]!) / 2;
}

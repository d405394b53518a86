import { createManualClock } from "../src/core/manualClock";
import { createBotSeatDriver } from "../src/device/botSeatDriver";
import { DEVICE_PROFILES } from "../src/device/profiles";
import { createBotTable } from "../src/match/device/botTable";
import { decide } from "../src/runtime/bots/decide";
import type { BotLevel, BotStrategy } from "../src/runtime/bots/strategy";
import type { GameRules } from "../src/runtime/rules/gameRules";
import type { GameResult, PlayerId } from "../src/runtime/rules/state";

export interface BotGame {
  rules: GameRules;
  strategy: BotStrategy;
  /** One per seat. */
  levels: readonly BotLevel[];
  /** The same seed plays the same game. */
  seed: number;
  onDecision(level: BotLevel, ms: number): void;
}

/** Never reached: only the node limit may end a search, so that games are reproducible. */
const BUDGET_MS = 600_000;
const A_STEP_MS = 1000;
const MAX_GAME_MS = 24 * 60 * 60 * 1000;

/**
 * Plays a whole game between bots at a real device table on a manual clock. Each bot gets its own
 * view and pauses as in the application, and phases open and close on time.
 */
export async function playBotGame(game: BotGame): Promise<GameResult> {
  const { rules, strategy, levels, seed } = game;
  const { gameId } = rules;
  const { turnModel, presentation } = DEVICE_PROFILES[gameId]!;
  const clock = createManualClock(Date.UTC(2025, 0, 1));
  const table = createBotTable({
    engine: rules,
    seats: levels.length,
    bots: levels.length - 1,
    stream: { algorithm: "xoshiro128**", words: [seed, 2, 3, 4] },
    now: clock.now,
  });
  let stopWaiting = () => {};

  const bots = createBotSeatDriver({
    gameId,
    matchId: "bench",
    seats: table.players,
    players: table.players,
    seed,
    levels: Object.fromEntries(levels.map((level, seat) => [seat + 1, level])),
    pacing: { ...turnModel, handoverMs: presentation.handoverMs },
    budgetMs: BUDGET_MS,
    clock,
    async submit(seat, move) {
      const { outcome } = table.play(seat, move);
      queueMicrotask(() => goOn(outcome === "accepted" ? seat : null));
      return outcome;
    },
    loadSource: async () => ({
      gameId,
      decide: async () => (request) => {
        const startedAt = performance.now();
        const decision = decide(strategy, request);
        game.onDecision(request.level!, performance.now() - startedAt);
        return decision;
      },
    }),
    onDiagnostic({ reason }) {
      throw new Error(`${gameId} bot: ${reason}`);
    },
  });

  /**
   * Asks the bots that may act now. Runs again when the rules let more players act, or close the
   * turn.
   */
  function goOn(actor: PlayerId | null): void {
    stopWaiting();
    const { state, seq, actors, views } = table.current();
    const opensAt = (seat: PlayerId) => table.notBefore(seat) ?? 0;
    const early = actors.filter((seat) => opensAt(seat) > clock.now());
    bots.offer({
      seq,
      turn: state.turn,
      actors: actors.filter((seat) => !early.includes(seat)),
      views: { ...views, [table.person]: state },
      actor,
    });
    const next = Math.min(...early.map(opensAt), table.closesAt() ?? Number.POSITIVE_INFINITY);
    if (next === Number.POSITIVE_INFINITY) return;
    stopWaiting = clock.after(next - clock.now(), () => {
      table.close();
      goOn(null);
    });
  }

  goOn(null);
  for (let ms = 0; !table.isFinished(); ms += A_STEP_MS) {
    if (ms > MAX_GAME_MS) throw new Error(`${gameId}: game ${seed} does not end`);
    await clock.advance(A_STEP_MS);
  }
  bots.dispose();
  return table.current().result;
}

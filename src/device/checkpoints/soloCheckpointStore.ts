import type { SoloGame, SoloSession } from "@/runtime/solo/soloGame";
import { fewestOfCompleted, highestScore } from "./bestScore";
import { type CheckpointCodec, type CheckpointStore, openCheckpointStore } from "./checkpointStore";
import type { CheckpointStorage } from "./progressStorage";
import { dailySlotKey, soloSlotKey } from "./slotKeys";

/** With a date, opens the daily puzzle instead of the normal run. */
export function openSoloStore(
  game: SoloGame,
  storage: CheckpointStorage,
  date: number | null = null,
  now?: () => number,
): CheckpointStore<SoloSession> {
  return openCheckpointStore(soloCodec(game, date), storage, now);
}

const scoreOf = (session: SoloSession) => session.score();

const BEST_RULES = {
  higher: highestScore(scoreOf),
  lower: fewestOfCompleted(scoreOf, (session) => session.completed?.()),
  game: undefined,
};

function soloCodec(game: SoloGame, date: number | null): CheckpointCodec<SoloSession> {
  const { gameId, version, best, daily } = game;
  return {
    gameId,
    version,
    key: date === null ? soloSlotKey(gameId) : dailySlotKey(gameId),
    create: (...saved) =>
      date === null ? game.createSession(...saved) : (daily?.createSession(date, ...saved) ?? null),
    ...(date === null &&
      game.restartSession && {
        reset: (session: SoloSession) => game.restartSession!(session.snapshot()),
      }),
    snapshot: (session) => session.snapshot(),
    nextBest: BEST_RULES[best?.order ?? "higher"],
    completed: (session) => session.completed?.(),
    canResume: (session) => session.canResume?.() ?? !session.completed?.(),
  };
}

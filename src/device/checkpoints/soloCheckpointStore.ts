import type { SoloGame, SoloSession } from "@/runtime/solo/soloGame";
import { type CheckpointCodec, type CheckpointStore, openCheckpointStore } from "./checkpointStore";
import type { CheckpointStorage } from "./progressStorage";
import { dailySlotKey, soloSlotKey } from "./slotKeys";

/** The saved run of a solo game, or of its daily puzzle when a date is given. */
export function openSoloStore(
  game: SoloGame,
  storage: CheckpointStorage,
  date: number | null = null,
  now?: () => number,
): CheckpointStore<SoloSession> {
  return openCheckpointStore(soloCodec(game, date), storage, now);
}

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
    score: (session) => (best?.order === "game" ? 0 : session.score()),
    ...(best?.order === "lower" && { bestOrder: "lower" }),
    completed: (session) => session.completed?.(),
    canResume: (session) => session.canResume?.() ?? !session.completed?.(),
  };
}

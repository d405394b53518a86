import {
  type CheckpointCodec,
  type CheckpointStore,
  openCheckpointStore,
} from "@/device/checkpoints/checkpointStore";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { SavedPosition } from "../setup/savedPosition";
import type { SeatedKind } from "./seatedKind";
import type { SeatedWorld } from "./seatedWorld";

export interface Opening {
  /** Starts a new game instead of continuing the saved one. */
  fresh: boolean;
  /** The saved game that the player chose to replace. It's kept if it was continued since. */
  startOver?: SavedPosition | null;
}

export interface OpenedGame<Game> {
  game: Game;
  store: CheckpointStore<Game>;
}

/** Returns the saved game or a new one, or the reason why the save can't be played. */
export function openGame<Game>(
  kind: SeatedKind<Game>,
  engine: GameRules,
  { fresh, startOver }: Opening,
  { storage, clock, newRandomState }: Pick<SeatedWorld, "storage" | "clock" | "newRandomState">,
): OpenedGame<Game> | "invalid" | "outdated" | "conflict" {
  const codec: CheckpointCodec<Game> = {
    gameId: engine.gameId,
    version: engine.version,
    key: kind.slotKey,
    create: (...saved) =>
      saved.length > 0
        ? kind.restore(engine, saved[0], clock.now)
        : kind.create(engine, newRandomState(), clock.now),
    snapshot: kind.snapshot,
    completed: kind.isFinished,
    canResume: (game) => !kind.isFinished(game),
  };
  const store = openCheckpointStore(codec, storage);
  const startNew = () => ({ game: store.fresh()!, store });
  if (fresh) return startNew();

  const game = store.restore();
  if (!game) return store.restored === "outdated" ? "outdated" : "invalid";
  if (store.restored === "fresh") return { game, store };
  if (startOver) {
    const { key, seq } = kind.snapshot(game);
    return key === startOver.key && seq === startOver.seq ? startNew() : "conflict";
  }
  return kind.isFinished(game) ? startNew() : { game, store };
}

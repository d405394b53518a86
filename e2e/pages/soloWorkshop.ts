import { soloLoaders } from "../../src/catalog/loaders";
import { mountGameModule } from "../../src/match/loader/mountGameModule";
import { openSoloTable, type SoloTable } from "../../src/match/solo/soloTable";
import type { GameHost } from "../../src/runtime/contract";
import type { GameMove } from "../../src/runtime/rules/state";
import { chrome, clock, container, gameId, memoryStorage, query } from "./workshop";

/** Scenes that can be paused with `time=held`. */
interface HeldScene {
  isHeld?: boolean;
  pass?(ms: number): void;
}

const FRAME_MS = 1000 / 60;

/** Opens a solo run. `date` selects a daily puzzle. */
export async function openSoloWorkshop() {
  const storage = memoryStorage();
  const date = query.has("date") ? Number(query.get("date")) : null;
  let host: GameHost;
  let slotKey = "";
  let table: SoloTable;
  await open(true);

  async function open(fresh: boolean): Promise<void> {
    const setting = {
      gameId,
      date,
      fresh,
      container,
      onExit() {},
      onRematch: () => void reopen(true),
      onDialog() {},
    };
    table = openSoloTable(setting, {
      games: soloLoaders,
      locks: null,
      now: clock.now,
      storage: {
        getItem: storage.getItem,
        setItem(key, text) {
          slotKey = key;
          storage.setItem(key, text);
        },
      },
      mount: (request) =>
        mountGameModule({
          ...request,
          host: (entry) => (host = Object.assign(request.host(entry)!, { chrome })),
        }),
    });
    await new Promise<void>((stands) => {
      const look = () => table.view.get().status !== "loading" && stands();
      table.view.subscribe(look);
      look();
    });
    const scene = sceneOf();
    if (scene?.pass) scene.isHeld = query.get("time") === "held";
  }

  function sceneOf(): HeldScene | null {
    return (table.module() as { scene?: HeldScene } | null)?.scene ?? null;
  }

  function reopen(fresh: boolean): Promise<void> {
    table.leave();
    return open(fresh);
  }

  function saved() {
    host.soloLifecycle!.checkpoint();
    return JSON.parse(storage.getItem(slotKey)!);
  }

  return {
    /** `ready`, or an error. */
    status: () => table.view.get().status,
    /** The saved state. */
    state: () => saved().snapshot,
    /** The state that the screen around the board would render. */
    view: () => ({ ...table.view.get(), board: table.board.get() }),
    play: (move: GameMove) => host.sendIntent(move, 0),
    /** Starts a run, for games that begin with a menu. */
    async begin(): Promise<void> {
      const { begin = [] } = (await soloLoaders[gameId]!()).default;
      table.resume();
      for (const move of begin) void host.sendIntent(move, 0);
    },
    /** Sets the controls that are held from now on. */
    hold: (controls: GameMove) => host.simulation?.control(controls),
    /** Advances a paused run by this time, frame by frame. */
    pass(ms: number): void {
      clock.pass(ms);
      for (let left = ms; left > 0; left -= FRAME_MS) sceneOf()?.pass?.(Math.min(left, FRAME_MS));
    },
    /** The table module. Its `state` is the live state of the run. */
    module: () => table.module(),
    pause: () => table.pause(),
    resume: () => table.resume(),
    /** Reopens the run with these changes to its saved state. */
    show(changes: object): Promise<void> {
      const { snapshot, ...record } = saved();
      storage.setItem(
        slotKey,
        JSON.stringify({ ...record, snapshot: { ...snapshot, ...changes } }),
      );
      return reopen(false);
    },
  };
}

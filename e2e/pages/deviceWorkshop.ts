/*
 * Opens a real table for several people or against bots on this device and returns the controls by
 * which tests and the console operate it. The address decides the game, mode, seats, options and
 * seed. Clock, storage and randomness are replaced, so a run can be repeated. `openWorkshop` keeps
 * the current session and host in variables that each reopening replaces, so the returned controls
 * always reach the table opened last.
 */
import { botLoaders, deviceLoaders } from "../../src/catalog/loaders";
import { DEVICE_PROFILES } from "../../src/device/profiles";
import { botTables } from "../../src/match/device/botPlay";
import { localTables } from "../../src/match/device/localPlay";
import type { SeatedKind } from "../../src/match/device/seatedKind";
import { openSeatedTable, type SeatedTable } from "../../src/match/device/seatedTable";
import { type SeatedWorld, seatedWorld } from "../../src/match/device/seatedWorld";
import type { SavedRecord } from "../../src/match/device/tableRecord";
import { mountGameModule } from "../../src/match/loader/mountGameModule";
import { DEFAULT_BOT_LEVEL, isBotLevel } from "../../src/runtime/bots/levels";
import { createBotRunner } from "../../src/runtime/bots/runner";
import type { BotLevel, BotRequest } from "../../src/runtime/bots/strategy";
import type { GameHost } from "../../src/runtime/contract";
import { openRandomStream } from "../../src/runtime/random";
import type { TableOptions } from "../../src/runtime/rules/gameRules";
import type { GameMove, GameState } from "../../src/runtime/rules/state";
import { viewFor } from "../../src/runtime/rules/views";
import { chrome, clock, container, gameId, memoryStorage, query } from "./workshop";

const profile = DEVICE_PROFILES[gameId]!;
/**
 * Without `mode`, a game that has seat counts for local play opens locally. For any other the
 * expression is `false`, which leads to a table with bots.
 */
const isLocal = (query.get("mode") ?? (profile.localSeatCounts.length > 0 && "local")) === "local";
const seats = Number(
  query.get("seats") ?? (isLocal ? profile.localSeatCounts : profile.botSeatCounts)[0],
);
/** Seed of the random generator; the same one gives the same game. */
const seed = Number(query.get("seed") ?? 1);

const NAMES = ["نگار", "Omid", "سارا", "Kian"];
/**
 * Ids start at 1 and seats at 0. A fifth player would have id 5, seat 4 and the name "5".
 */
const players = Array.from({ length: seats }, (_, seat) => ({
  id: seat + 1,
  name: NAMES[seat] ?? `${seat + 1}`,
  seat,
}));

/** Opens a table against bots or for several people on this device, depending on the address. */
export function openDeviceWorkshop() {
  const options = readOptions(query.get("options") ?? "");
  if (isLocal) return openWorkshop(localTables(gameId, seats, profile.turnModel, options));
  const level = query.get("level");
  return openWorkshop(
    botTables(gameId, seats, isBotLevel(level) ? level : DEFAULT_BOT_LEVEL, options),
  );
}

/** Parses `target:3,cube:true`. */
function readOptions(text: string): TableOptions {
  const fields = text
    .split(",")
    .filter(Boolean)
    .map((field) => field.split(":"));
  // Values are read as JSON, so `target:3` gives the number 3 and a bare `cube` gives `true`. A
  // text value needs its own quotes. An empty string gives no options.
  return Object.fromEntries(fields.map(([name, value]) => [name, JSON.parse(value ?? "true")]));
}

function workshopWorld(): SeatedWorld {
  return {
    ...seatedWorld(),
    clock,
    locks: null,
    // Only the first word varies, so equal seeds start the generator in the same state.
    newRandomState: () => ({ algorithm: "xoshiro128**", words: [seed, 2, 3, 4] }),
    storage: memoryStorage(),
    mount: (request) =>
      mountGameModule({
        ...request,
        // Adds the workshop's `chrome` to the host that the table made. A missing host is passed
        // on as it is.
        host: (entry) => {
          const host = request.host(entry);
          return host && Object.assign(host, { chrome });
        },
      }),
  };
}

async function openWorkshop<Game>(kind: SeatedKind<Game>) {
  const { default: rules } = await deviceLoaders[gameId]!();
  const world = workshopWorld();
  let host: GameHost;
  let session: SeatedTable<Game>;
  await open(kind);

  async function open(opened: SeatedKind<Game>): Promise<void> {
    session = openSeatedTable(
      opened,
      {
        gameId,
        fresh: true,
        container: container,
        players: () => players,
        onExit() {},
        onRematch: () => void reopen(kind),
      },
      {
        ...world,
        // Keeps the host on its way to the module, because `play` sends its moves through it.
        mount: (request) =>
          world.mount({ ...request, host: (entry) => (host = request.host(entry)!) }),
      },
    );
    const { view } = session;
    // Settles once the table has left `loading`, whether it is ready or failed. `look` also runs
    // directly after subscribing, since a change before that would not be reported. Further calls
    // of `stands` have no effect.
    await new Promise<void>((stands) => {
      const look = () => {
        // Confirms at once that the device was handed to the next player.
        view.get().handoff?.taken();
        if (view.get().status !== "loading") stands();
      };
      view.subscribe(look);
      look();
    });
  }

  function reopen(opened: SeatedKind<Game>): Promise<void> {
    // The old table must go first, because the new one uses the same container.
    session.leave();
    return open(opened);
  }

  const saved = () => kind.snapshot(session.game()!) as SavedRecord;

  /** The current position. During a countdown in which nobody may act, the position after it. */
  function positionToPlay(): GameState {
    const { state, stream } = saved();
    const { timedPhases } = rules;
    const opensAt = timedPhases?.phaseDeadline(state)?.closesAtMs;
    // The state is returned unchanged if the game has no timed phases, no deadline is set or
    // somebody may act. Only a pure countdown is moved on.
    if (!timedPhases || !opensAt || rules.currentActors(state).length > 0) return state;
    // Uses the random stream saved with the game, and works on the snapshot, so the open table
    // stays where it is.
    return timedPhases.advancePhase(state, opensAt, openRandomStream(stream).random);
  }

  return {
    /** `ready`, or an error. */
    status: () => session.view.get().status,
    /** The complete state, including what players can't see. */
    state: () => saved().state,
    /** The state that the shell around the board would render. */
    view: () => session.view.get(),
    /** Plays for the current player, as a tap does. */
    play: (move: GameMove) => host.sendIntent(move, 0),
    /** Advances the table's clock. */
    pass: clock.pass,
    /** Reopens the table with these changes to its state. */
    show(changes: Partial<GameState>): Promise<void> {
      const { state, ...record } = saved();
      // The merge is shallow: a nested object in `changes` replaces the whole old one.
      const position = { ...record, state: { ...state, ...changes } };
      // The trip through JSON gives the rules a separate copy in the form that a stored record
      // would have.
      const game = kind.restore(rules, JSON.parse(JSON.stringify(position)), clock.now);
      if (!game) throw new Error(`The rules of ${gameId} refuse this position`);
      // Only this opening uses the prepared game. A rematch goes back to `kind` and creates a new
      // one.
      return reopen({ ...kind, create: () => game });
    },
    /** The bot's move in this position, once from its worker and once calculated on the page. */
    async botMoves(level: BotLevel) {
      const { default: bot } = await botLoaders[gameId]!();
      const state = positionToPlay();
      // If several players may act at once, the bot answers for the first.
      const [playerId] = rules.currentActors(state);
      if (playerId === undefined) throw new Error("Nobody is to act");
      // Both calculations get this same request with a fixed seed, so their moves can be compared.
      // The bot receives the player's view, not the complete state.
      const request: BotRequest = {
        gameId,
        matchId: "workshop",
        seq: state.moveSeq,
        askedAt: 0,
        playerId,
        level,
        state: viewFor(rules, state, playerId),
        seat: state.players.indexOf(playerId),
        budgetMs: 5000,
        nodeBudget: 10_000,
        seed: 7,
      };
      const troubles: string[] = [];
      // Collects the reasons the runner reports, so a caller can tell an undisturbed answer from
      // one with trouble in the worker.
      const runner = createBotRunner(bot, ({ reason }) => troubles.push(reason));
      const inWorker = await runner.decide(request);
      runner.dispose();
      const onPage = (await bot.decide())(request);
      return { inWorker, onPage, troubles };
    },
  };
}

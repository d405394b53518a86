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
import { chrome, clock, container, gameId, passingStorage, query } from "./workshop";

const profile = DEVICE_PROFILES[gameId]!;
const isLocal = (query.get("mode") ?? (profile.localSeatCounts.length > 0 && "local")) === "local";
const seats = Number(
  query.get("seats") ?? (isLocal ? profile.localSeatCounts : profile.botSeatCounts)[0],
);
/** The same seed deals the same game. */
const seed = Number(query.get("seed") ?? 1);

const NAMES = ["نگار", "Omid", "سارا", "Kian"];
const players = Array.from({ length: seats }, (_, seat) => ({
  id: seat + 1,
  name: NAMES[seat] ?? `${seat + 1}`,
  seat,
}));

/** A table for bots or for people who share this device, as the address asks for. */
export function openDeviceWorkshop() {
  const options = readOptions(query.get("options") ?? "");
  if (isLocal) return openWorkshop(localTables(gameId, seats, profile.turnModel, options));
  const level = query.get("level");
  return openWorkshop(
    botTables(gameId, seats, isBotLevel(level) ? level : DEFAULT_BOT_LEVEL, options),
  );
}

/** `target:3,cube:true`. */
function readOptions(text: string): TableOptions {
  const fields = text
    .split(",")
    .filter(Boolean)
    .map((field) => field.split(":"));
  return Object.fromEntries(fields.map(([name, value]) => [name, JSON.parse(value ?? "true")]));
}

function workshopWorld(): SeatedWorld {
  return {
    ...seatedWorld(),
    clock,
    locks: null,
    newRandomState: () => ({ algorithm: "xoshiro128**", words: [seed, 2, 3, 4] }),
    storage: passingStorage(),
    mount: (request) =>
      mountGameModule({
        ...request,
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
        mount: (request) =>
          world.mount({ ...request, host: (entry) => (host = request.host(entry)!) }),
      },
    );
    const { view } = session;
    await new Promise<void>((stands) => {
      const look = () => {
        // Here the device goes round by itself.
        view.get().handoff?.taken();
        if (view.get().status !== "loading") stands();
      };
      view.subscribe(look);
      look();
    });
  }

  function reopen(opened: SeatedKind<Game>): Promise<void> {
    session.leave();
    return open(opened);
  }

  const saved = () => kind.snapshot(session.game()!) as SavedRecord;

  /** The position, or the one after a countdown in which nobody may act. */
  function positionToPlay(): GameState {
    const { state, stream } = saved();
    const { timedPhases } = rules;
    const opensAt = timedPhases?.phaseDeadline(state)?.closesAtMs;
    if (!timedPhases || !opensAt || rules.currentActors(state).length > 0) return state;
    return timedPhases.advancePhase(state, opensAt, openRandomStream(stream).random);
  }

  return {
    /** How the table stands as a whole: `ready`, or what is wrong. */
    status: () => session.view.get().status,
    /** The whole state, with what players may not see. */
    state: () => saved().state,
    /** What the shell would draw around the board. */
    view: () => session.view.get(),
    /** Plays for whoever holds this device, as a tap does. */
    play: (move: GameMove) => host.sendIntent(move, 0),
    /** Moves the table's time on. */
    pass: clock.pass,
    /** Opens the table again as if it had been saved in this position. */
    show(changes: Partial<GameState>): Promise<void> {
      const { state, ...record } = saved();
      const position = { ...record, state: { ...state, ...changes } };
      const game = kind.restore(rules, JSON.parse(JSON.stringify(position)), clock.now);
      if (!game) throw new Error(`The rules of ${gameId} refuse this position`);
      return reopen({ ...kind, create: () => game });
    },
    /** What the bot would play here: thought out in its worker, and once more on the page. */
    async botMoves(level: BotLevel) {
      const { default: bot } = await botLoaders[gameId]!();
      const state = positionToPlay();
      const [playerId] = rules.currentActors(state);
      if (playerId === undefined) throw new Error("Nobody is to act");
      const request: BotRequest = {
        gameId,
        matchId: "workshop",
        seq: state.moveSeq,
        playerId,
        level,
        state: viewFor(rules, state, playerId),
        seat: state.players.indexOf(playerId),
        budgetMs: 5000,
        nodeBudget: 10_000,
        seed: 7,
      };
      const troubles: string[] = [];
      const runner = createBotRunner(bot, ({ reason }) => troubles.push(reason));
      const inWorker = await runner.decide(request);
      runner.dispose();
      const onPage = (await bot.decide())(request);
      return { inWorker, onPage, troubles };
    },
  };
}

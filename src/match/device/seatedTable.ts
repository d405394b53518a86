/*
 * Opens a table with several seats and ties its session, its game and its board together. The
 * session calls `open`, which returns either a blocked status or the play that `playAt` builds.
 * There the kind starts its play with a context whose callbacks push states and events to the
 * board, request saves and catch errors. Saves go through one shared flag, so requests that come
 * close together end in a single write. Pausing and resuming reach the play only after `begin` has
 * run.
 */
import { afterPaint } from "@/core/defer/afterPaint";
import { heldSideways } from "@/core/heldSideways";
import { reportCrash } from "@/core/reportCrash";
import { createListeners } from "@/core/store";
import type { BotPlayed } from "@/device/botSeats";
import { DEVICE_PROFILES } from "@/device/profiles";
import type { HostPlayer } from "@/runtime/contract";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createBoardConnection } from "./boardConnection";
import { type OpenedGame, type Opening, openGame } from "./openGame";
import type { SeatedContext, SeatedKind } from "./seatedKind";
import { FIRST_SEATED_VIEW, type SeatedView } from "./seatedView";
import { type SeatedWorld, seatedWorld } from "./seatedWorld";
import type { TableContext, TablePlay } from "./tableKind";
import { type BoardPlace, openTableSession, type TableSession } from "./tableSession";
import { createTableTime, type TableTime } from "./tableTime";

/** A multi-seat table: against bots, or for people who share this device. */
export interface SeatedTable<Game> extends TableSession<SeatedView> {
  /** Null until the game has been opened. */
  game(): Game | null;
  /** Reports each move that a bot has chosen. Returns a function that unsubscribes. */
  onBotPlayed(listener: (played: BotPlayed) => void): () => void;
}

export interface SeatedSetting extends Opening, BoardPlace {
  /** The players, with names in the current language. */
  players(): HostPlayer[];
}

export function openSeatedTable<Game>(
  kind: SeatedKind<Game>,
  setting: SeatedSetting,
  device: SeatedWorld = seatedWorld(),
): SeatedTable<Game> {
  // Replaces the device clock for this table only. `openGame` and `playAt` get this same world, so
  // both read one table time.
  const world = { ...device, clock: createTableTime(device.clock) };
  const { gameId } = setting;
  const load = world.rules[gameId];
  // A bot table also needs a bot for the game. Without it `load` becomes null, even if the rules
  // exist.
  const canPlay = load && (kind.mode !== "bot" || world.bots[gameId]);
  const botPlays = createListeners<BotPlayed>();
  let opened: OpenedGame<Game> | null = null;

  const session = openTableSession<GameRules, SeatedView>(
    {
      ...kind,
      namespace: gameId,
      firstView: FIRST_SEATED_VIEW,
      load: canPlay ? async () => (await load()).default : null,
      open(engine, table) {
        // Only an explicit `false` blocks the game; a kind without `canReferee` accepts every
        // engine.
        if (kind.canReferee?.(engine) === false) return "unsupported";
        const found = openGame(kind, engine, setting, world);
        if (typeof found === "string") return found;
        opened = found;
        return playAt(table, kind, found, setting, world, botPlays.notify);
      },
    },
    setting,
    world,
  );
  return { ...session, game: () => opened?.game ?? null, onBotPlayed: botPlays.add };
}

/** Starts the game and connects it with its board. */
function playAt<Game>(
  table: TableContext<SeatedView>,
  kind: SeatedKind<Game>,
  { game, store }: OpenedGame<Game>,
  { gameId, players }: SeatedSetting,
  { clock, bots, boards }: SeatedWorld & { clock: TableTime },
  botPlayed: (played: BotPlayed) => void,
): TablePlay {
  const { boundary } = kind;
  // `play` is assigned further down, so it may be read only inside this callback. Reading it
  // before `startPlay` has returned would throw.
  const connection = createBoardConnection(() => play.open());
  let isSaveOwed = false;
  let begun = false;

  function write(): void {
    // The flag is cleared before saving, so a second call without a new request does nothing.
    if (!isSaveOwed || !table.isLive()) return;
    isSaveOwed = false;
    table.saved(store.save(game));
  }

  // Writes before stopping, because `write` does nothing once the table is no longer live.
  function breakDown(error: unknown): void {
    reportCrash(error, { boundary });
    write();
    table.stop("broken");
  }

  const context: SeatedContext = {
    ...table,
    profile: DEVICE_PROFILES[gameId]!,
    clock,
    loadBot: bots[gameId] && (async () => (await bots[gameId]!()).default),
    // A hidden page may not paint for a long time, so the save can't wait for a paint there.
    save() {
      isSaveOwed = true;
      if (document.hidden) write();
      else afterPaint(write);
    },
    // Null means that the step threw and the table has been told to stop, so callers must handle
    // it.
    guard(step) {
      try {
        return step();
      } catch (error) {
        breakDown(error);
        return null;
      }
    },
    // `meta` is spread last, so a kind with a turn clock overrides these defaults.
    push: (state, meta) => connection.push(state, { deadline: null, turnSeconds: 0, ...meta }),
    // Rankings [2, 1] give winner 2, or null if `draw` is set.
    end({ rankings, draw, tiers }) {
      const winnerId = draw ? null : rankings[0]!;
      connection.pushEvent({ type: "match.ended", payload: { rankings, winnerId, tiers } });
    },
    // Cuts up to the first dot: "hokm.errors.turn" becomes "errors.turn". A key without a dot
    // stays whole, since -1 + 1 is 0.
    refuse(errorKey) {
      // The board's text keys don't include the game's name.
      const key = errorKey.slice(errorKey.indexOf(".") + 1);
      connection.pushEvent({ type: "illegal_move", payload: { key } });
    },
    botPlayed,
  };
  const play = kind.startPlay(game, context);

  function updateView(): void {
    const presentation = table.presentation();
    if (presentation) table.show({ presentation });
    play.onBoardChange?.();
  }

  // Writes any owed save first, since the page may be about to disappear.
  function whenBegun(act: () => void): void {
    if (!begun) return;
    write();
    act();
  }

  function stop(): void {
    play.stop();
    table.show({ thinking: [], handoff: null, revealing: false });
  }

  return {
    loadBoard: boards[gameId]!,
    // `Object.assign` adds to the instance and so keeps the `players` getter on its prototype.
    // Spreading the instance into a new object would lose it.
    host: () => ({
      ...connection.members,
      match: Object.assign(new SeatedPlayers(players), {
        gameId,
        id: play.matchId,
        myPlayerId: play.myPlayerId,
      }),
      now: clock.now,
      sendIntent: async (...command) => play.sendIntent(...command),
      onBoardFailure: breakDown,
    }),
    begin() {
      updateView();
      play.begin();
      begun = true;
      // Saves at once instead of after the next paint, so that a new game survives an immediate
      // reload.
      write();
    },
    onBoardChange: updateView,
    pause() {
      clock.hold(heldSideways.get());
      whenBegun(play.pause);
    },
    // The clock is released before the play resumes, and even if the game hasn't begun.
    resume() {
      table.show({ restedMs: clock.hold(false) });
      whenBegun(play.resume);
    },
    changedInAnotherTab: (storageKey) => store.changedInAnotherTab(storageKey),
    stop,
    leave() {
      write();
      stop();
    },
  };
}

/** A getter, because names depend on the current language. */
class SeatedPlayers {
  constructor(private readonly seated: () => HostPlayer[]) {}

  get players() {
    return this.seated();
  }
}

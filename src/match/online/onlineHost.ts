/*
 * Builds the object through which a game board talks to an online match, along with the functions
 * that push news to that board. The board registers callbacks, each kept in a slot for one
 * callback, and a push calls whatever its slot holds at that moment. State and presence are also
 * handed over on registration, so a board that registers late starts with current data. An event
 * pushed before a callback is registered is lost. Player names and withdrawal are read from the
 * setting on each access.
 */
import { translate } from "@/i18n/translation";
import type {
  GameEvent,
  GameHost,
  HostMatch,
  HostPlayer,
  StateMeta,
  TablePresence,
} from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import { PageLanguage } from "../loader/pageLanguage";
import { pageServices } from "../loader/pageServices";
import type { MatchFeed } from "./matchFeed";
import { releaseTiming } from "./releaseTiming";

export interface OnlineHostSetting
  extends Pick<
    GameHost,
    "container" | "onExit" | "onRematch" | "dialogChanged" | "onBoardFailure"
  > {
  matchId: string;
  /** The namespace of the game's texts. */
  entryGameId: string;
  /** The players, with names in the current language. */
  players(): HostPlayer[];
  /** Null for a spectator. */
  myUserId: PlayerId | null;
  spectating?: boolean;
  submit: GameHost["sendIntent"];
  feed: Pick<MatchFeed, "current">;
  resync: NonNullable<GameHost["resync"]>;
  presence(): TablePresence;
  refreshPresentation(): void;
  withdrawn?(): boolean;
}

export interface OnlineBoard {
  host: GameHost;
  push(state: unknown, meta: StateMeta): void;
  pushEvent(event: GameEvent): void;
  showPresence(presence: TablePresence): void;
}

export function buildOnlineHost(setting: OnlineHostSetting): OnlineBoard {
  const { matchId, entryGameId, myUserId, spectating = false } = setting;
  const services = pageServices(entryGameId);
  const state = createSlot<[state: unknown, meta: StateMeta]>();
  const event = createSlot<[event: GameEvent]>();
  const presence = createSlot<[presence: TablePresence]>();

  // Assigning onto the instance keeps the prototype of `PageLanguage`, which a spread would lose.
  // The empty `haptic` must come after the services to override theirs.
  const host: GameHost = Object.assign(new PageLanguage(), {
    ...services,
    ...(spectating ? { haptic: () => {} } : {}),
    ...(!spectating && myUserId !== null && { releaseTiming: releaseTiming(matchId) }),
    container: setting.container,
    match: new OnlineMatch(setting),
    chrome: "platform",
    sendIntent: setting.submit,
    resync: setting.resync,
    refreshPresentation: setting.refreshPresentation,
    onState(callback) {
      // The slot is filled first, so a push that arrives while the callback handles the current
      // state isn't missed. The callback runs before the caller has received `stop`.
      const stop = state.fill(callback);
      const { state: last, meta } = setting.feed.current();
      callback(last, meta);
      return stop;
    },
    onEvent: event.fill,
    onPresence(callback) {
      const stop = presence.fill(callback);
      callback(setting.presence());
      return stop;
    },
    onBoardFailure: setting.onBoardFailure,
    onExit: setting.onExit,
    ...(setting.onRematch && { onRematch: setting.onRematch }),
    ...(setting.dialogChanged && { dialogChanged: setting.dialogChanged }),
  } satisfies Omit<GameHost, keyof PageLanguage>);

  return { host, push: state.call, pushEvent: event.call, showPresence: presence.call };
}

/** Holds a single callback. A new one replaces the last. */
function createSlot<Args extends unknown[]>() {
  let held: ((...args: Args) => void) | null = null;
  return {
    fill(callback: (...args: Args) => void) {
      held = callback;
      return () => {
        // After a replacement, the old stop function must not remove the newer callback: fill with
        // A, fill with B, stop A, and B stays.
        if (held === callback) held = null;
      };
    },
    call: (...args: Args) => held?.(...args),
  };
}

class OnlineMatch implements HostMatch {
  readonly id: string;
  readonly gameId: string;
  readonly spectating: boolean;
  readonly myPlayerId: PlayerId | null;

  constructor(private readonly setting: OnlineHostSetting) {
    this.id = setting.matchId;
    this.gameId = setting.entryGameId;
    this.spectating = setting.spectating ?? false;
    this.myPlayerId = setting.myUserId;
  }

  /**
   * Translated on each read, so the name isn't frozen at construction. The player is copied to
   * leave the caller's object unchanged.
   */
  get players() {
    const { myUserId } = this.setting;
    return this.setting
      .players()
      .map((player) =>
        player.id === myUserId ? { ...player, name: translate("online.you") } : player,
      );
  }

  get withdrawn() {
    return this.setting.withdrawn?.() ?? false;
  }
}

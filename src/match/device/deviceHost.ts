import type { GameEvent, GameHost, HostMatch, HostPlayer, StateMeta } from "@/runtime/contract";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { PageLanguage } from "../loader/pageLanguage";
import { pageServices } from "../loader/pageServices";
import type { TablePlay } from "./tableKind";

export interface HostSetting {
  gameId: string;
  /** The board's place inside the shell. */
  container: HTMLElement;
  /** Names and portraits in the language on screen. */
  players(): HostPlayer[];
  onExit(): void;
  onRematch(): void;
  onPresentation(): void;
  onBoardFailure(error: unknown): void;
}

/** Brings states and events to the board, and the last state once more when the board asks. */
export interface BoardConnection {
  push(state: GameState, meta: StateMeta): void;
  tell(event: GameEvent): void;
  host: GameHost;
}

/** What a game's table finds around it when this device referees. */
export function deviceHost(setting: HostSetting, play: TablePlay): BoardConnection {
  const { gameId, container, onBoardFailure, onExit, onRematch } = setting;
  let onState: ((state: unknown, meta: StateMeta) => void) | null = null;
  let onEvent: ((event: GameEvent) => void) | null = null;
  let last: [GameState, StateMeta] | null = null;

  const host: GameHost = Object.assign(new PageLanguage(), {
    ...pageServices(gameId),
    container,
    match: new DeviceMatch(gameId, setting, play),
    chrome: "platform",
    sendIntent: async (...command) => play.sendIntent(...command),
    async resync() {
      if (last) onState?.(...last);
      return "unchanged";
    },
    refreshPresentation: setting.onPresentation,
    onState(callback) {
      onState = callback;
      if (last) callback(...last);
      else play.open();
      return () => {
        onState = null;
      };
    },
    onEvent(callback) {
      onEvent = callback;
      return () => {
        onEvent = null;
      };
    },
    onBoardFailure,
    onExit,
    onRematch,
  } satisfies Omit<GameHost, keyof PageLanguage>);

  return {
    host,
    push(state, meta) {
      // Only the first delivery answers the command that led to it.
      const { answers: _, ...repeated } = meta;
      last = [state, repeated];
      onState?.(state, meta);
    },
    tell: (event) => onEvent?.(event),
  };
}

class DeviceMatch implements HostMatch {
  readonly id: string;
  readonly myPlayerId: PlayerId | null;

  constructor(
    readonly gameId: string,
    private readonly setting: HostSetting,
    play: TablePlay,
  ) {
    this.id = play.matchId;
    this.myPlayerId = play.myPlayerId;
  }

  get players() {
    return this.setting.players();
  }
}

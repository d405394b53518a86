import { allDiffer, fields, isDateText, isText, listOf, where } from "@/core/checks";
import { systemClock } from "@/core/clock";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { isRecord } from "@/core/isRecord";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { type ApiRequestOptions, type ApiResult, apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { tokenId } from "@/core/session/tokenId";
import { localStore, readStoredJson, type TextStore, writeStoredJson } from "@/core/storage";
import { createStore, patchStore, type Store } from "@/core/store";
import { offerPush } from "@/push/latePush";
import { GAME_IDS } from "../games";

export interface SavedGame {
  gameId: string;
  /** An ISO date. */
  savedAt: string;
}

/** The account's pinned games. */
export interface SavedGamesState {
  /** In the order in which they were pinned. */
  games: readonly SavedGame[];
  /** True once the whole list has been read. */
  loaded: boolean;
  loading: boolean;
  failed: boolean;
  /** True if the list couldn't be stored on this device. */
  memoryOnly: boolean;
  /** Games that are being pinned or unpinned. */
  busy: readonly string[];
  /** Games whose last change failed. */
  errors: readonly string[];
}

export interface SavedGamesStore extends Pick<Store<SavedGamesState>, "get" | "subscribe"> {
  /** Reads the list, unless the last read is at most `maxAgeMs` old. */
  read(maxAgeMs?: number): Promise<void>;
  /** Pins or unpins a game. Resolves to true if the server has confirmed it. */
  set(gameId: string, saved: boolean): Promise<boolean>;
}

interface World {
  request(path: string, options?: ApiRequestOptions): Promise<ApiResult>;
  token: Pick<typeof sessionToken, "get" | "subscribe">;
  storage: TextStore;
  offline(): boolean;
  now(): number;
  /** Called when the player has pinned a game. */
  offerReminders(token: string | null): void;
}

const PATH = "/me/saved-games";
const KEY = "tarnivo.saved-games.v1";
const MAX_COPY_CHARACTERS = 8192;

const EMPTY: SavedGamesState = {
  games: [],
  loaded: false,
  loading: false,
  failed: false,
  memoryOnly: false,
  busy: [],
  errors: [],
};

/** Defined before `savedGames`, which uses it on creation. */
const areGames = where(
  listOf(fields({ gameId: isText, savedAt: isDateText }), 0, GAME_IDS.length),
  (games) => allDiffer(games.map(({ gameId }) => gameId)),
);

/** The pinned games of the signed-in player. */
export const savedGames = createSavedGames({
  request: apiRequest,
  token: sessionToken,
  storage: localStore,
  offline: isBrowserOffline,
  now: systemClock.now,
  offerReminders: (token) => offerPush(token, "saved"),
});

export function createSavedGames({
  request,
  token,
  storage,
  offline,
  now,
  offerReminders,
}: World): SavedGamesStore {
  const store = createStore({ ...EMPTY, ...readCopy(storage, token.get()) });
  const patch = (change: Partial<SavedGamesState>) => patchStore(store, change);
  /** Discards lists that were requested before a change. */
  const reads = createAnswerOrder();
  /** Discards responses for an earlier session. */
  const sessions = createAnswerOrder();
  let lastRead = Number.NEGATIVE_INFINITY;
  let reading: Promise<void> | null = null;

  token.subscribe(() => {
    reads.outdateAll();
    sessions.outdateAll();
    reading = null;
    lastRead = Number.NEGATIVE_INFINITY;
    storage.remove(KEY);
    store.set(EMPTY);
  });

  function keep(games: readonly SavedGame[], loaded: boolean): void {
    const sessionRef = tokenId(token.get());
    const copy = { v: 1, sessionRef, complete: loaded, games };
    const memoryOnly = sessionRef !== null && !writeStoredJson(KEY, copy, storage);
    patch({ games, loaded, memoryOnly });
  }

  function read(maxAgeMs?: number): Promise<void> {
    const { loaded, busy } = store.get();
    const isYoung = maxAgeMs !== undefined && loaded && now() - lastRead <= maxAgeMs;
    if (reading) return reading;
    if (!token.get() || offline() || busy.length > 0 || isYoung) return Promise.resolve();
    const run = readNow().finally(() => {
      if (reading === run) reading = null;
    });
    reading = run;
    return run;
  }

  async function readNow(): Promise<void> {
    const isUsable = reads.begin();
    patch({ loading: true, failed: false });
    const { ok, data } = await request(PATH);
    if (!isUsable()) return;
    const games = ok && isRecord(data) ? readSavedGames(data.games) : null;
    patch({ loading: false, failed: games === null });
    if (games === null) return;
    lastRead = now();
    keep(games, true);
  }

  async function set(gameId: string, saved: boolean): Promise<boolean> {
    const { busy, errors } = store.get();
    const allowed = token.get() && !offline() && GAME_IDS.includes(gameId);
    if (!allowed || busy.includes(gameId)) return false;
    const isSameSession = sessions.begin();
    reads.outdateAll();
    reading = null;
    patch({
      loading: false,
      busy: [...busy, gameId],
      errors: errors.filter((id) => id !== gameId),
    });

    const { ok, data } = await request(PATH, { method: "PUT", body: { gameId, saved } });
    if (!isSameSession()) return false;
    const answer = ok ? readAnswer(data, gameId, saved) : null;
    if (answer) {
      const isNew = saved && !store.get().games.some((game) => game.gameId === gameId);
      if (isNew) offerReminders(token.get());
      const others = store.get().games.filter((game) => game.gameId !== gameId);
      keep([...others, ...answer], store.get().loaded);
    } else patch({ errors: [...store.get().errors, gameId] });

    const rest = store.get().busy.filter((id) => id !== gameId);
    patch({ busy: rest });
    if (!store.get().loaded && rest.length === 0) void read();
    return answer !== null;
  }

  return { get: store.get, subscribe: store.subscribe, read, set };
}

/** Returns null if any entry is invalid. Skips games that this client doesn't know. */
export function readSavedGames(list: unknown): SavedGame[] | null {
  if (!areGames(list)) return null;
  return list
    .filter(({ gameId }) => GAME_IDS.includes(gameId))
    .map(({ gameId, savedAt }) => ({ gameId, savedAt }));
}

/** Returns the entry to add, if any. Returns null if the server didn't confirm the change. */
function readAnswer(data: unknown, gameId: string, saved: boolean): SavedGame[] | null {
  if (!isRecord(data) || data.gameId !== gameId || data.saved !== saved) return null;
  const { savedAt } = data;
  if (!saved) return savedAt === null ? [] : null;
  return isDateText(savedAt) ? [{ gameId, savedAt }] : null;
}

function readCopy(storage: TextStore, token: string | null): Partial<SavedGamesState> {
  const sessionRef = tokenId(token);
  if (sessionRef === null || (storage.get(KEY)?.length ?? 0) > MAX_COPY_CHARACTERS) return {};
  const copy = readStoredJson<unknown>(KEY, null, storage);
  if (!isRecord(copy) || copy.v !== 1 || copy.sessionRef !== sessionRef) return {};
  const games = readSavedGames(copy.games);
  return games ? { games, loaded: copy.complete === true } : {};
}

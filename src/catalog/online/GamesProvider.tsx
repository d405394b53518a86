/*
 * Keeps the list of games in state and gives it to the screens through GamesContext. For each
 * session token an effect creates a read recovery, which fetches through the read cache and
 * reports back through `receive` and `changed`. A second effect resumes it when the connection
 * returns. A memo then turns list, failure and status into the flags that screens use.
 */
import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { CACHE_FRESH_MS, getCached, peekCached } from "@/core/requests/readCache";
import { createReadRecovery, type ReadRecovery } from "@/core/requests/readRecovery";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken } from "@/core/session/useSession";
import { type GameProfile, readGameProfiles } from "./gameProfile";
import { GamesContext, type GamesState } from "./useGames";

const GAMES_PATH = "/games";
const SETTLED = { pending: false, recovering: false, retryAvailable: true };
const NO_GAMES: readonly GameProfile[] = [];

/** Loads the server's list of games for all online screens. */
export function GamesProvider({ children }: { children: ReactNode }) {
  const token = useSessionToken();
  const offline = useOffline();
  // A ref, so that the recovery sees the current connection without being created anew when it
  // changes.
  const online = useRef(!offline);
  // Takes a cached copy of any age, so that an old list can be shown while a newer one loads.
  const [list, setList] = useState(() =>
    offline ? null : readGameProfiles(peekCached(GAMES_PATH)),
  );
  const [failed, setFailed] = useState(false);
  const [startsFresh] = useState(() => list !== null && freshGames() !== null);
  // Starts as pending unless the list is fresh, so the first render already shows loading or
  // refreshing.
  const [status, setStatus] = useState({ ...SETTLED, pending: !startsFresh });
  /** The session for which the list was last read. Undefined before the first read. */
  const readFor = useRef(startsFresh ? token : undefined);
  const recovery = useRef<ReadRecovery | null>(null);

  useEffect(() => {
    // The token can change before React runs the effect again; results for the old one are dropped
    // in between.
    const isCurrent = () => sessionToken.get() === token;
    const reading = createReadRecovery<GameProfile[]>({
      available: () => online.current,
      retryWhileFailed: true,
      async read() {
        const { status, ok, data, retryAfter } = await getCached(GAMES_PATH);
        // A successful response without a list counts as a failure too.
        const games = ok ? readGameProfiles(data) : null;
        return games ? { ok: true, value: games } : { ok: false, status, retryAfter };
      },
      receive(outcome) {
        if (!isCurrent()) return;
        // A failure leaves the earlier list in place, so `failed` can be true while games are
        // shown.
        if (outcome.ok) setList(outcome.value);
        setFailed(!outcome.ok);
      },
      changed(next) {
        if (isCurrent()) setStatus(next);
      },
    });
    recovery.current = reading;
    // The effect also runs when hidden screens are shown again. Then a fresh cached list is enough.
    const copy = readFor.current === token ? freshGames() : null;
    readFor.current = token;
    if (copy) {
      setList(copy);
      setFailed(false);
      setStatus(SETTLED);
    } else {
      reading.retry();
    }
    return () => reading.dispose();
  }, [token]);

  useEffect(() => {
    const returned = !offline && !online.current;
    // Set before resuming, because the recovery asks this ref whether it may read.
    online.current = !offline;
    if (returned) recovery.current?.resume(true);
  }, [offline]);

  const reload = useCallback(() => recovery.current?.retry(), []);

  // Null means no list yet, which differs from an empty one: a pending read with null is loading,
  // with any list it is refreshing. Offline never counts as loading, and a failure stays hidden
  // while a new read is pending.
  const games = useMemo<GamesState>(() => {
    const profiles = list ?? NO_GAMES;
    const { pending, recovering, retryAvailable } = status;
    return {
      profiles,
      byId: new Map(profiles.map((game) => [game.id, game])),
      loading: pending && list === null && !offline,
      refreshing: pending && list !== null,
      failed: failed && !pending,
      recovering,
      retryAvailable,
      reload,
    };
  }, [list, failed, status, offline, reload]);

  return <GamesContext value={games}>{children}</GamesContext>;
}

function freshGames(): GameProfile[] | null {
  return readGameProfiles(peekCached(GAMES_PATH, CACHE_FRESH_MS));
}

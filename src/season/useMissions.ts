import { useEffect, useMemo, useRef } from "react";
import { systemClock } from "@/core/clock";
import { useOffline } from "@/core/connection/connectivityContext";
import { getCached, peekCached, type SharedReadOptions } from "@/core/requests/readCache";
import { type ResourceState, useResource } from "@/core/requests/useResource";
import { useSessionToken } from "@/core/session/useSession";
import { type MissionsResponse, readMissions } from "./missionTypes";
import { mayReload, useStandingRefresh } from "./useStandingRefresh";

const MISSIONS_PATH = "/economy/missions";
const MIN_WAIT_MS = 1000;
/** The longest possible delay of `setTimeout`. Longer ones fire at once. */
const MAX_WAIT_MS = 2 ** 31 - 1;

/** Shares requests with other components, except after a claim, where `again` is set. */
const fetchMissions = (options: SharedReadOptions) => getCached(MISSIONS_PATH, options);

/** Returns the cached missions, whichever screen has read them. */
export function latestMissions(): MissionsResponse | null {
  const answer = peekCached(MISSIONS_PATH);
  return answer === null ? null : readMissions(answer);
}

/**
 * The signed-in player's missions and daily reward. Reads them again when a period ends, and after
 * a rated match.
 */
export function useMissions(): ResourceState<MissionsResponse> {
  const token = useSessionToken();
  const offline = useOffline();
  const resource = useResource(fetchMissions, {
    owner: token,
    failOnRefreshError: true,
    cachePath: MISSIONS_PATH,
  });
  const { data: answer, reload } = resource;
  const data = useMemo(() => (answer === null ? null : readMissions(answer)), [answer]);
  const reloadedFor = useRef("");

  useEffect(() => {
    const next = data && !offline ? nextReset(data) : null;
    const reset = `${token} ${next?.at}`;
    if (!next || reloadedFor.current === reset) return;
    return systemClock.after(next.waitMs, () => {
      if (!mayReload()) return;
      reloadedFor.current = reset;
      reload();
    });
  }, [data, offline, token, reload]);

  useStandingRefresh(reload);
  return { ...resource, data };
}

/** When the next period ends, calculated with the server's time. */
export function nextReset({ missions, streak, serverTime }: MissionsResponse) {
  const running = missions.filter((mission) => !mission.deferred);
  const resets = [...running, streak]
    .map((each) => Date.parse(each?.resetsAt ?? ""))
    .filter(Number.isFinite);
  const at = Math.min(...resets);
  const waitMs = at - Date.parse(serverTime);
  if (!Number.isFinite(waitMs)) return null;
  return { at, waitMs: Math.max(MIN_WAIT_MS, Math.min(waitMs, MAX_WAIT_MS)) };
}

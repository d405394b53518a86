import { useEffect, useEffectEvent, useState } from "react";
import { useMe } from "@/account/useMe";
import { onBecomeVisible } from "@/core/appActivity";
import { useOffline } from "@/core/connection/connectivityContext";
import { type ChannelLease, leaseRealtime } from "@/core/realtime/lease";
import { CHANNEL_SIGNALS } from "@/core/realtime/protocol";
import { useLiveFallback } from "@/core/realtime/useLiveFallback";
import { CACHE_FRESH_MS, peekCached } from "@/core/requests/readCache";
import type { ApiResult } from "@/core/requests/request";
import { useSessionToken } from "@/core/session/useSession";
import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import type { AllianceMember } from "@/domain/alliances";
import { MY_ALLIANCE_PATH } from "./allianceApi";
import { type AllianceVerdict, type MyAllianceState, myAlliance, NO_ALLIANCE } from "./myAlliance";

const POLL_MS = 10_000;

export interface MyAllianceView
  extends Omit<MyAllianceState, "token" | "members" | "membersFailed" | "membersOutdated"> {
  members: readonly AllianceMember[];
  offline: boolean;
  /** The player's own public id. */
  me: string | null;
  refresh(): Promise<boolean>;
  /** Runs a request that changes the alliance, and reloads what it changed. */
  act(operation: () => Promise<ApiResult>): Promise<AllianceVerdict>;
}

/**
 * The signed-in player's alliance. With `live`, it also follows changes made by other members. Events
 * about the player's own membership are handled on all screens, in `social/pending/`.
 *
 *     const { alliance, act } = useMyAlliance({ live: true });
 *     const verdict = await act(() => allianceApi.leave(alliance.id));
 */
export function useMyAlliance({ live = false, loadMembers = true } = {}): MyAllianceView {
  const token = useSessionToken();
  const offline = useOffline();
  const { me } = useMe();
  const held = useStore(myAlliance);
  // Never return the data of another session, not even until the next load.
  const { members, membersFailed, ...state } = held.token === token ? held : NO_ALLIANCE;
  const needsMembers = loadMembers && state.alliance !== null;

  const isKeeper = useKeeper(live);
  useFollowedAlliance(isKeeper && live && !offline, state.alliance?.id ?? null);
  useEffect(() => {
    if (isKeeper) return onBecomeVisible(() => void myAlliance.refresh());
  }, [isKeeper]);

  useEffect(() => (loadMembers ? myAlliance.wantMembers() : undefined), [loadMembers]);
  useEffect(() => {
    if (token !== null && !offline && !isFresh(loadMembers)) void myAlliance.refresh();
  }, [token, offline, loadMembers]);

  return {
    ...state,
    members: members ?? [],
    loaded: token === null || (state.loaded && (!needsMembers || members !== null)),
    failed: state.failed || (needsMembers && membersFailed),
    offline,
    me: me?.publicId ?? null,
    refresh: async () => !offline && myAlliance.refresh(),
    act: async (operation) =>
      offline && token !== null ? "alliance.offline" : myAlliance.act(operation),
  };
}

function isFresh(withMembers: boolean): boolean {
  const { failed, alliance, members, membersFailed, membersOutdated } = myAlliance.get();
  const hasMembers = members !== null && !membersFailed && !membersOutdated;
  const isWhole = !withMembers || !alliance || hasMembers;
  return !failed && isWhole && peekCached(MY_ALLIANCE_PATH, CACHE_FRESH_MS) !== null;
}

interface Holder {
  live: boolean;
}

const holders = createStore<readonly Holder[]>([]);

/** Elects one of several mounted screens to keep the data up to date. */
function useKeeper(live: boolean): boolean {
  const [holder, setHolder] = useState<Holder | null>(null);
  useEffect(() => {
    const mine = { live };
    setHolder(mine);
    holders.set([...holders.get(), mine]);
    return () => holders.set(holders.get().filter((each) => each !== mine));
  }, [live]);
  return useStore(holders, (all) => holder !== null && keeperOf(all) === holder);
}

const keeperOf = (all: readonly Holder[]) => all.find(({ live }) => live) ?? all[0];

function useFollowedAlliance(enabled: boolean, allianceId: string | null): void {
  const [lease, setLease] = useState<ChannelLease | null>(null);
  const token = useSessionToken();
  const reread = useEffectEvent(() => void myAlliance.refresh());
  useEffect(() => {
    if (!enabled || token === null) return;
    const taken = leaseRealtime();
    setLease(taken);
    if (allianceId !== null) {
      taken
        .join(`alliance.${allianceId}`)
        .listen(".alliance.updated", () => reread())
        // Events before the channel was open aren't delivered through it.
        .listen(CHANNEL_SIGNALS.subscribed, () => reread());
    }
    return () => {
      taken.disconnect();
      setLease(null);
    };
  }, [enabled, token, allianceId]);
  useLiveFallback(lease, () => void myAlliance.refresh(), POLL_MS);
}

import { useCallback, useEffect, useState } from "react";
import { useMe, useUserChannel } from "@/account/useMe";
import { repeat, systemClock } from "@/core/clock";
import { fieldsOf } from "@/core/reading";
import { leaseRealtime } from "@/core/realtime/lease";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken } from "@/core/session/useSession";
import { notePending } from "../pending/pending";
import { readParty, readPartyInbox } from "./party";
import { partyApi, partyErrorKey } from "./partyApi";
import { partyInbox } from "./partyInbox";
import { NO_PARTY, type PartyState, withParty } from "./partyState";

const HEARTBEAT_MS = 60_000;
const POLL_MS = 5_000;
/** Polling interval, because leaving on another device sends no event. */
const CHECK_MS = 15_000;

export interface PartyView extends PartyState {
  /** The player's own public id. */
  me: string | null;
  refresh(): Promise<void>;
  /** Runs a request and applies its result. Returns null, or the text key of an error. */
  act(request: () => Promise<ApiResult>): Promise<string | null>;
}

/**
 * The player's party. With `live`, it follows changes made by other members.
 *
 *     const { party, act } = useParty({ live: true });
 *     const problem = await act(() => partyApi.setReady(true));
 */
export function useParty({ live = false } = {}): PartyView {
  const token = useSessionToken();
  const { me } = useMe();
  const [held, setHeld] = useState({ token, state: NO_PARTY });
  // Never return the data of another session, not even until the next load.
  const state = held.token === token ? held.state : NO_PARTY;
  const partyId = state.party?.id ?? null;

  const change = useCallback((step: (state: PartyState) => PartyState) => {
    const owner = sessionToken.get();
    setHeld((before) => ({
      token: owner,
      state: step(before.token === owner ? before.state : NO_PARTY),
    }));
  }, []);

  const [reads] = useState(createAnswerOrder);

  const refresh = useCallback(async () => {
    const owner = sessionToken.get();
    if (owner === null) return change((before) => ({ ...before, loaded: true }));
    const isUsable = reads.begin();
    const { ok, data } = await partyApi.mine();
    if (!isUsable(ok) || owner !== sessionToken.get()) return;
    if (!ok || !data) return change((before) => ({ ...before, loaded: true, failed: true }));
    const party = readParty(data);
    const invites = readPartyInbox(data);
    partyInbox.set(invites);
    notePending({ currentParty: party !== null });
    change((before) => ({ ...withParty(before, party), invites, loaded: true, failed: false }));
  }, [change, reads]);

  const act = useCallback<PartyView["act"]>(
    async (request) => {
      const owner = sessionToken.get();
      const { ok, data } = await request();
      if (!ok) {
        // The error may be due to outdated data.
        void refresh();
        return partyErrorKey(data);
      }
      if (owner !== sessionToken.get()) return null;
      reads.outdateAll();
      if ("party" in fieldsOf(data)) change((before) => withParty(before, readParty(data)));
      await refresh();
      return null;
    },
    [change, refresh, reads],
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: reloads for another session.
  useEffect(() => void refresh(), [refresh, token]);

  useEffect(() => {
    if (partyId === null) return;
    return repeat(systemClock, HEARTBEAT_MS, () => void partyApi.heartbeat());
  }, [partyId]);

  useEffect(() => {
    if (!live || partyId === null) return;
    const lease = leaseRealtime();
    lease.join(`party.${partyId}`).listen(".party.updated", (event) => {
      const party = readParty(event);
      if (party) change((before) => withParty(before, party));
    });
    return () => lease.disconnect();
  }, [live, partyId, change]);

  useUserChannel(
    live,
    (channel) => {
      for (const event of [".party.invite", ".party.invite.withdrawn", ".party.ended"]) {
        channel.listen(event, () => void refresh());
      }
    },
    () => void refresh(),
    POLL_MS,
    CHECK_MS,
  );

  return { ...state, me: me?.publicId ?? null, refresh, act };
}

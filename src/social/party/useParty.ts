import { useCallback, useEffect, useRef, useState } from "react";
import { useMe, useUserChannel } from "@/account/useMe";
import { repeat, systemClock } from "@/core/clock";
import { leaseRealtime } from "@/core/realtime/lease";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken } from "@/core/session/useSession";
import { onFriendsChanged } from "../friends/friends";
import { type Party, type PartyMessage, readParty } from "./party";
import { type PartyAnswer, partyApi, partyErrorKey } from "./partyApi";
import { partyInbox } from "./partyInbox";
import { NO_PARTY, type PartyState, withMessage, withMessages, withParty } from "./partyState";

const HEARTBEAT_MS = 60_000;
const POLL_MS = 5_000;

export interface PartyView extends Omit<PartyState, "hidden"> {
  /** The player's own public id. */
  me: string | null;
  refresh(): Promise<void>;
  /** Runs a call and shows what it changed; answers null, or the text key of why it failed. */
  act(request: () => Promise<ApiResult<PartyAnswer>>): Promise<string | null>;
  /** Shows a line that was just sent, before the server tells everybody of it. */
  addMessage(message: PartyMessage): void;
}

/**
 * The player's party. With `live` it follows what the others do; with `chat`, what they say.
 *
 *     const { party, act } = useParty({ live: true });
 *     const problem = await act(() => partyApi.setReady(true));
 */
export function useParty({ live = false, chat = true } = {}): PartyView {
  const token = useSessionToken();
  const { me } = useMe();
  const [held, setHeld] = useState({ token, state: NO_PARTY });
  // Another session's party is never shown, not even until the next read.
  const state = held.token === token ? held.state : NO_PARTY;
  const partyId = state.party?.id ?? null;

  const change = useCallback((step: (state: PartyState) => PartyState) => {
    const owner = sessionToken.get();
    setHeld((before) => ({
      token: owner,
      state: step(before.token === owner ? before.state : NO_PARTY),
    }));
  }, []);

  /** Raised by every call: what an earlier read saw may be over by now. */
  const calls = useRef(0);

  const refresh = useCallback(async () => {
    const owner = sessionToken.get();
    if (owner === null) return change((before) => ({ ...before, loaded: true }));
    calls.current += 1;
    const mine = calls.current;
    const { ok, data } = await partyApi.mine();
    if (mine !== calls.current || owner !== sessionToken.get()) return;
    if (ok && data) partyInbox.set(data.invites ?? []);
    change((before) =>
      ok && data
        ? {
            ...withParty(before, readParty(data)),
            invites: data.invites ?? [],
            loaded: true,
            failed: false,
          }
        : { ...before, loaded: true, failed: true },
    );
  }, [change]);

  const readMessages = useCallback(async () => {
    const owner = sessionToken.get();
    const { ok, data } = await partyApi.messages();
    if (!ok || !data || owner !== sessionToken.get()) return;
    change((before) => withMessages(before, data.messages ?? [], data.hidden ?? []));
  }, [change]);

  const act = useCallback<PartyView["act"]>(
    async (request) => {
      const owner = sessionToken.get();
      const { ok, data } = await request();
      if (!ok) return partyErrorKey(data);
      if (owner !== sessionToken.get()) return null;
      calls.current += 1;
      if (data && "party" in data) change((before) => withParty(before, readParty(data)));
      await refresh();
      return null;
    },
    [change, refresh],
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: another session has another party.
  useEffect(() => void refresh(), [refresh, token]);

  useEffect(() => {
    if (!chat || partyId === null) return;
    void readMessages();
    return onFriendsChanged(() => void readMessages());
  }, [chat, partyId, readMessages]);

  useEffect(() => {
    if (partyId === null) return;
    return repeat(systemClock, HEARTBEAT_MS, () => void partyApi.heartbeat());
  }, [partyId]);

  useEffect(() => {
    if (!live || partyId === null) return;
    const lease = leaseRealtime();
    lease
      .join(`party.${partyId}`)
      .listen(".party.updated", (event: { party: Party }) => {
        const party = readParty(event);
        if (party) change((before) => withParty(before, party));
      })
      .listen(".party.message", ({ message }: { message: PartyMessage }) =>
        change((before) => withMessage(before, message)),
      );
    return () => lease.disconnect();
  }, [live, partyId, change]);

  const reread = () => {
    void refresh();
    if (chat && partyId !== null) void readMessages();
  };
  useUserChannel(
    live,
    (channel) => {
      for (const event of [".party.invite", ".party.invite.withdrawn", ".party.ended"]) {
        channel.listen(event, () => void refresh());
      }
      channel.listen(".party.message", (event: { partyId: string; message: PartyMessage }) =>
        change((before) =>
          event.partyId === before.party?.id ? withMessage(before, event.message) : before,
        ),
      );
    },
    reread,
    POLL_MS,
  );

  const addMessage = useCallback(
    (message: PartyMessage) => change((before) => withMessage(before, message)),
    [change],
  );

  const { hidden: _, ...shown } = state;
  return { ...shown, me: me?.publicId ?? null, refresh, act, addMessage };
}

/*
 * Loads the player's own party and the relationship to `publicId`, and keeps them with the
 * progress of sending in one state object. The effect starts from an empty state whenever the
 * player, token, connection or attempt changes. `send` works once that load has found a friend,
 * and passes the loaded party on. Both take their validity check from the same `order`, so an
 * answer that has been outdated changes nothing.
 */
import { useEffect, useRef, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { isRecord } from "@/core/isRecord";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken } from "@/core/session/useSession";
import { friendsApi } from "../friends/friends";
import { type Party, readParty } from "../party/party";
import { partyApi } from "../party/partyApi";
import { refreshPending } from "../pending/pending";
import { hasParty, inviteToPlay } from "./playInvitation";

interface Held {
  party: Party | null;
  isFriend: boolean;
  ready: boolean;
  busy: boolean;
  /** A text key. */
  error: string | null;
  sent: boolean;
}

const NOTHING: Held = {
  party: null,
  isFriend: false,
  ready: false,
  busy: false,
  error: null,
  sent: false,
};

export interface PlayInvitation extends Held {
  offline: boolean;
  retry(): void;
  /** Invites the player to this game, in the current or a new party. */
  send(gameId: string): Promise<void>;
}

export function usePlayInvitation(publicId: string): PlayInvitation {
  const token = useSessionToken();
  const offline = useOffline();
  const [held, setHeld] = useState(NOTHING);
  const [attempt, setAttempt] = useState(0);
  const [order] = useState(createAnswerOrder);
  // A ref changes at once, while `busy` shows only after a render, so a second call before that
  // render is stopped too.
  const inFlight = useRef(false);
  const change = (next: Partial<Held>) => setHeld((before) => ({ ...before, ...next }));

  // biome-ignore lint/correctness/useExhaustiveDependencies: loads again with each attempt.
  useEffect(() => {
    const isUsable = order.beginNew();
    inFlight.current = false;
    setHeld(NOTHING);
    if (token !== null && !offline) {
      void Promise.all([partyApi.mine(), friendsApi.relationship(publicId)]).then(
        ([own, relation]) => {
          // The session can change before the effect runs again, so the token is also compared
          // with the current one.
          if (!isUsable() || token !== sessionToken.get()) return;
          const isKnown = hasParty(own) && relation.ok && isRecord(relation.data);
          // `ready` stays false here, and `retry` starts another load by raising `attempt`.
          if (!isKnown) return change({ error: "invitePlay.loadFailed" });
          const isFriend = (relation.data as { status?: unknown }).status === "friends";
          change({ party: readParty(own.data), isFriend, ready: true });
        },
      );
    }
    return order.outdateAll;
  }, [publicId, token, offline, attempt, order]);

  async function send(gameId: string): Promise<void> {
    if (inFlight.current || token === null || offline || !held.isFriend) return;
    const isUsable = order.begin();
    const isCurrent = () => isUsable() && token === sessionToken.get();
    inFlight.current = true;
    change({ busy: true, error: null });
    const outcome = await inviteToPlay(publicId, gameId, held.party, isCurrent);
    refreshPending(["party"]);
    // The effect may have reset the state and `inFlight` for another player meanwhile. Going on
    // would release the lock of a newer invitation.
    if (!isCurrent()) return;
    inFlight.current = false;
    change({ busy: false, ...outcome });
  }

  return { ...held, offline, retry: () => setAttempt(attempt + 1), send };
}

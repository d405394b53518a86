/*
 * Returns the member's card from the loaded account and keeps a copy in local storage for a later
 * start without one. The copy is bound to the session's id, and it is removed when the session
 * token becomes null.
 */
import { useEffect, useState } from "react";
import { useMe } from "@/account/useMe";
import { fieldsOf } from "@/core/reading";
import { sessionToken } from "@/core/session/sessionToken";
import { tokenId } from "@/core/session/tokenId";
import { useSessionToken } from "@/core/session/useSession";
import { localStore, readStoredJson, writeStoredJson } from "@/core/storage";
import { type PlayerCard, readPlayer } from "@/domain/people";

const CARD_KEY = "tarnivo.own-card.v1";

/** The member's own name and picture. Offline, the last known ones. */
export function useOwnCard(): PlayerCard | null {
  const { me } = useMe();
  const session = tokenId(useSessionToken());
  // Read once, before the effect below can overwrite it.
  const [kept] = useState(readKept);
  useEffect(() => {
    if (me && session) writeStoredJson(CARD_KEY, { session, player: readPlayer(me) });
  }, [me, session]);
  useEffect(
    () =>
      sessionToken.subscribe((token) => {
        if (token === null) localStore.remove(CARD_KEY);
      }),
    [],
  );
  // A copy from another session doesn't match and gives null.
  return me ?? (session === kept.session ? kept.player : null);
}

function readKept() {
  const { session, player } = fieldsOf(readStoredJson<unknown>(CARD_KEY, null));
  return { session, player: readPlayer(player) };
}

import { useEffect, useState } from "react";
import { isRecord } from "@/core/isRecord";
import type { PlayerCard } from "@/core/people";
import type { ApiResult } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { friendsApi, friendsErrorKey } from "./friends";

export interface RelationshipState {
  /** `none`, `pending_in`, `pending_out`, `friends`, `blocked` or `self`; null until it is known. */
  status: string | null;
  /** Null until it is known. */
  player: PlayerCard | null;
  /** Nobody has this id any more. */
  gone: boolean;
  busy: boolean;
  /** Asks for a friendship, or accepts the one asked for. Answers null, or the text key of why not. */
  befriend(): Promise<string | null>;
  /** Answers like `befriend`. */
  block(): Promise<string | null>;
}

/** How the player stands to somebody. */
export function useRelationship(publicId: string): RelationshipState {
  const [status, setStatus] = useState<string | null>(null);
  const [player, setPlayer] = useState<PlayerCard | null>(null);
  const [gone, setGone] = useState(false);
  const [busy, setBusy] = useState(false);

  useEffect(() => {
    let current = true;
    setStatus(null);
    setPlayer(null);
    setGone(false);
    void friendsApi.relationship(publicId).then((answer) => {
      if (!current) return;
      setStatus((known) => statusIn(answer) ?? known);
      setPlayer(playerIn(answer));
      setGone(answer.status === 404);
    });
    return () => {
      current = false;
    };
  }, [publicId]);

  async function change(ask: (publicId: string) => Promise<ApiResult>): Promise<string | null> {
    setBusy(true);
    const answer = await ask(publicId);
    setBusy(false);
    setStatus((known) => statusIn(answer) ?? known);
    return answer.ok ? null : friendsErrorKey(answer.data);
  }

  return {
    status,
    player,
    gone,
    busy,
    async befriend() {
      const errorKey = await change(
        status === "pending_in" ? friendsApi.accept : friendsApi.request,
      );
      if (errorKey === null) void forgetInviter(publicId);
      return errorKey;
    },
    block: () => change(friendsApi.block),
  };
}

function statusIn({ ok, data }: ApiResult): string | null {
  return ok && isRecord(data) && typeof data.status === "string" ? data.status : null;
}

function playerIn({ ok, data }: ApiResult): PlayerCard | null {
  return ok && isRecord(data) && isRecord(data.user) ? (data.user as unknown as PlayerCard) : null;
}

/** Home need not ask any more that the two become friends. */
async function forgetInviter(publicId: string): Promise<void> {
  const { dropInviterCodeIf } = await import("@/account/acquisition/inviterCode");
  dropInviterCodeIf(sessionToken.get(), publicId);
}

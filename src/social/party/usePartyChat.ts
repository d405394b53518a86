/*
 * Keeps the transcript of a party's chat, built from full reads and from single messages that
 * arrive live. Reads happen at the start, when friends change, when the party's channel opens and
 * on request of `useUserChannel`. Both ways filter out the senders in `hidden` and convert
 * messages with `asLine` before merging them. Sent messages are merged from the server's answer.
 */
import { useCallback, useEffect, useRef, useState } from "react";
import { useMe, useUserChannel } from "@/account/useMe";
import { fieldsOf } from "@/core/reading";
import { leaseRealtime } from "@/core/realtime/lease";
import { CHANNEL_SIGNALS } from "@/core/realtime/protocol";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import type { ApiResult } from "@/core/requests/request";
import type { OlderLines } from "../chat/Conversation";
import type { ChatMessage } from "../chat/chatMessages";
import { sendOnce } from "../chat/sendOnce";
import type { Transcript } from "../chat/transcript";
import { useTranscript } from "../chat/useTranscript";
import { onFriendsChanged } from "../friends/friends";
import { type PartyMessage, readPartyMessage } from "./party";
import { partyApi } from "./partyApi";

const POLL_MS = 5_000;

export interface PartyConversation extends Pick<Transcript<ChatMessage>, "setFollowing"> {
  lines: readonly ChatMessage[];
  /** Null if all messages are loaded. */
  older: OlderLines | null;
  isMine(line: ChatMessage): boolean;
  send(kind: "text" | "sticker", body: string): Promise<ApiResult<ChatMessage>>;
}

export function usePartyChat(partyId: string): PartyConversation {
  const { me } = useMe();
  const [hasOlder, setHasOlder] = useState(false);
  const [busy, setBusy] = useState(false);
  const { lines, merge, prepend, retain, get, setFollowing } = useTranscript<ChatMessage>(() =>
    setHasOlder(true),
  );
  // A ref, so that `arrive` sees the current list without being recreated; a new `arrive` would
  // make the effect below leave and rejoin the channel.
  const hidden = useRef<readonly (string | null)[]>([]);
  const [reads] = useState(createAnswerOrder);

  /** The server always returns all messages; `keep` selects the needed ones. */
  const read = useCallback(
    async (keep: (lines: readonly ChatMessage[]) => void): Promise<number> => {
      // Has to be called before the request, so that the order of reads is known when their
      // answers come back.
      const isUsable = reads.begin();
      const { ok, status, data } = await partyApi.messages();
      if (!ok || !data) return status;
      // An answer that isn't usable can still contribute messages, but it doesn't replace the
      // hidden list.
      if (isUsable(ok)) hidden.current = data.hidden;
      const isSeen = ({ user }: ChatMessage) => !hidden.current.includes(user.publicId);
      // Applies the new list to lines already held, not just to those that were read now.
      retain(isSeen);
      keep(data.messages.map(asLine).filter(isSeen));
      return status;
    },
    [retain, reads],
  );
  const reread = useCallback(() => read(merge), [read, merge]);

  useEffect(() => {
    void reread();
    return onFriendsChanged(() => void reread());
  }, [reread]);

  const arrive = useCallback(
    (event: unknown) => {
      // Unreadable events give null and are dropped, as are messages of hidden senders.
      const message = readPartyMessage(fieldsOf(event).message);
      if (message && !hidden.current.includes(message.user.publicId)) {
        merge([asLine(message)]);
      }
    },
    [merge],
  );
  useEffect(() => {
    const lease = leaseRealtime();
    lease
      .join(`party.${partyId}`)
      .listen(".party.message", arrive)
      // Messages sent before the channel was open aren't delivered through it.
      .listen(CHANNEL_SIGNALS.subscribed, () => void reread());
    return () => lease.disconnect();
  }, [partyId, arrive, reread]);
  useUserChannel(
    true,
    (channel) =>
      channel.listen(".party.message", (event) => {
        // The player's own channel isn't tied to one party, so the id has to be compared. The
        // party's channel above has the id in its name.
        if (fieldsOf(event).partyId === partyId) arrive(event);
      }),
    () => void reread(),
    POLL_MS,
  );

  // Until `me` is known, no line counts as the player's own.
  const isMine = ({ user }: ChatMessage) => me !== null && user.publicId === me.publicId;
  return {
    lines,
    setFollowing,
    isMine,
    older: hasOlder
      ? {
          busy,
          // One read is enough to get everything, so `hasOlder` is cleared at once. If the request
          // fails, `read` skips the callback: `hasOlder` stays true and the player can try again,
          // while `busy` ends either way.
          async load() {
            setBusy(true);
            await read((all) => {
              prepend(all);
              setHasOlder(false);
            });
            setBusy(false);
          },
        }
      : null,
    async send(kind, body) {
      const answer = await sendOnce(
        { kind, body },
        async (key) => {
          const sent = await partyApi.say(kind, body, key);
          return sent.ok ? { ...sent, data: sent.data && asLine(sent.data) } : sent;
        },
        { read: reread, lines: get, isMine },
      );
      // Shows the message without waiting for its event; a failed answer adds nothing.
      if (answer.ok && answer.data) merge([answer.data]);
      return answer;
    },
  };
}

/** Messages of parties only have a number, which is also used as id. */
function asLine(message: PartyMessage): ChatMessage {
  // Message 12 gets the id "12" and the `seq` 12. The number is kept for ordering, since as text
  // "10" would come before "9".
  return { ...message, id: String(message.id), seq: message.id };
}

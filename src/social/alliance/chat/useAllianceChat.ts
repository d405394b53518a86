/*
 * Opens an alliance's room for as long as the component shows it and feeds it from several
 * sources. Live messages come through the room's channel and the player's own channel, and polling
 * serves as the fallback. The room merges all of it, and the hook exposes its stores as plain
 * state. Sending and deleting go to the server first and change the room only after a success.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { peekMe } from "@/account/currentUser";
import { useUserChannel } from "@/account/useMe";
import { fieldsOf } from "@/core/reading";
import { type ChannelLease, leaseRealtime } from "@/core/realtime/lease";
import { watchConnected } from "@/core/realtime/live";
import { CHANNEL_SIGNALS } from "@/core/realtime/protocol";
import { useLiveFallback } from "@/core/realtime/useLiveFallback";
import type { ApiResult } from "@/core/requests/request";
import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import { chatErrorKey } from "../../chat/chatMessages";
import { sendOnce } from "../../chat/sendOnce";
import { createTranscript } from "../../chat/transcript";
import { onFriendsChanged } from "../../friends/friends";
import { myAlliance } from "../myAlliance";
import { allianceChatApi } from "./allianceChatApi";
import { type AllianceLine, readAllianceLine } from "./allianceLines";
import {
  type AllianceRoom,
  type AllianceRoomView,
  NEW_ROOM,
  openAllianceRoom,
} from "./allianceRoom";

const POLL_MS = 8_000;
/** Slow, because the room has its own channel; this is only a fallback. */
const USER_POLL_MS = 60_000;

/**
 * Used until a room is open, because `useStore` needs some store in each render. Being constants,
 * they keep the same identity, and the view reads as "loading".
 */
const NO_VIEW = createStore(NEW_ROOM);
const NO_LINES = createTranscript<AllianceLine>();

export interface AllianceChatState extends AllianceRoomView {
  /** Null until it is open. */
  room: AllianceRoom | null;
  messages: readonly AllianceLine[];
  connected: boolean;
  loadingOlder: boolean;
  loadOlder(): void;
  /** Both return null, or the text key of an error. */
  send(kind: "text" | "sticker", body: string, replyTo?: string): Promise<string | null>;
  remove(line: AllianceLine): Promise<string | null>;
}

/** Connects to the room of an alliance. `onIncoming` is called with each new message of others. */
export function useAllianceChat(
  allianceId: string,
  onIncoming: (line: AllianceLine) => void,
): AllianceChatState {
  // Room and lease share one state, so a render never sees the room of one alliance with the lease
  // of another.
  const [held, setHeld] = useState<{ room: AllianceRoom; lease: ChannelLease } | null>(null);
  const room = held?.room ?? null;
  const view = useStore(room?.view ?? NO_VIEW);
  // A live message can arrive before the others have loaded. It would hide the button that retries.
  const messages = useStore(room && view.status === "ready" ? room.lines : NO_LINES);
  // Starts as true, so no disconnected badge appears before the first report of the connection.
  const [connected, setConnected] = useState(true);
  const [loadingOlder, setLoadingOlder] = useState(false);
  // Uses the latest `onIncoming` without being a dependency of the effect; a new callback would
  // otherwise close and reopen the room. Own messages are filtered here because the channel can
  // deliver them too.
  const reportIncoming = useEffectEvent((line: AllianceLine) => {
    if (!isMine(line)) onIncoming(line);
  });

  useEffect(() => {
    const opened = openAllianceRoom(allianceId, (line) => reportIncoming(line));
    const lease = leaseRealtime();
    lease
      .join(`alliance.${allianceId}`)
      .listen(".chat.message", (news) => {
        const line = readAllianceLine(news);
        if (line) opened.hear(line);
      })
      .listen(".chat.removed", (news) => {
        // The template turns an id like 5 into "5", as the room compares ids as strings.
        opened.remove(`${fieldsOf(news).id}`);
        // Other messages may quote the deleted one.
        void opened.refresh(true);
      })
      // Messages sent before the channel was open aren't delivered through it.
      .listen(CHANNEL_SIGNALS.subscribed, () => void opened.refresh(true));
    setHeld({ room: opened, lease });
    // Compared as text, so a new object with the same content doesn't cause a reload.
    let rank = JSON.stringify(myAlliance.get().alliance?.viewer);
    const stops = [
      // After a change of role, the player may delete other messages than before.
      myAlliance.subscribe(() => {
        const now = JSON.stringify(myAlliance.get().alliance?.viewer);
        if (now !== rank) void opened.refresh();
        rank = now;
      }),
      watchConnected(lease, setConnected),
      onFriendsChanged(() => void opened.refresh()),
    ];
    // Closing the room makes it ignore answers that are still on their way. Clearing `held` brings
    // back the loading state until the next room is open.
    return () => {
      for (const stop of stops) stop();
      opened.close();
      lease.disconnect();
      setHeld(null);
    };
  }, [allianceId]);

  useLiveFallback(held?.lease ?? null, () => void room?.refresh(true), POLL_MS);
  useUserChannel(
    room !== null,
    (channel) =>
      channel.listen(".chat.message", (news) => {
        const line = readAllianceLine(news);
        // The player's own channel isn't limited to this room, so the line must name this
        // alliance's channel.
        if (line?.channel === `alliance.${allianceId}`) room?.hear(line);
      }),
    () => {},
    USER_POLL_MS,
  );

  return {
    ...view,
    room,
    messages,
    connected,
    loadingOlder,
    async loadOlder() {
      setLoadingOlder(true);
      await room?.loadOlder();
      setLoadingOlder(false);
    },
    async send(kind, body, replyTo) {
      // Nothing is sent without an open room, since the result couldn't be added anywhere.
      if (!room) return chatErrorKey(null);
      // `sendOnce` supplies the key that goes with the message and gets the means to read the room
      // again and recognise own lines. `replyTo` is left out entirely if there is none.
      const answer: ApiResult<AllianceLine> = await sendOnce(
        { kind, body },
        (key) => allianceChatApi.send(allianceId, { kind, body, key, ...(replyTo && { replyTo }) }),
        { read: () => room.refresh(), lines: room.lines.get, isMine },
      );
      if (!answer.ok) return chatErrorKey(answer.data);
      // `adopt` adds the line without reporting it as news. A successful answer without a line
      // still counts as sent.
      if (answer.data) room.adopt(answer.data);
      return null;
    },
    async remove(line) {
      const { ok, data } = await allianceChatApi.remove(allianceId, line);
      if (!ok) return chatErrorKey(data);
      // The room remembers the removed id, so a page requested before the deletion can't bring the
      // message back.
      room?.remove(line.id);
      return null;
    },
  };
}

/**
 * The null check matters if the player's own public id is null as well: two missing ids would
 * otherwise count as the same person.
 */
const isMine = ({ user }: Pick<AllianceLine, "user">) =>
  user.publicId !== null && user.publicId === peekMe()?.publicId;

/*
 * Opens the lobby while the component is mounted and returns its view, messages and controls as
 * one state. The effect leases a realtime connection, opens the lobby on it and stores both, after
 * which the stores of the lobby replace the empty placeholders. Besides the lobby's own
 * connection, a polling fallback calls `load` and the user's channel passes on chat messages.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { peekMe } from "@/account/currentUser";
import { useUserChannel } from "@/account/useMe";
import { listenTo } from "@/core/events";
import { type ChannelLease, leaseRealtime } from "@/core/realtime/lease";
import { useLiveFallback } from "@/core/realtime/useLiveFallback";
import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import { type ChatMessage, readLine } from "../chat/chatMessages";
import { createTranscript } from "../chat/transcript";
import { onFriendsChanged } from "../friends/friends";
import { type Lobby, type LobbyView, NEW_LOBBY, openLobby } from "./lobby";

const POLL_MS = 5_000;
/** Slow, because the lobby has its own channel; this is only a fallback. */
const USER_POLL_MS = 60_000;

/**
 * Placeholders until the lobby is open. They are shared constants, so that the store passed to
 * `useStore` doesn't change with each render.
 */
const NO_VIEW = createStore(NEW_LOBBY);
const NO_LINES = createTranscript<ChatMessage>();

export interface LobbyState extends LobbyView {
  /** Null until it is open. */
  lobby: Lobby | null;
  messages: readonly ChatMessage[];
}

/** Connects to the public chat room. `onNews` is called with each new message of others. */
export function useLobby(onNews: (line: ChatMessage) => void): LobbyState {
  const [held, setHeld] = useState<{ lobby: Lobby; lease: ChannelLease } | null>(null);
  const lobby = held?.lobby ?? null;
  const view = useStore(lobby?.view ?? NO_VIEW);
  const messages = useStore(lobby?.lines ?? NO_LINES);
  // Lets the effect call the latest `onNews` without depending on it; otherwise a new callback
  // would close and reopen the lobby.
  const reportNews = useEffectEvent(onNews);

  useEffect(() => {
    const lease = leaseRealtime();
    // The user is looked up for each message, so a change of account doesn't need a new lobby.
    const isMine = ({ user }: ChatMessage) => user.publicId === peekMe()?.publicId;
    const opened = openLobby({ echo: lease, isMine, onNews: (line) => reportNews(line) });
    setHeld({ lobby: opened, lease });
    const stops = [
      onFriendsChanged(() => void opened.load(true)),
      listenTo(window, "pagehide", opened.pageLeft),
      listenTo(window, "pageshow", (event) => {
        // Browsers also fire `pageshow` on a normal load. `persisted` is true when the page comes
        // back from the back/forward cache, with its old state.
        if ((event as PageTransitionEvent).persisted) opened.pageReturned();
      }),
    ];
    return () => {
      for (const stop of stops) stop();
      // The lobby is closed while its connection still exists, and the lease is given up after
      // that.
      opened.close();
      lease.disconnect();
      setHeld(null);
    };
  }, []);

  useLiveFallback(held?.lease ?? null, () => void lobby?.load(), POLL_MS);
  useUserChannel(
    lobby !== null,
    (channel) =>
      channel.listen(".chat.message", (news) => {
        const line = readLine(news);
        // News that can't be read as a chat line is ignored.
        if (line) lobby?.hear(line);
      }),
    () => {},
    USER_POLL_MS,
  );
  return { ...view, messages, lobby };
}

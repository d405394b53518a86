import { useCallback, useEffect, useEffectEvent, useState } from "react";
import { useUserChannel } from "@/account/useMe";
import { onBecomeVisible, unlessHidden } from "@/core/appActivity";
import { systemClock } from "@/core/clock";
import { fieldsOf } from "@/core/reading";
import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import { type ChatMessage, readLine } from "../chat/chatMessages";
import { createTranscript } from "../chat/transcript";
import { onFriendsChanged } from "../friends/friends";
import {
  type DirectThread,
  type DirectThreadView,
  NEW_THREAD,
  openDirectThread,
} from "./directThread";

const POLL_MS = 8_000;
const CHECK_MS = 15_000;
/** Delay before messages are marked as read, so that several in a row need one request. */
const SEEN_MS = 1_500;

const NO_VIEW = createStore(NEW_THREAD);
const NO_LINES = createTranscript<ChatMessage>();

export interface DirectThreadState extends DirectThreadView {
  messages: readonly ChatMessage[];
  /** Null until it is open. */
  thread: DirectThread | null;
  loadingOlder: boolean;
  loadOlder(): void;
  /** Starts over. */
  reload(): void;
}

/** The conversation with a friend. `onRefreshed` is called when new messages were loaded. */
export function useDirectThread(partnerId: string, onRefreshed = () => {}): DirectThreadState {
  const [thread, setThread] = useState<DirectThread | null>(null);
  const [attempt, setAttempt] = useState(0);
  const view = useStore(thread?.view ?? NO_VIEW);
  const messages = useStore(thread?.lines ?? NO_LINES);
  /** The listeners below stay subscribed when another conversation opens. */
  const now = useEffectEvent(() => thread);
  /** Loading messages marks them as read, so a hidden page waits until it is visible. */
  const refresh = unlessHidden(() => void load());
  async function load(): Promise<void> {
    const opened = now();
    if (!opened) return;
    const { loading } = opened.view.get();
    const newest = opened.lines.get().at(-1);
    await opened.refresh();
    // The first load is reported by `loading`.
    if (!loading && opened.lines.get().at(-1) !== newest) onRefreshed();
  }
  const [loadingOlder, setLoadingOlder] = useState(false);
  async function loadOlder(): Promise<void> {
    setLoadingOlder(true);
    await thread?.loadOlder();
    setLoadingOlder(false);
  }

  const [theirs, setTheirs] = useState<string | null>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: opens a new thread with each attempt.
  useEffect(() => {
    if (partnerId === "") return;
    const opened = openDirectThread(partnerId);
    setThread(opened);
    return () => {
      opened.close();
      setThread(null);
    };
  }, [partnerId, attempt]);

  useUserChannel(
    partnerId !== "",
    (channel) => {
      const name = `dm.${partnerId}`;
      channel
        .listen(".chat.message", (news) => {
          const line = readLine(news);
          if (line?.channel !== name) return;
          now()?.adopt(line);
          if (line.user.publicId === partnerId) setTheirs(line.id);
        })
        .listen(".chat.removed", (news) => {
          const { id, channel: from } = fieldsOf(news);
          if (from === name) now()?.remove(`${id}`);
        })
        .listen(".friend.accepted", (news) => {
          if (fieldsOf(fieldsOf(news).user).publicId === partnerId) refresh();
        })
        .listen(".friend.removed", (news) => {
          if (fieldsOf(news).publicId === partnerId) refresh();
        });
    },
    refresh,
    POLL_MS,
    CHECK_MS,
  );
  useEffect(() => onFriendsChanged(() => void thread?.refresh()), [thread]);

  const see = useEffectEvent(async () => {
    setTheirs(null);
    await thread?.refresh();
    onRefreshed();
  });
  useEffect(() => {
    if (theirs === null) return;
    // Messages that arrive while the page is hidden are marked as read when it is visible again.
    const wait = () => {
      cancel();
      cancel = systemClock.after(SEEN_MS, () => {
        if (!document.hidden) void see();
      });
    };
    let cancel = () => {};
    wait();
    const stop = onBecomeVisible(wait);
    return () => {
      cancel();
      stop();
    };
  }, [theirs]);

  return {
    ...view,
    messages,
    thread,
    loadingOlder,
    loadOlder: () => void loadOlder(),
    reload: useCallback(() => setAttempt((count) => count + 1), []),
  };
}

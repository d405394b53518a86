import {
  type RefObject,
  useCallback,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { listenTo } from "@/core/events";
import type { TranscriptLine } from "./transcript";

/** Distance from the end at which the list still counts as being at the end. */
export const TAIL_SLACK_PX = 24;

/** The message being read, and its position. */
interface Place {
  id: string;
  /** Distance from the top of the list. */
  offset: number;
}

/** Called when the reader reaches or leaves the end; `readAt` returns the message being read. */
export type FollowChange = (following: boolean, readAt: () => string | null) => void;

export interface FollowedTail {
  /** Number of messages received since the reader left the end. */
  unseen: number;
  /** The reader has scrolled up. */
  away: boolean;
  /** Call it before adding older messages, to keep the visible ones in place. */
  keepPlace(): void;
  follow(): void;
  jumpToLatest(): void;
}

/** Keeps a chat scrolled to its end, or to the message that the reader has scrolled to. */
export function useFollowTail(
  container: RefObject<HTMLElement | null>,
  lines: readonly TranscriptLine[],
  onFollowChange?: FollowChange,
): FollowedTail {
  const [away, setAway] = useState(false);
  const [unseen, setUnseen] = useState(0);
  const isFollowing = useRef(true);
  const place = useRef<Place | null>(null);
  /** Scroll position when the list was last at its end. */
  const tailTop = useRef(0);
  const newest = useRef(Number.NEGATIVE_INFINITY);
  const report = useEffectEvent((following: boolean) =>
    onFollowChange?.(following, () => place.current?.id ?? null),
  );

  const setFollowing = useCallback((following: boolean) => {
    if (following === isFollowing.current) return;
    isFollowing.current = following;
    setAway(!following);
    if (following) setUnseen(0);
    report(following);
  }, []);

  /** Called after any change of size. */
  const settle = useCallback(
    (list: HTMLElement) => {
      if (isFollowing.current) tailTop.current = scrollToEnd(list);
      else restorePlace(list, place.current);
      if (list.scrollHeight - list.clientHeight <= TAIL_SLACK_PX) setFollowing(true);
    },
    [setFollowing],
  );

  useEffect(() => {
    const list = container.current;
    if (!list) return;
    const onScroll = () => {
      if (list.clientHeight === 0) return;
      const below = list.scrollHeight - list.scrollTop - list.clientHeight;
      // New messages move the end before the list has scrolled; that doesn't mean that the reader
      // has left it.
      const hasStayed = isFollowing.current && list.scrollTop >= tailTop.current;
      setFollowing(below <= TAIL_SLACK_PX || hasStayed);
      if (isFollowing.current) tailTop.current = list.scrollTop;
      else place.current = firstVisibleLine(list);
    };
    const sizes = new ResizeObserver(() => {
      if (list.clientHeight > 0) settle(list);
    });
    sizes.observe(list);
    // The content can also grow when pictures or fonts load.
    for (const content of list.children) sizes.observe(content);
    const stop = listenTo(list, "scroll", onScroll);
    return () => {
      stop();
      sizes.disconnect();
    };
  }, [container, setFollowing, settle]);

  useLayoutEffect(() => {
    const before = newest.current;
    newest.current = lines.at(-1)?.seq ?? Number.NEGATIVE_INFINITY;
    const list = container.current;
    if (!list || list.clientHeight === 0) return;
    if (!isFollowing.current && newest.current > before) {
      setUnseen((count) => count + lines.filter(({ seq }) => seq > before).length);
    }
    settle(list);
  }, [container, lines, settle]);

  const follow = useCallback(() => setFollowing(true), [setFollowing]);
  return {
    unseen,
    away,
    follow,
    keepPlace: useCallback(() => {
      if (container.current) place.current = firstVisibleLine(container.current);
      setFollowing(false);
    }, [container, setFollowing]),
    jumpToLatest: useCallback(() => {
      setFollowing(true);
      if (container.current) tailTop.current = scrollToEnd(container.current);
    }, [container, setFollowing]),
  };
}

export function firstVisibleLine(list: HTMLElement): Place | null {
  const elements = list.querySelectorAll<HTMLElement>("[data-chat-line]");
  const { top } = list.getBoundingClientRect();
  let [from, to] = [0, elements.length];
  while (from < to) {
    const middle = (from + to) >> 1;
    if (elements[middle]!.getBoundingClientRect().bottom > top) to = middle;
    else from = middle + 1;
  }
  const line = elements[from];
  if (!line) return null;
  return { id: line.dataset.chatLine!, offset: line.getBoundingClientRect().top - top };
}

/** Returns the new scroll position. */
function scrollToEnd(list: HTMLElement): number {
  list.scrollTop = list.scrollHeight;
  return list.scrollTop;
}

function restorePlace(list: HTMLElement, place: Place | null): void {
  const line = place && list.querySelector(`[data-chat-line="${CSS.escape(place.id)}"]`);
  if (!line) return;
  const offset = line.getBoundingClientRect().top - list.getBoundingClientRect().top;
  list.scrollTop += offset - place.offset;
}

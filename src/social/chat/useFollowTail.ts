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

/** This near to its end, a list counts as being at its newest line. */
export const TAIL_SLACK_PX = 24;

/** The line that the reader looks at, and where it stands. */
interface Place {
  id: string;
  /** From the top of the list. */
  offset: number;
}

/** Hears whether the reader is at the newest line; `readAt` answers at which they are instead. */
export type FollowChange = (following: boolean, readAt: () => string | null) => void;

export interface FollowedTail {
  /** Lines that came while the reader was elsewhere. */
  unseen: number;
  /** The reader has left the newest line. */
  away: boolean;
  /** Holds what is on screen where it is: call it before older lines come in above. */
  keepPlace(): void;
  follow(): void;
  jumpToLatest(): void;
}

/** Keeps a conversation at its newest line, or at the line that its reader has scrolled back to. */
export function useFollowTail(
  container: RefObject<HTMLElement | null>,
  lines: readonly TranscriptLine[],
  onFollowChange?: FollowChange,
): FollowedTail {
  const [away, setAway] = useState(false);
  const [unseen, setUnseen] = useState(0);
  const isFollowing = useRef(true);
  const place = useRef<Place | null>(null);
  /** Where the list was scrolled to when it last stood at its newest line. */
  const tailTop = useRef(0);
  const newest = useRef(Number.NEGATIVE_INFINITY);
  const tell = useEffectEvent((following: boolean) =>
    onFollowChange?.(following, () => place.current?.id ?? null),
  );

  const setFollowing = useCallback((following: boolean) => {
    if (following === isFollowing.current) return;
    isFollowing.current = following;
    setAway(!following);
    if (following) setUnseen(0);
    tell(following);
  }, []);

  /** After anything has changed size. */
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
      // Lines that have just come in push the end away before the list follows: nobody has left it.
      const hasStayed = isFollowing.current && list.scrollTop >= tailTop.current;
      setFollowing(below <= TAIL_SLACK_PX || hasStayed);
      if (isFollowing.current) tailTop.current = list.scrollTop;
      else place.current = firstVisibleLine(list);
    };
    const sizes = new ResizeObserver(() => {
      if (list.clientHeight > 0) settle(list);
    });
    sizes.observe(list);
    // What stands in it grows too, when a picture or a font comes late.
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

/** The first line of which something can be seen. */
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

/** Answers where that is. */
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

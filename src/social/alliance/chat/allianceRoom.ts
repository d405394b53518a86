import { createAnswerOrder } from "@/core/requests/answerOrder";
import { createStore, patchStore, type Store } from "@/core/store";
import { withFreshAppearance } from "../../chat/chatMessages";
import { createTranscript, type Transcript } from "../../chat/transcript";
import { type AllianceChatPage, allianceChatApi } from "./allianceChatApi";
import type { AllianceLine } from "./allianceLines";

export interface AllianceRoomView {
  /** `failed`: nothing could be read so far. */
  status: "loading" | "ready" | "failed";
  /** The player may take away what others said. */
  canModerate: boolean;
  hasMore: boolean;
}

/** What the members of an alliance say to each other, from when its room opens. */
export interface AllianceRoom {
  view: Pick<Store<AllianceRoomView>, "get" | "subscribe">;
  lines: Transcript<AllianceLine>;
  /** Reads the newest lines; answers the status of that. Whoever is told hears what is new. */
  refresh(tell?: boolean): Promise<number>;
  loadOlder(): Promise<void>;
  /** Takes a line that came by itself. */
  hear(line: AllianceLine): void;
  /** Takes a line that was sent from here. */
  adopt(line: AllianceLine): void;
  remove(lineId: string): void;
  close(): void;
}

export const NEW_ROOM: AllianceRoomView = { status: "loading", canModerate: false, hasMore: true };

/** `onNews` hears each line that was not there before. */
export function openAllianceRoom(
  allianceId: string,
  onNews: (line: AllianceLine) => void,
  readPage: typeof allianceChatApi.history = allianceChatApi.history,
): AllianceRoom {
  const view = createStore(NEW_ROOM);
  const lines = createTranscript<AllianceLine>(() => patchStore(view, { hasMore: true }));
  const order = createAnswerOrder();
  const removed = new Set<string>();
  let hidden: readonly (string | null)[] = [];
  let closed = false;

  const isShown = ({ id, user }: AllianceLine) =>
    !removed.has(id) && !hidden.includes(user.publicId);

  function take(incoming: readonly AllianceLine[], tell: boolean, hasOlder = false): void {
    const added = lines.mergeNewest(incoming.filter(isShown), hasOlder, withNews);
    if (tell) for (const line of added) onNews(line);
  }

  async function read(before?: number, tell = false): Promise<number> {
    const isNews = order.ask();
    const { ok, status, data } = await readPage(allianceId, before);
    // An older page is wanted whatever was read meanwhile.
    const isWanted = isNews(ok) || before !== undefined;
    if (closed || !isWanted) return status;
    if (!ok || !data) {
      if (lines.get().length === 0) patchStore(view, { status: "failed" });
      return status;
    }
    hidden = data.hidden ?? [];
    dropMissing(data);
    patchStore(view, {
      status: "ready",
      canModerate: data.canModerate === true,
      // Older pages may have been read already: the newest one does not know.
      ...(before === undefined
        ? data.more === false && { hasMore: false }
        : { hasMore: data.more === true }),
    });
    if (before === undefined) take(data.messages, tell, data.more !== false);
    else lines.prepend(data.messages.filter(isShown));
    return status;
  }

  /** A page is all that there is between its two ends: what was taken away meanwhile is not in it. */
  function dropMissing({ messages }: AllianceChatPage): void {
    const [first, last] = [messages[0], messages.at(-1)];
    const answered = new Set(messages.map(({ id }) => id));
    lines.retain((line) => {
      const isWithin = first && last && line.seq >= first.seq && line.seq <= last.seq;
      return isShown(line) && (!isWithin || answered.has(line.id));
    });
  }

  void read();
  return {
    view,
    lines,
    refresh: (tell = false) => read(undefined, tell),
    async loadOlder() {
      const first = lines.get()[0];
      if (first) await read(first.seq);
    },
    hear(line) {
      if (!closed) take([line], true);
    },
    adopt: (line) => take([line], false),
    remove(lineId) {
      removed.add(lineId);
      lines.retain(isShown);
    },
    close() {
      closed = true;
    },
  };
}

/** Roles change, and what a line quotes may be taken away. */
function withNews(held: AllianceLine, incoming: AllianceLine): AllianceLine {
  const isSame =
    held.user.role === incoming.user.role && held.replyTo?.removed === incoming.replyTo?.removed;
  return isSame ? withFreshAppearance(held, incoming) : incoming;
}

import { createAnswerOrder } from "@/core/requests/answerOrder";
import { createStore, patchStore, type Store } from "@/core/store";
import { withFreshAppearance } from "../../chat/chatMessages";
import { createTranscript, type Transcript } from "../../chat/transcript";
import { type AllianceChatPage, allianceChatApi } from "./allianceChatApi";
import type { AllianceLine } from "./allianceLines";

export interface AllianceRoomView {
  /** `failed`: nothing has been loaded yet. */
  status: "loading" | "ready" | "failed";
  /** The player can delete messages of others. */
  canModerate: boolean;
  hasMore: boolean;
}

/** The messages of an alliance's room while it is open. */
export interface AllianceRoom {
  view: Pick<Store<AllianceRoomView>, "get" | "subscribe">;
  lines: Transcript<AllianceLine>;
  /**
   * Loads the newest messages and returns the HTTP status. With `reportsNew`, calls `onNews` for
   * each new one, except when the room loads for the first time.
   */
  refresh(reportsNew?: boolean): Promise<number>;
  loadOlder(): Promise<void>;
  /** Adds a message from the live channel. */
  hear(line: AllianceLine): void;
  /** Adds a message sent by the player. */
  adopt(line: AllianceLine): void;
  remove(lineId: string): void;
  close(): void;
}

export const NEW_ROOM: AllianceRoomView = { status: "loading", canModerate: false, hasMore: true };

/** `onNews` is called with each new message. */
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

  function take(incoming: readonly AllianceLine[], reportsNew: boolean, hasOlder = false): void {
    const added = lines.mergeNewest(incoming.filter(isShown), hasOlder, withNews);
    if (reportsNew) for (const line of added) onNews(line);
  }

  async function read(before?: number, reportsNew = false): Promise<number> {
    const isUsable = order.begin();
    const connects = lines.watchOldest();
    const { ok, status, data } = await readPage(allianceId, before);
    // An older page says nothing about new messages, so it doesn't outdate other reads.
    const isWanted = before === undefined ? isUsable(ok) : connects();
    if (closed || !isWanted) return status;
    if (!ok || !data) {
      // Loaded data is kept, even if the room is empty.
      if (view.get().status === "loading") patchStore(view, { status: "failed" });
      return status;
    }
    const isFirst = view.get().status !== "ready";
    hidden = data.hidden ?? [];
    dropMissing(data);
    patchStore(view, {
      status: "ready",
      canModerate: data.canModerate === true,
      // The newest page doesn't know whether older pages were loaded.
      ...(before === undefined
        ? data.more === false && { hasMore: false }
        : { hasMore: data.more === true }),
    });
    if (before === undefined) take(data.messages, reportsNew && !isFirst, data.more !== false);
    else lines.prepend(data.messages.filter(isShown));
    return status;
  }

  /**
   * A page is complete between its first and last message, so messages that are missing there have
   * been deleted.
   */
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
    refresh: (reportsNew = false) => read(undefined, reportsNew),
    async loadOlder() {
      const first = lines.get()[0];
      if (first) await read(first.seq);
    },
    hear(line) {
      if (closed) return;
      take([line], true);
      // The connection works again, so load the others.
      if (view.get().status === "failed") void read();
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

/** Roles can change, and quoted messages can be deleted. */
function withNews(held: AllianceLine, incoming: AllianceLine): AllianceLine {
  const isSame =
    held.user.role === incoming.user.role && held.replyTo?.removed === incoming.replyTo?.removed;
  return isSame ? withFreshAppearance(held, incoming) : incoming;
}

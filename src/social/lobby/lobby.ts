/*
 * Runs the public chat room while it is open: it reads pages, joins the live channel they name and
 * keeps the transcript and view state up to date. Full and incremental reads share one request
 * slot and end in `fill`, while single messages from the channel, a send or the player's own
 * channel go through `take`. A heartbeat notices when the server names another channel than the
 * joined one. Callers must call `close` to end the heartbeat and leave the channel.
 */
import { type Clock, repeat, systemClock } from "@/core/clock";
import { fieldsOf } from "@/core/reading";
import type { ChannelLease } from "@/core/realtime/lease";
import type { ApiResult } from "@/core/requests/request";
import { createStore, patchStore, type Store } from "@/core/store";
import { safeLocaleKey } from "@/i18n/texts";
import { type ChatMessage, readLine, withFreshAppearance } from "../chat/chatMessages";
import { sendOnce } from "../chat/sendOnce";
import { createTranscript, type Transcript } from "../chat/transcript";
import { type LobbyPage, lobbyApi } from "./lobbyApi";

export interface LobbyView {
  loaded: boolean;
  failed: boolean;
  hasMore: boolean;
  loadingOlder: boolean;
  /** When the next message or sticker can be sent (epoch ms). */
  waits: Record<Expression, number>;
  /** Incremented when the messages were replaced; the room then scrolls to its end. */
  filling: number;
}

type Expression = "text" | "sticker";

/** Result of sending. */
export interface LobbyAnswer {
  taken: boolean;
  /** Text key of a message to the player. */
  messageKey?: string;
}

/** The public chat room while it is open. */
export interface Lobby {
  /**
   * Without the setter, users of the lobby can follow the view but not change it.
   */
  view: Pick<Store<LobbyView>, "get" | "subscribe">;
  lines: Transcript<ChatMessage>;
  /** Loads new messages, or with `anew` replaces all. Returns the HTTP status. */
  load(anew?: boolean): Promise<number>;
  /** Returns whether it succeeded. */
  loadOlder(): Promise<boolean>;
  send(kind: Expression, body: string): Promise<LobbyAnswer>;
  /** Adds a message from the player's own channel. */
  hear(line: ChatMessage): void;
  /**
   * For `pagehide` and `pageshow`, when the page goes to the browser's back/forward cache and
   * returns.
   */
  pageLeft(): void;
  pageReturned(): void;
  close(): void;
}

export interface LobbySetting {
  echo: Pick<ChannelLease, "join" | "leave">;
  isMine(line: ChatMessage): boolean;
  /** Called with each new message of others. */
  onNews(line: ChatMessage): void;
}

export const NEW_LOBBY: LobbyView = {
  loaded: false,
  failed: false,
  hasMore: true,
  loadingOlder: false,
  waits: { text: 0, sticker: 0 },
  filling: 0,
};

const HEARTBEAT_MS = 30_000;
/** Delay before a refused channel is joined again. */
const REJOIN_MS = 10_000;

export function openLobby(
  { echo, isMine, onNews }: LobbySetting,
  api: typeof lobbyApi = lobbyApi,
  clock: Clock = systemClock,
): Lobby {
  const view = createStore(NEW_LOBBY);
  const lines = createTranscript<ChatMessage>(() => patchStore(view, { hasMore: true }));
  // Ids stay here until the lobby is gone, so a page requested before a deletion can't bring the
  // message back.
  const removed = new Set<string>();
  let hidden: readonly (string | null)[] = [];
  let cooldowns: LobbyPage["cooldowns"] | null = null;
  /** The room being shown, and the one whose channel is joined. They differ while switching. */
  let room: string | null = null;
  let joined: string | null = null;
  // The first refusal is thus always far enough from the last one to be retried at once.
  let refusedAt = Number.NEGATIVE_INFINITY;
  let running: Promise<number> | null = null;
  let anewWanted = true;
  let pageGone = false;
  let closed = false;

  const isShown = ({ id, user }: ChatMessage) =>
    !removed.has(id) && !hidden.includes(user.publicId);

  /** Only one request at a time; further callers get its result. */
  function load(anew = false): Promise<number> {
    // The wish for a complete reload is kept until a read takes it, so a plain `load` can't cancel
    // it.
    anewWanted ||= anew;
    if (anew) patchStore(view, { failed: false });
    running ??= read().finally(() => {
      running = null;
    });
    return running;
  }

  /** Loads messages that a running request may have missed. */
  async function loadAgain(): Promise<number> {
    // The running read may have been answered before the event that matters here, so its result
    // isn't enough. Several callers waiting here share the next request.
    await running;
    return load();
  }

  async function read(): Promise<number> {
    const anew = anewWanted;
    // Cleared before the request, so that a wish made during it can be recognised afterwards.
    anewWanted = false;
    const { ok, status, data } = await api.read();
    // This read may have reached the server after the leave from `pageLeft`, so the player is
    // reported as gone once more.
    if (pageGone && ok) void api.leave();
    // `send` may still be waiting to see its message.
    if (closed && ok && data) lines.merge(data.messages);
    if (closed || pageGone) return status;
    // A complete reload was requested meanwhile.
    if (anewWanted) return read();
    if (!ok || !data) {
      // Gives the wish back, so the next successful read still replaces the messages, even if it
      // was started by a plain `load`.
      anewWanted = anew;
      patchStore(view, { failed: true });
      return status;
    }
    // Lines of different rooms must not mix, so a change of channel always replaces them.
    fill(data, anew || data.channel !== room);
    // This also joins the same channel again after a refusal, which leaves `joined` null.
    if (data.channel !== joined) join(data.channel);
    return status;
  }

  function fill(page: LobbyPage, anew: boolean): void {
    const { message, sticker } = page.cooldowns;
    cooldowns = page.cooldowns;
    room = page.channel;
    hidden = page.hidden;
    const { waits, filling } = view.get();
    patchStore(view, {
      waits: {
        text: message.exempt ? 0 : waitEnd(waits.text, message.remaining),
        sticker: waitEnd(waits.sticker, sticker.remaining),
      },
    });
    const shown = page.messages.filter(isShown);
    if (anew) {
      lines.replace(shown);
      // Counts the messages before filtering, because a page of nothing but hidden messages can
      // still have older ones before it.
      patchStore(view, { hasMore: page.messages.length > 0, filling: filling + 1 });
    } else {
      const answered = new Set(page.messages.map(({ id }) => id));
      const [first, last] = [page.messages[0], page.messages.at(-1)];
      // A held line within the page's range but absent from it was deleted. With 1, 2 and 3 held
      // and a page of 2 and 4, 3 goes and 1 stays. An empty page has no range and removes nothing
      // this way.
      const isGone = ({ id, seq }: ChatMessage) =>
        first && last && seq >= first.seq && seq <= last.seq && !answered.has(id);
      lines.retain((line) => isShown(line) && !isGone(line));
      const news = lines.mergeNewest(shown, true, withFreshAppearance);
      // Own lines are skipped without starting a wait, since the page has already brought the
      // remaining time.
      for (const line of news) if (!isMine(line)) onNews(line);
    }
    patchStore(view, { loaded: true, failed: false });
  }

  /** The server rounds up, so keep the earlier end of the wait. */
  function waitEnd(held: number, remaining: number): number {
    // At 10,000 with 2 seconds remaining, the end is 12,000. A held end of 11,500 is kept, as is a
    // later one, but 10,500 is replaced.
    const end = clock.now() + remaining * 1000;
    return held > end - 1000 ? held : end;
  }

  function startWait(kind: Expression, seconds: number): void {
    // Written as a negation so that NaN is turned away together with 0 and negative numbers.
    if (!(seconds > 0)) return;
    const { waits } = view.get();
    // The later end wins, so a new wait never shortens one that is running.
    const end = Math.max(waits[kind], clock.now() + seconds * 1000);
    patchStore(view, { waits: { ...waits, [kind]: end } });
  }

  /** Adds a live message. */
  function take(line: ChatMessage): void {
    // `merge` returns the lines that were new. A message can arrive by channel and by response,
    // and this lets just the first arrival start a wait or count as news.
    if (!isShown(line) || lines.merge([line]).length === 0) return;
    if (isMine(line)) waitAfter(line.kind === "sticker" ? "sticker" : "text");
    else onNews(line);
  }

  function waitAfter(kind: Expression): void {
    // Before the first page the cooldowns are unknown and count as 0, which `startWait` ignores.
    if (kind === "sticker") startWait(kind, cooldowns?.sticker.seconds ?? 0);
    else if (!cooldowns?.message.exempt) startWait(kind, cooldowns?.message.seconds ?? 0);
  }

  function join(channel: string): void {
    if (joined !== null) echo.leave(joined);
    joined = channel;
    // Events of a channel that was left may still arrive. Each handler therefore compares its own
    // channel with the joined one and does nothing after a switch or after closing.
    const whileJoined = (act: (event: unknown) => void) => (event: unknown) => {
      if (joined === channel && !closed) act(event);
    };
    echo
      .join(channel)
      // Messages sent before the channel was open aren't delivered through it.
      .here(whileJoined(() => void loadAgain()))
      .listen(
        ".chat.message",
        whileJoined((news) => {
          const line = readLine(news);
          if (line) take(line);
        }),
      )
      .listen(
        ".chat.removed",
        whileJoined((news) => {
          // The id must be added first, because `isShown` looks it up when the lines are filtered.
          removed.add(`${fieldsOf(news).id}`);
          lines.retain(isShown);
        }),
      )
      .listen(
        ".chat.moved",
        whileJoined(() => void load(true)),
      )
      .error(
        whileJoined(() => {
          echo.leave(channel);
          joined = null;
          // A refusal within 10 seconds of the last retried one starts no read. The room stays
          // without a channel until another load or the heartbeat joins it.
          if (clock.now() - refusedAt < REJOIN_MS) return;
          refusedAt = clock.now();
          void load();
        }),
      );
  }

  async function beat(): Promise<void> {
    const { ok, data } = await api.heartbeat();
    // If just the channel was lost, the lines are merged; they are replaced when the room itself
    // has changed.
    if (!closed && ok && data && data.channel !== joined) void load(data.channel !== room);
  }

  void load();
  const stopBeating = repeat(clock, HEARTBEAT_MS, () => void beat());

  return {
    view,
    lines,
    load,
    async loadOlder() {
      const [first] = lines.get();
      const { hasMore, loadingOlder } = view.get();
      // Taken before the request, so the check afterwards can tell whether the oldest line is
      // still the one that was asked about.
      const connects = lines.watchOldest();
      if (!first || !hasMore || loadingOlder) return true;
      patchStore(view, { loadingOlder: true });
      const { ok, data } = await api.read(first.seq);
      patchStore(view, { loadingOlder: false });
      // True means that there is no failure to report, even though the answer is dropped.
      if (closed || !connects()) return true;
      if (!ok || !data) return false;
      if (data.channel !== room) {
        void load(true);
        return true;
      }
      // Updated before the filtering below, which uses it for the held lines as well as the older
      // ones.
      hidden = data.hidden;
      patchStore(view, { hasMore: data.messages.length > 0 });
      lines.retain(isShown);
      lines.prepend(data.messages.filter(isShown));
      return true;
    },
    async send(kind, body) {
      // Remembers the room in which sending began, for an answer whose line names no channel.
      const from = room;
      const answer = await sendOnce(
        { kind, body },
        (key) => api.say(kind, body, key),
        {
          read: loadAgain,
          lines: lines.get,
          isMine,
        },
        clock,
      );
      if (!answer.ok) return refusal(kind, answer);
      const line = answer.data;
      if (line && (line.channel ?? from) === room) {
        take(line);
      } else {
        // The line isn't added, as it belongs to another room or wasn't returned, but the wait
        // still applies. A line from another room calls for a complete reload, a missing one for a
        // plain read.
        waitAfter(kind);
        void load(line !== null);
      }
      return { taken: true };
    },
    hear(line) {
      // The player's own channel can carry messages of a room that isn't joined here, and those
      // are ignored.
      if (line.channel === joined && !closed) take(line);
    },
    pageLeft() {
      pageGone = true;
      void api.leave();
    },
    pageReturned() {
      pageGone = false;
      void load(true);
    },
    close() {
      // Set first, so handlers and answers that come later find the lobby closed. A read may still
      // merge its messages for a waiting `send`.
      closed = true;
      stopBeating();
      if (joined !== null) echo.leave(joined);
    },
  };

  function refusal(kind: Expression, { status, data, retryAfter }: ApiResult): LobbyAnswer {
    const { message, retryAfter: waitS } = fieldsOf(data);
    if (status !== TOO_MANY) {
      return { taken: false, messageKey: safeLocaleKey(message, "chat.sendFailed") };
    }
    // The message counts as taken and starts no wait; the read brings the lines up to date.
    if (message === REPEATING) {
      void load();
      return { taken: true, messageKey: REPEATING };
    }
    // The time in the response body takes precedence over the one in the request result. If both
    // are absent, no wait starts.
    startWait(kind, typeof waitS === "number" ? waitS : (retryAfter ?? 0));
    return { taken: false, messageKey: "chat.throttled" };
  }
}

const TOO_MANY = 429;
const REPEATING = "chat.errors.repeating";

import { isNumber } from "@/core/checks";
import type { Clock } from "@/core/clock";
import { isRecord } from "@/core/isRecord";
import { fieldsOf } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import type { ApiResult, apiRequest } from "@/core/requests/request";
import { hasText } from "@/i18n/translation";
import type { IntentAnswer } from "@/runtime/contract";
import type { GameMove } from "@/runtime/rules/state";
import type { ToastItem } from "@/ui/toasts/toastQueue";
import type { MatchFeed } from "./matchFeed";
import { type MoveRequest, readPush } from "./records";
import { errorMessageOf } from "./refusals";

interface MoveSetting {
  matchId: string;
  feed: Pick<MatchFeed, "deliver" | "resync">;
  hiddenInformation: boolean;
  /** What the player saw when they moved. */
  seen(): Pick<MoveRequest, "seq" | "round">;
  /** The move is illegal. `key` doesn't include the game's name. */
  onIllegal(key: string): void;
  /** The player has left or forfeited the match. */
  onWithdrawn(): void;
  notify(toast: ToastItem): void;
}

const FORFEITED = "matches.errors.forfeited_seat";

/** The messages by HTTP status, used if the server gives no reason that can be shown. */
const REFUSALS: Record<number, ToastItem> = {
  403: { icon: "board", messageKey: "matches.errors.forbidden" },
  409: { icon: "flag", messageKey: "matches.errors.finished" },
  503: { icon: "timer", messageKey: "matches.errors.busy" },
};
/** After this time, the board stops waiting for a response and tells the player itself. */
const AWAITED_MS = 4000;
export const NOT_SENT: ToastItem = {
  icon: "timer",
  tone: "danger",
  messageKey: "matches.errors.not_sent",
};

export function createMoveSubmitter(
  { matchId, feed, hiddenInformation, seen, onIllegal, onWithdrawn, notify }: MoveSetting,
  { clock, request }: { clock: Clock; request: typeof apiRequest },
): (intent: GameMove, commandSeq?: number) => Promise<IntentAnswer> {
  /** Aborted by the next move, to dismiss the message about the last one. */
  let last = new AbortController();

  return async (move, answers) => {
    last.abort();
    last = new AbortController();
    const { signal } = last;
    const sentAt = clock.now();
    const body: MoveRequest = { move, ...seen() };
    const path = `/matches/${pathSegment(matchId)}/moves`;
    // A closing page is hidden first. It cancels its requests, except those with `keepalive`.
    const answer = await request(path, { method: "POST", body, keepalive: document.hidden });
    if (answer.ok) {
      await takeAnswer(answer.data, answers);
      return "accepted";
    }
    const isLate = answers !== undefined && clock.now() - sentAt >= AWAITED_MS;
    return refuse(answer, signal.aborted || isLate ? null : signal);
  };

  async function takeAnswer(data: unknown, answers?: number): Promise<void> {
    const { state, seq, result, forfeited } = fieldsOf(data);
    if (isRecord(state) && isNumber(seq)) {
      const applied = feed.deliver(readPush(data), { authoritative: true, answers });
      if (!applied && hiddenInformation) await feed.resync(true);
    }
    const isOver = fieldsOf(result).finished === true;
    if (isOver) void feed.resync();
    if (forfeited === true) {
      if (!isOver) notify({ icon: "flag", messageKey: FORFEITED });
      onWithdrawn();
    }
  }

  /**
   * `until` dismisses the message. It's null if nobody waits for the response any more: then there
   * is no message.
   */
  function refuse({ status, data }: ApiResult, until: AbortSignal | null): IntentAnswer {
    if (status < 400 || (status >= 500 && status !== 503)) return "uncertain";
    if (status === 422 && isRecord(data) && typeof data.error === "string") {
      if (until) onIllegal(data.error.slice(data.error.indexOf(".") + 1));
      return "refused";
    }
    const message = errorMessageOf(data);
    if (status === 403 && message === FORFEITED) onWithdrawn();
    if (status === 409) void readAgain(feed, hiddenInformation);
    if (!until) return "refused";
    const toast = REFUSALS[status] ?? NOT_SENT;
    const reason = message && hasText(message) ? { messageKey: message } : {};
    notify({ ...toast, tone: "danger", ...reason, until });
    return "refused";
  }
}

/**
 * Reads the match again after a failed move. In games with hidden information, a forced `resync`
 * accepts the last private push as up to date. The server may have moved on since, so a plain one
 * follows.
 */
export async function readAgain(
  feed: Pick<MatchFeed, "resync">,
  hiddenInformation: boolean,
): ReturnType<MatchFeed["resync"]> {
  const outcome = await feed.resync(true);
  return hiddenInformation && outcome === "unchanged" ? feed.resync() : outcome;
}

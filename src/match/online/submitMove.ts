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
  /** What the player's last state said. */
  seen(): Pick<MoveRequest, "seq" | "round">;
  /** The rules refuse; the key is without the game's name. */
  onIllegal(key: string): void;
  /** The player has left this match, or has been put out of it. */
  onWithdrawn(): void;
  notify(toast: ToastItem): void;
}

const FORFEITED = "matches.errors.forfeited_seat";

/** What a refusal with this status says when the server gives no reason that has a text. */
const REFUSALS: Record<number, ToastItem> = {
  403: { icon: "board", messageKey: "matches.errors.forbidden" },
  409: { icon: "flag", messageKey: "matches.errors.finished" },
  503: { icon: "timer", messageKey: "matches.errors.busy" },
};
/** A table waits no longer for the answer to a command: then it has said that by itself. */
const AWAITED_MS = 4000;
export const NOT_SENT: ToastItem = {
  icon: "timer",
  tone: "danger",
  messageKey: "matches.errors.not_sent",
};

/** Takes a player's moves to the server, and sorts what it answers. */
export function createMoveSubmitter(
  { matchId, feed, hiddenInformation, seen, onIllegal, onWithdrawn, notify }: MoveSetting,
  { clock, request }: { clock: Clock; request: typeof apiRequest },
): (intent: GameMove, commandSeq?: number) => Promise<IntentAnswer> {
  /** Ends what was said of the last move, as soon as there is another. */
  let last = new AbortController();

  return async (move, answers) => {
    last.abort();
    last = new AbortController();
    const { signal } = last;
    const sentAt = clock.now();
    const body: MoveRequest = { move, ...seen() };
    const path = `/matches/${pathSegment(matchId)}/moves`;
    const answer = await request(path, { method: "POST", body });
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

  /** `until`: when what is said of it ends; null once nobody awaits it any more. */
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
 * Reads the table again after a move came to nothing. Where hands are hidden, the feed takes a view
 * that was pushed for a fresh one; but the server may have moved on since.
 */
export async function readAgain(
  feed: Pick<MatchFeed, "resync">,
  hiddenInformation: boolean,
): ReturnType<MatchFeed["resync"]> {
  const outcome = await feed.resync(true);
  return hiddenInformation && outcome === "unchanged" ? feed.resync() : outcome;
}

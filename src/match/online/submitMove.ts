import { isRecord } from "@/core/isRecord";
import { pathSegment } from "@/core/requests/pathSegment";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { hasText } from "@/i18n/translation";
import type { IntentAnswer } from "@/runtime/contract";
import type { GameMove } from "@/runtime/rules/state";
import type { ToastItem } from "@/ui/toasts/toastQueue";
import type { MatchFeed } from "./matchFeed";
import type { MoveRequest, StatePush } from "./records";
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

interface MoveAnswer extends StatePush {
  result?: { finished?: boolean };
  forfeited?: boolean;
}

const FORFEITED = "matches.errors.forfeited_seat";

/** What a refusal with this status says when the server gives no reason that has a text. */
const REFUSALS: Record<number, Omit<ToastItem, "messageKey"> & { fallback: string }> = {
  403: { icon: "board", fallback: "matches.errors.forbidden" },
  409: { icon: "flag", fallback: "matches.errors.finished" },
  503: { icon: "timer", fallback: "matches.errors.busy" },
};
const NOT_SENT = { icon: "timer", fallback: "matches.errors.not_sent" } as const;

/** Takes a player's moves to the server, and sorts what it answers. */
export function createMoveSubmitter(
  { matchId, feed, hiddenInformation, seen, onIllegal, onWithdrawn, notify }: MoveSetting,
  request: typeof apiRequest = apiRequest,
): (intent: GameMove, commandSeq?: number) => Promise<IntentAnswer> {
  return async (move, answers) => {
    const body: MoveRequest = { move, ...seen() };
    const path = `/matches/${pathSegment(matchId)}/moves`;
    const answer = await request<MoveAnswer>(path, { method: "POST", body });
    if (answer.ok) {
      await takeAnswer(answer.data, answers);
      return "accepted";
    }
    return refuse(answer);
  };

  async function takeAnswer(data: MoveAnswer | null, answers?: number): Promise<void> {
    if (!data) return;
    const { state, seq, result, forfeited } = data;
    if (isRecord(state) && typeof seq === "number") {
      const applied = feed.deliver(data, { authoritative: true, answers });
      if (!applied && hiddenInformation) await feed.resync(true);
    }
    if (result?.finished === true) void feed.resync();
    if (forfeited === true) {
      notify({ icon: "flag", messageKey: FORFEITED });
      onWithdrawn();
    }
  }

  function refuse({ status, data }: ApiResult): IntentAnswer {
    if (status < 400 || (status >= 500 && status !== 503)) return "uncertain";
    if (status === 422 && isRecord(data) && typeof data.error === "string") {
      onIllegal(data.error.slice(data.error.indexOf(".") + 1));
      return "refused";
    }
    const message = errorMessageOf(data);
    if (status === 403 && message === FORFEITED) onWithdrawn();
    if (status === 409) void readAgain(feed, hiddenInformation);
    const { icon, fallback } = REFUSALS[status] ?? NOT_SENT;
    const messageKey = message && hasText(message) ? message : fallback;
    notify({ icon, tone: "danger", messageKey });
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

/*
 * Shows the state of a rematch after a match, with the actions that fit it. An open offer, from
 * either side, gets a countdown and the buttons to accept, decline or cancel. Otherwise the player
 * may ask again or look for someone else, as far as the parent passes those callbacks. The phase
 * and the requests belong to the parent, and the panel itself only keeps the length of the
 * countdown bar.
 */
import { isolateText } from "@/core/format";
import "./rematch.css";
import { type ReactNode, useEffect, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { useClockTicks } from "@/ui/foundations/useClockTicks";
import { Icon } from "@/ui/icons/Icon";
import { useResultPanel } from "../../shell/result/resultPanelContext";
import type { RematchPhase } from "./rematchOffers";

interface RematchPanelProps {
  opponent: { name: string } | null;
  phase: RematchPhase;
  busy: boolean;
  onAccept: () => void;
  onDecline: () => void;
  onPlayAgain?: () => void;
  onFindNew?: () => void;
}

const URGENT_SECONDS = 5;

/** Whether the panel is the primary action after a match. */
export function resultIsPrimary(phase: RematchPhase, canPlayAgain: boolean): boolean {
  // An open offer counts even if `canPlayAgain` is false, because it needs an answer.
  return isOpen(phase) || (canPlayAgain && mayAsk(phase));
}

/**
 * The type predicate lets callers read `until`, which only these two phases need to have.
 */
const isOpen = (phase: RematchPhase): phase is Extract<RematchPhase, { until: number }> =>
  phase.kind === "offered" || phase.kind === "incoming";

/** An opponent who has just declined isn't asked again. */
const mayAsk = (phase: RematchPhase) =>
  phase.kind === "idle" || (phase.kind === "over" && phase.reason !== "declined");

export function RematchPanel({
  opponent,
  phase,
  busy,
  onAccept,
  onDecline,
  onPlayAgain,
  onFindNew,
}: RematchPanelProps) {
  const { t } = useTranslation();
  const offline = useOffline();
  const { reveal } = useResultPanel();
  const { kind } = phase;
  // Brings the panel into view when the opponent makes an offer. Only `kind` is watched, so a new
  // end time for the same offer doesn't reveal it again.
  useEffect(() => {
    if (kind === "incoming") reveal();
  }, [kind, reveal]);

  // Limited to open offers, because in the other phases the play-again button already says that
  // it's sending.
  const isSending = busy && isOpen(phase);
  // Without an opponent there is no name to insert, so the status line stays empty.
  const key = opponent && (isSending ? "rematch.sending" : statusKeyOf(phase));
  return (
    <div className="game-result__next" data-testid="rematch">
      <p role="status" className="rematch-status">
        {key && t(key, { name: isolateText(opponent.name) })}
      </p>
      {isOpen(phase) && (
        <Countdown until={phase.until}>
          {(seconds) =>
            kind === "incoming" ? (
              <>
                <Button size="lg" block disabled={busy || offline} onClick={onAccept}>
                  {t("rematch.accept")} {seconds}
                </Button>
                <Button variant="ghost" block disabled={busy} onClick={onDecline}>
                  {t("rematch.decline")}
                </Button>
              </>
            ) : (
              <Button variant="ghost" block disabled={busy} onClick={onDecline}>
                {t("rematch.cancel")} {seconds}
              </Button>
            )
          }
        </Countdown>
      )}
      {mayAsk(phase) && onPlayAgain && (
        <Button
          size="lg"
          block
          icon={<Icon name={opponent ? "replay" : "search"} />}
          busy={busy}
          disabled={offline}
          onClick={onPlayAgain}
        >
          {t(`rematch.${busy ? "sending" : opponent ? "playAgain" : "findNew"}`)}
        </Button>
      )}
      {!isOpen(phase) && opponent && onFindNew && (
        <Button variant="neutral" block disabled={busy || offline} onClick={onFindNew}>
          {t("rematch.newOpponent")}
        </Button>
      )}
    </div>
  );
}

/**
 * The returned keys must exist among the translations. Reasons and kinds are inserted as they are,
 * so `declined` leads to `rematch.declined`, and a new one needs a text of its own.
 */
function statusKeyOf(phase: RematchPhase): string | null {
  switch (phase.kind) {
    case "idle":
      return null;
    case "offered":
      return "rematch.waiting";
    case "over":
      return `rematch.${phase.reason}`;
    default:
      return `rematch.${phase.kind}`;
  }
}

interface CountdownProps {
  /** Epoch milliseconds. */
  until: number;
  children: (seconds: ReactNode) => ReactNode;
}

function Countdown({ until, children }: CountdownProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // Rounds up, so 4,200 ms are shown as 5 and already count as urgent, and 0 appears only when no
  // time is left.
  const left = Math.ceil(useClockTicks(until) / 1000);
  // The bar's full length is the time left when this end time was first seen. With a span of 20, 5
  // seconds left give a scale of 0.25. The minimum of 1 prevents a division by zero.
  const [{ span, of }, setSpan] = useState({ span: Math.max(1, left), of: until });
  // Sets state while rendering, so React renders again before showing a bar with the old span. The
  // condition is false after that, since the new span is at least `left`, which prevents an
  // endless loop.
  if (of !== until || left > span) setSpan({ span: Math.max(1, left), of: until });
  return (
    <>
      <div
        role="timer"
        aria-label={t("rematch.countdown")}
        className={joinClasses("rematch-time", left <= URGENT_SECONDS && "rematch-time--urgent")}
      >
        <span style={{ scale: `${Math.min(1, left / span)} 1` }} />
        <span className="sr-only">{format(left)}</span>
      </div>
      {children(<bdi className="rematch-seconds">{format(left)}</bdi>)}
    </>
  );
}

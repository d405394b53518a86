/*
 * Shows a support request as a conversation: the player's message, then the team's reply or a
 * bubble that waits for it. The waiting bubble fetches the ticket again on demand and passes it to
 * `onUpdate`; the thread changes when the parent hands the new ticket back down. The status badge
 * is also used by the history list.
 */
import { useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import type { Tone } from "@/ui/foundations/tones";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { Toast } from "@/ui/toasts/Toast";
import { type SupportTicket, supportApi } from "./support";
import { useTicketTime } from "./useTicketTime";

interface SupportTicketThreadProps {
  ticket: SupportTicket;
  /** Needed if there is no heading with the subject. */
  showSubject?: boolean;
  /**
   * The thread keeps no copy of the ticket, so the parent must store the new one for a reply to
   * become visible.
   */
  onUpdate: (ticket: SupportTicket) => void;
}

/** A support request and its reply. */
export function SupportTicketThread({
  ticket,
  showSubject = false,
  onUpdate,
}: SupportTicketThreadProps) {
  const { t } = useTranslation();
  const timeOf = useTicketTime();
  // `resolution` takes precedence over `status`: a reply is shown whatever the status is. Without
  // one, the waiting bubble appears just for "open", so a resolved ticket without a reply text
  // ends after the player's message.
  const { topic, subject, message, status, resolution, createdAt, handledAt } = ticket;
  // A game request may have no message; then its subject "Hokm" becomes the body. The heading is
  // skipped if the body already starts with the subject, which also avoids repeating "Louder dice"
  // above the feedback it was taken from.
  const body = message || subject;
  return (
    <>
      <div className="flex flex-wrap gap-2">
        <Badge>{t(`support.topics.${topic}`)}</Badge>
        <TicketStatusBadge status={status} />
      </div>
      <div className="ds-support-thread" aria-live="polite">
        <div className="ds-support-bubble ds-support-bubble--mine">
          {showSubject && !body.startsWith(subject) && <strong dir="auto">{subject}</strong>}
          <p dir="auto" className="whitespace-pre-wrap">
            {body}
          </p>
          <span className="ds-support-bubble__time">{timeOf(createdAt)}</span>
        </div>
        {resolution ? (
          <div className="ds-support-bubble ds-support-bubble--team">
            <span className="ds-support-bubble__from">{t("support.reply")}</span>
            <p dir="auto" className="whitespace-pre-wrap">
              {resolution}
            </p>
            <span className="ds-support-bubble__time">{timeOf(handledAt)}</span>
          </div>
        ) : (
          status === "open" && <AwaitedReply id={ticket.id} onUpdate={onUpdate} />
        )}
      </div>
    </>
  );
}

/**
 * Disappears from the thread as soon as the updated ticket has a reply or is no longer open.
 */
function AwaitedReply({
  id,
  onUpdate,
}: { id: string } & Pick<SupportTicketThreadProps, "onUpdate">) {
  const { t } = useTranslation();
  const offline = useOffline();
  // One value instead of separate flags, so a new attempt also removes the toast of the last
  // failure.
  const [state, setState] = useState<"idle" | "busy" | "failed">("idle");

  async function refresh(): Promise<void> {
    setState("busy");
    const { ok, data } = await supportApi.show(id);
    // An answer without data counts as failed too, because there would be no ticket to pass on.
    // The old ticket then stays on screen and the button can be pressed again.
    setState(ok && data ? "idle" : "failed");
    if (ok && data) onUpdate(data);
  }

  return (
    <div className="ds-support-bubble ds-support-bubble--team ds-support-bubble--waiting">
      <span className="ds-support-bubble__from">{t("support.reply")}</span>
      <p>{t("support.awaitingReply")}</p>
      <Button
        variant="ghost"
        size="sm"
        icon={<Icon name="refresh" size="sm" />}
        busy={state === "busy"}
        disabled={offline}
        onClick={() => void refresh()}
      >
        {t("support.center.refresh")}
      </Button>
      {state === "failed" && <Toast icon="refresh" messageKey="support.center.refreshFailed" />}
      {offline && <p role="status">{t("support.center.refreshOffline")}</p>}
    </div>
  );
}

/**
 * Partial on purpose of the lookup below: a status without an entry gets the neutral tone.
 */
const STATUS_TONES: Partial<Record<SupportTicket["status"], Tone>> = {
  open: "info",
  resolved: "success",
};

export function TicketStatusBadge({ status }: Pick<SupportTicket, "status">) {
  const { t } = useTranslation();
  return <Badge tone={STATUS_TONES[status] ?? "neutral"}>{t(`support.status.${status}`)}</Badge>;
}

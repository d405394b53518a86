/*
 * Confirms a sent request, with a different message for members and guests. Members also see the
 * request as a thread and, if `onHistory` is given, a button to all their requests.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Illustration } from "@/ui/surfaces/Illustration";
import { SupportTicketThread } from "./SupportTicketThread";
import type { SupportTicket } from "./support";

interface SupportSentViewProps {
  /** Null for guests, who can't get a reply. */
  ticket: SupportTicket | null;
  /**
   * Called by the thread with a refreshed ticket. The parent has to pass that ticket back in as
   * `ticket`, or the reply won't appear.
   */
  onUpdate: (ticket: SupportTicket) => void;
  /** Undefined for guests. */
  onHistory?: () => void;
}

/** Confirms that a request was sent. */
export function SupportSentView({ ticket, onUpdate, onHistory }: SupportSentViewProps) {
  const { t } = useTranslation();
  return (
    <>
      <div role="status" className="ds-support-done">
        <Illustration name="toastMailCheck" icon="mailCheck" className="ds-pop" />
        <p>{t(ticket ? "support.center.memberSent" : "support.center.guestSent")}</p>
      </div>
      {ticket && <SupportTicketThread ticket={ticket} showSubject onUpdate={onUpdate} />}
      {ticket && onHistory && (
        <Button variant="ghost" block onClick={onHistory}>
          {t("support.center.allRequests")}
        </Button>
      )}
    </>
  );
}

/*
 * Shows the loading, failed, empty or filled state of the request list, derived from `tickets` and
 * `failed` together. The parent does the loading and owns both values; this component just reports
 * retry, open and write back to it.
 */
import { joinForLocale } from "@/core/joinForLocale";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { NavRow } from "@/ui/navigation/NavRow";
import { CardList } from "@/ui/surfaces/CardList";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { Toast } from "@/ui/toasts/Toast";
import { TicketStatusBadge } from "./SupportTicketThread";
import { SupportTopicArt } from "./SupportTopicArt";
import type { SupportTicket } from "./support";
import { useTicketTime } from "./useTicketTime";

interface SupportHistoryListProps {
  /** Null until loaded. */
  tickets: readonly SupportTicket[] | null;
  /**
   * Independent of `tickets`. If it is true while they are null, the toast replaces the skeleton;
   * if tickets are already there, the toast appears above them and they stay usable.
   */
  failed: boolean;
  onRetry: () => void;
  /**
   * Gets the whole ticket rather than its id, so the parent can show it without looking it up.
   */
  onOpen: (ticket: SupportTicket) => void;
  /** Undefined if no new request can be written. */
  onWrite?: () => void;
}

/** The player's support requests. */
export function SupportHistoryList({
  tickets,
  failed,
  onRetry,
  onOpen,
  onWrite,
}: SupportHistoryListProps) {
  // The language is needed besides `t` because topic and date are joined into one description by
  // its rules. The subject is the player's own text and may run in the other direction, hence the
  // `bdi` around it.
  const { t, language } = useTranslation();
  const timeOf = useTicketTime();
  return (
    <>
      {failed && <Toast icon="mail" messageKey="support.center.historyFailed" onRetry={onRetry} />}
      {!tickets && !failed && <ListSkeleton rows={2} />}
      {tickets?.length === 0 && (
        <EmptyState
          artwork="supportHistory"
          icon="mail"
          title={t("support.center.noTicketsTitle")}
          action={
            onWrite && (
              <Button variant="info" icon={<Icon name="mail" size="sm" />} onClick={onWrite}>
                {t("support.center.contact")}
              </Button>
            )
          }
        >
          {t("support.center.noTickets")}
        </EmptyState>
      )}
      {tickets && tickets.length > 0 && (
        <CardList>
          {tickets.map((ticket) => (
            <NavRow
              key={ticket.id}
              icon={<SupportTopicArt size="fill" subject={ticket.topic} />}
              label={<bdi>{ticket.subject}</bdi>}
              description={joinForLocale(language, [
                t(`support.topics.${ticket.topic}`),
                timeOf(ticket.createdAt),
              ])}
              meta={<TicketStatusBadge status={ticket.status} />}
              onClick={() => onOpen(ticket)}
            />
          ))}
        </CardList>
      )}
    </>
  );
}

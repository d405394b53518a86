/*
 * Shows the player's notifications and lets them mark one or all as read. `useNotifications` holds
 * the list and sends the changes, while the number of unread ones that other screens show lives in
 * the pending module. `saveRead` keeps the two in step for both ways of marking. Opening a row
 * marks it without a message, whereas marking all ends in a toast.
 */
import { useNotifications } from "@/account/inbox/useNotifications";
import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { notePending, refreshPending } from "@/social/pending/pending";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { CardList } from "@/ui/surfaces/CardList";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RetryState } from "@/ui/surfaces/RetryState";
import { useToast } from "@/ui/toasts/useToast";
import { NotificationRow } from "./NotificationRow";

/** `/notifications` */
export default function NotificationsPage() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const goBack = useGoBack(paths.home);
  const pushToast = useToast();
  const inbox = useNotifications({ live: true });
  const { items, unread, more, failed, loadingMore } = inbox;

  /** Updates the header's number at once, and reloads it when the server has saved the change. */
  async function saveRead(left: number, marking: Promise<boolean | null>): Promise<boolean | null> {
    notePending({ unread: left });
    const isSaved = await marking;
    refreshPending(["unread"]);
    return isSaved;
  }

  async function markAll(): Promise<void> {
    const isSaved = await saveRead(0, inbox.markAllRead());
    // Null is neither success nor failure, so no toast appears.
    if (isSaved === null) return;
    pushToast({
      icon: "checkAll",
      messageKey: isSaved ? "notifications.allRead" : "notifications.markAllFailed",
      tone: isSaved ? "success" : "danger",
    });
  }

  // An error and a list can show together, so a failed load doesn't take away the items already
  // there. The skeleton needs both to be missing. The empty state also waits until there is
  // nothing more to load, because an empty list with `more` set may still grow.
  return (
    <PlayerPage pattern="notifications">
      <PageHeading
        emblem={<Illustration name="notifications" icon="bell" size="fill" className="size-10" />}
        title={t("notifications.title")}
        description={unread > 0 && t("notifications.unreadCount", { count: unread })}
        actions={<IconButton icon="arrowPrev" label={t("common.back")} onClick={goBack} />}
      />
      {unread > 0 && (
        <Button variant="ghost" icon={<Icon name="checkAll" size="sm" />} onClick={markAll}>
          {t("notifications.markAll")}
        </Button>
      )}
      {failed && <RetryState message={t("notifications.loadFailed")} onRetry={inbox.refresh} />}
      {!items && !failed && <ListSkeleton rows={4} />}
      {items?.length === 0 && !more && (
        <EmptyState
          icon="bellOff"
          title={t("notifications.empty")}
          action={
            <Button onClick={() => navigate(paths.friends)}>
              {t("notifications.emptyAction")}
            </Button>
          }
        >
          {t("notifications.emptyHint")}
        </EmptyState>
      )}
      {items && items.length > 0 && (
        <CardList>
          <ul className="divide-y divide-ds-line">
            {items.map((item) => (
              <NotificationRow
                key={item.id}
                item={item}
                onRead={() => void saveRead(unread - 1, inbox.markRead(item.id))}
              />
            ))}
          </ul>
        </CardList>
      )}
      {more && (
        <Button variant="ghost" block disabled={loadingMore} onClick={inbox.loadMore}>
          {t(loadingMore ? "common.loading" : "notifications.more")}
        </Button>
      )}
    </PlayerPage>
  );
}

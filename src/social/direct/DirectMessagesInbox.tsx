/*
 * Lists the player's conversations, each row showing the partner, the last message and the unread
 * count. `useConversations` supplies the list and its loading state; the page turns these into a
 * skeleton, an error with retry, an empty hint or the rows. A row leads to two places: the avatar
 * opens the partner's profile, and the rest opens the conversation.
 */
import "./direct.css";
import { paths } from "@/catalog/paths";
import { useOfflineHold } from "@/core/update/foregroundHold";
import { useRelativeTime } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { Avatar } from "@/ui/avatars/Avatar";
import { TaggedName } from "@/ui/avatars/TaggedName";
import { IconButton } from "@/ui/buttons/IconButton";
import { Pressable } from "@/ui/buttons/Pressable";
import { useCountText } from "@/ui/foundations/useCountText";
import { Badge } from "@/ui/surfaces/Badge";
import { CardList } from "@/ui/surfaces/CardList";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RetryState } from "@/ui/surfaces/RetryState";
import { PlayerProfileLink } from "../friends/PlayerProfileLink";
import { useOpenPlayerProfile } from "../friends/useOpenPlayerProfile";
import type { DirectConversation } from "./directMessages";
import { useConversations } from "./useConversations";

/** `/dm`: the player's conversations. */
export default function DirectMessagesInbox() {
  const { t } = useTranslation();
  const goBack = useGoBack();
  const { conversations, loading, failed, reload } = useConversations();
  // The hold is requested only once the list has loaded without failure. Its result switches the
  // subtitle, which has the status role so that screen readers announce the change.
  const offline = useOfflineHold(!loading && !failed);
  // The states aren't exclusive: rows appear whenever there are conversations, even beside the
  // skeleton or the error, so a reload needn't hide what is already known. The empty hint waits
  // for a finished, successful load, because an empty list proves nothing before that.
  return (
    <PlayerPage pattern="messages">
      <PageHeading
        emblem={
          <Illustration name="invitation" icon="mailQuestion" size="fill" className="size-10" />
        }
        title={t("chat.dm.title")}
        description={
          <span role="status">{t(offline ? "chat.dm.offline" : "chat.dm.subtitle")}</span>
        }
        actions={<IconButton icon="arrowPrev" label={t("common.back")} onClick={goBack} />}
      />
      {failed && <RetryState message={t("chat.errors.loadFailed")} onRetry={reload} />}
      {loading && <ListSkeleton rows={3} />}
      {!loading && !failed && conversations.length === 0 && (
        <EmptyState icon="chat" tone="info" title={t("chat.dm.empty")}>
          {t("chat.dm.emptyHint")}
        </EmptyState>
      )}
      {conversations.length > 0 && (
        <CardList>
          <ul className="divide-y divide-ds-line">
            {conversations.map((conversation) => (
              <ConversationRow key={conversation.partner.publicId} conversation={conversation} />
            ))}
          </ul>
        </CardList>
      )}
      <p className="text-center text-ds-muted text-ds-xs">{t("chat.dm.privacyNote")}</p>
    </PlayerPage>
  );
}

/**
 * Limit passed for the badge only; the row's label for screen readers gets the full count.
 */
const MAX_COUNTED = 99;

function ConversationRow({ conversation }: { conversation: DirectConversation }) {
  const { partner, last, unread } = conversation;
  const { publicId, name, appearance } = partner;
  const { t } = useTranslation();
  const ago = useRelativeTime();
  const countText = useCountText();
  const navigate = useAppNavigate();
  const openProfile = useOpenPlayerProfile();
  // A sticker is previewed with a translated text instead of its body. Without a last message this
  // is undefined and the preview stays empty; the "mine" wording is also skipped then, as it needs
  // a text to wrap.
  const said = last?.kind === "sticker" ? t("chat.dm.previewSticker") : last?.body;

  // The time is shown only for a positive `last.at`, so a zero doesn't appear as a date long ago.
  // `bdi` keeps a message in one writing direction from reordering the text around it. The badge
  // tests `unread > 0` because a bare `unread &&` would print the 0.
  return (
    <li className="ds-inbox-row">
      <PlayerProfileLink publicId={publicId} name={name} onOpen={openProfile}>
        <Avatar
          url={partner.avatarUrl}
          avatar={partner.avatar}
          appearance={appearance}
          mark={partner}
          className="size-11"
        />
      </PlayerProfileLink>
      <Pressable
        scale="control"
        label={
          unread > 0 ? t("chat.dm.rowUnread", { name, count: unread }) : t("chat.dm.row", { name })
        }
        className="ds-inbox-row__thread"
        onClick={() => navigate(paths.directMessages(publicId))}
      >
        <span className="ds-inbox-row__line">
          <TaggedName player={partner} className="truncate font-extrabold">
            {name}
          </TaggedName>
          {last && last.at > 0 && (
            <span className="shrink-0 text-ds-2xs text-ds-muted">{ago(last.at)}</span>
          )}
        </span>
        <span className="ds-inbox-row__line text-ds-sm">
          <bdi className={unread > 0 ? "truncate font-bold" : "truncate text-ds-muted"}>
            {said && last?.mine ? t("chat.dm.previewMine", { text: said }) : said}
          </bdi>
          {unread > 0 && (
            <Badge tone="danger" size="sm" dir="ltr">
              {countText(unread, MAX_COUNTED)}
            </Badge>
          )}
        </span>
      </Pressable>
    </li>
  );
}

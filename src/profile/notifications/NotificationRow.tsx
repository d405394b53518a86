/*
 * Renders one notification as a row with two separate targets: the person's avatar opens their
 * profile, and the sentence opens the path that belongs to the notification's type. Both go
 * through `opening`, so either one marks an unread row as read. Without a person, a picture chosen
 * by type takes the avatar's place and can't be pressed.
 */
import "./notifications.css";
import { type Notification, sentenceOf } from "@/account/inbox/notification";
import { useGames } from "@/catalog/online/useGames";
import { useLanguage, useRelativeTime } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { PlayerProfileLink } from "@/social/friends/PlayerProfileLink";
import { useOpenPlayerProfile } from "@/social/friends/useOpenPlayerProfile";
import { Avatar } from "@/ui/avatars/Avatar";
import { Pressable } from "@/ui/buttons/Pressable";
import { Illustration } from "@/ui/surfaces/Illustration";
import { artworkOf, pathOf } from "./notificationLooks";

interface NotificationRowProps {
  item: Notification;
  /** Called when an unread notification is opened. */
  onRead: () => void;
}

export function NotificationRow({ item, onRead }: NotificationRowProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const navigate = useAppNavigate();
  const openProfile = useOpenPlayerProfile();
  const ago = useRelativeTime();
  const { byId } = useGames();
  const { read, at, payload } = item;
  const { user } = payload;
  // Undefined for a game that the list doesn't hold, for example before it has loaded.
  // `sentenceOf` has to cope with that.
  const titleOf = (gameId: string) => byId.get(gameId)?.names[language];
  const text = sentenceOf(item, { t, language, titleOf });

  /** Opens immediately, without waiting for the server. */
  const opening = (open: () => void) => () => {
    if (!read) onRead();
    open();
  };

  // `data-unread` becomes undefined for read rows because React would write false into a data
  // attribute as the text "false", and the attribute would still be there. The dot is hidden from
  // screen readers, so the label says that the row is unread.
  return (
    <li className="notification" data-unread={!read || undefined}>
      {user ? (
        <PlayerProfileLink
          publicId={user.publicId}
          name={user.name || t("common.unknownPlayer")}
          onOpen={(publicId) => opening(() => openProfile(publicId))()}
        >
          <Avatar
            url={user.avatarUrl}
            avatar={user.avatar}
            appearance={user.appearance}
            mark={user}
            className="size-11"
          />
        </PlayerProfileLink>
      ) : (
        <Illustration name={artworkOf(item)} icon="bell" size="fill" className="size-11" />
      )}
      <Pressable
        scale="control"
        label={read ? text : t("notifications.unreadRow", { text })}
        className="notification__text"
        onClick={opening(() => navigate(pathOf(item)))}
      >
        <span className="notification__sentence">{text}</span>
        {at !== null && <span className="text-ds-2xs text-ds-muted">{ago(at)}</span>}
      </Pressable>
      {!read && <span className="notification__dot" aria-hidden="true" />}
    </li>
  );
}

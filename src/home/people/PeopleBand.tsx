import "./peopleBand.css";
import { paths } from "@/catalog/paths";
import type { PlayerCard } from "@/domain/people";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useOpenChatDrawer } from "@/social/chat/chatDrawer";
import { PlayerProfileLink } from "@/social/friends/PlayerProfileLink";
import { useOpenPlayerProfile } from "@/social/friends/useOpenPlayerProfile";
import { refreshPending, usePending } from "@/social/pending/pending";
import { Picture } from "@/ui/artwork/Picture";
import { useArtwork } from "@/ui/artwork/useArtwork";
import { Avatar } from "@/ui/avatars/Avatar";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { Button } from "@/ui/buttons/Button";
import { Pressable } from "@/ui/buttons/Pressable";
import { useCountText } from "@/ui/foundations/useCountText";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { Illustration } from "@/ui/surfaces/Illustration";
import { PageSection } from "@/ui/surfaces/PageSection";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { Skeleton } from "@/ui/surfaces/Skeleton";

const FRIEND_RAIL_MAX = 8;
const MAX_COUNTED = 99;

/** Friends who are online, with links to chats and parties. */
export function PeopleBand() {
  const { t } = useTranslation();
  const { status, friendsTotal, friendsOnline, onlineFriends, unreadConversations } = usePending();
  const isReady = status.friends === "ready";
  const knowsNobody = isReady && friendsTotal === 0 && unreadConversations === 0;
  return (
    <PageSection
      title={t("landing.peopleTitle")}
      description={
        isReady && friendsOnline > 0 && t("landing.friendsOnline", { count: friendsOnline })
      }
    >
      {status.friends === "failed" && (
        <RetryLine
          message={t("landing.friendsFailed")}
          onRetry={() => refreshPending(["friends"])}
        />
      )}
      {status.friends === "loading" && <FacesSkeleton />}
      {knowsNobody && <LoungeInvitation />}
      {isReady && !knowsNobody && (
        <>
          {friendsTotal > 0 && friendsOnline === 0 && (
            <p className="text-ds-muted text-ds-sm">{t("landing.friendsNoneOnline")}</p>
          )}
          <Faces friends={onlineFriends.slice(0, FRIEND_RAIL_MAX)} />
        </>
      )}
      <Doors unread={unreadConversations} />
    </PageSection>
  );
}

/** For players without friends. */
function LoungeInvitation() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const openChat = useOpenChatDrawer();
  return (
    <EmptyState
      illustration={<LoungeDoor />}
      title={t("landing.joinLounge")}
      action={
        <div className="flex flex-wrap justify-center gap-2">
          <Button aria-label={t("landing.openGlobalChat")} onClick={() => openChat("global")}>
            {t("landing.loungeDoor")}
          </Button>
          <Button variant="ghost" onClick={() => navigate(paths.friends)}>
            {t("landing.findByCode")}
          </Button>
        </div>
      }
    >
      {t("landing.noFriendsHint")}
    </EmptyState>
  );
}

/** Has a fixed size, so that nothing moves when the picture loads. */
function LoungeDoor() {
  const src = useArtwork("loungeDoor");
  return (
    <span className="ds-people__lounge">
      {src !== undefined && (
        <Picture
          src={src}
          width={960}
          height={570}
          loading="lazy"
          fallback={<Illustration name="chat" icon="chat" />}
        />
      )}
    </span>
  );
}

function Faces({ friends }: { friends: readonly PlayerCard[] }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const openProfile = useOpenPlayerProfile();
  return (
    <ul className="ds-people">
      {friends.map((friend) => (
        <li key={friend.publicId}>
          <PlayerProfileLink
            publicId={friend.publicId}
            name={friend.name}
            className="ds-people__friend"
            onOpen={openProfile}
          >
            <span className="ds-people__face ds-people__face--here">
              <Avatar
                url={friend.avatarUrl}
                avatar={friend.avatar}
                appearance={friend.appearance}
                mark={friend}
                className="size-14"
              />
            </span>
            <PlayerName appearance={friend.appearance} className="ds-people__name">
              {friend.name}
            </PlayerName>
          </PlayerProfileLink>
        </li>
      ))}
      <li>
        <Pressable
          scale="control"
          label={t("landing.allFriends")}
          className="ds-people__friend"
          onClick={() => navigate(paths.friends)}
        >
          <span className="ds-people__face ds-people__face--all">
            <Icon name="friends" />
          </span>
          <span className="ds-people__name">{t("landing.allShort")}</span>
        </Pressable>
      </li>
    </ul>
  );
}

function Doors({ unread }: { unread: number }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const countText = useCountText();
  const messages = t("landing.messagesShort");
  return (
    <div className="grid grid-cols-2 gap-2">
      <Button
        variant="neutral"
        icon={<Icon name="mail" size="sm" />}
        aria-label={
          unread > 0 ? `${messages}: ${t("landing.unreadDirect", { count: unread })}` : undefined
        }
        onClick={() => navigate(paths.directInbox)}
      >
        {messages}
        {unread > 0 && (
          <Badge tone="danger" size="sm">
            {countText(unread, MAX_COUNTED)}
          </Badge>
        )}
      </Button>
      <Button
        variant="neutral"
        icon={<Icon name="party" size="sm" />}
        onClick={() => navigate(paths.party)}
      >
        {t("landing.partyTitle")}
      </Button>
    </div>
  );
}

const PLACEHOLDERS = [1, 2, 3, 4];

function FacesSkeleton() {
  return (
    <div className="ds-people" aria-hidden="true">
      {PLACEHOLDERS.map((place) => (
        <span key={place} className="ds-people__friend">
          <Skeleton className="size-14 rounded-(--ds-radius-portrait)" />
          <span className="ds-people__name"> </span>
        </span>
      ))}
    </div>
  );
}

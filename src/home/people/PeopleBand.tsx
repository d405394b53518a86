import "./peopleBand.css";
import { paths } from "@/catalog/paths";
import type { PlayerCard } from "@/core/people";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useFriends } from "@/social/friends/useFriends";
import { Avatar } from "@/ui/avatars/Avatar";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { PageSection } from "@/ui/surfaces/PageSection";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { Skeleton } from "@/ui/surfaces/Skeleton";

const FRIEND_RAIL_MAX = 8;

/** Which friends are here now, and the way to sit down with them. */
export function PeopleBand() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { overview, failed, refresh } = useFriends({ live: true });
  const friends = overview?.friends ?? [];
  const online = friends.filter((friend) => friend.online);

  function news(): string {
    if (online.length > 0) return t("landing.friendsOnline", { count: online.length });
    return t(friends.length > 0 ? "landing.friendsNoneOnline" : "landing.noFriendsHint");
  }
  return (
    <PageSection title={t("landing.peopleTitle")} description={overview && news()}>
      {!overview && failed && (
        <RetryLine message={t("landing.friendsFailed")} onRetry={() => void refresh()} />
      )}
      {!overview && !failed && <FacesSkeleton />}
      {online.length > 0 && <Faces friends={online.slice(0, FRIEND_RAIL_MAX)} />}
      <ActionRow
        tone="special"
        icon={<Icon name="party" />}
        label={t("landing.partyTitle")}
        description={t("landing.partyHint")}
        onClick={() => navigate(paths.party)}
      />
    </PageSection>
  );
}

function Faces({ friends }: { friends: readonly PlayerCard[] }) {
  return (
    <ul className="ds-people">
      {friends.map((friend) => (
        <li key={friend.publicId} className="ds-people__friend">
          <span className="ds-people__face">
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
        </li>
      ))}
    </ul>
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

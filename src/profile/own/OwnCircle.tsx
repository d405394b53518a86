/*
 * Lists the player's social places and, in a card of its own, the settings. Each place is plain
 * data that `PlaceRow` turns into a row that navigates to its path. The badges and some of the
 * descriptions come from the shared pending counts, so they change without this component loading
 * anything itself.
 */
import { useId } from "react";
import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { usePending } from "@/social/pending/pending";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import type { IconName } from "@/ui/icons/iconRegistry";
import { GroupHeading } from "@/ui/navigation/GroupHeading";
import { NavRow } from "@/ui/navigation/NavRow";
import { CardList } from "@/ui/surfaces/CardList";
import { Illustration } from "@/ui/surfaces/Illustration";

interface Place {
  artwork: ArtworkKey;
  icon: IconName;
  /**
   * A translation key, which `PlaceRow` translates.
   */
  title: string;
  /**
   * Text that is already translated, because some descriptions need a count or depend on the
   * player's state.
   */
  about: string;
  /**
   * Also serves as the React key in the list, so two places there can't share a path.
   */
  path: string;
  badge?: number;
}

/** Links to friends, parties, messages and settings, with badges. */
export function OwnCircle() {
  const { t } = useTranslation();
  const headingId = useId();
  const pending = usePending();
  const { friendsOnline } = pending;
  // The number counts once the friends' status is "ready". With 3 friends online the row then says
  // so; with 0, or before that, it shows the general description.
  const seesFriends = pending.status.friends === "ready" && friendsOnline > 0;

  // `pending.unread` is the number that the notifications page lowers as soon as something is
  // read, so that badge follows without waiting for the server.
  const circle: readonly Place[] = [
    {
      artwork: "friends",
      icon: "friends",
      title: "friends.title",
      about: seesFriends
        ? t("landing.friendsOnline", { count: friendsOnline })
        : t("friends.homeSub"),
      path: paths.friends,
      badge: pending.friendRequests,
    },
    {
      artwork: "chat",
      icon: "mail",
      title: "chat.dm.title",
      about: t("chat.dm.subtitle"),
      path: paths.directInbox,
      badge: pending.unreadConversations,
    },
    {
      artwork: "party",
      icon: "party",
      title: "party.title",
      about: t("social.partyDesc"),
      path: paths.party,
      badge: pending.partyInvites,
    },
    {
      artwork: "alliance",
      icon: "alliance",
      title: "alliance.title",
      about: t(pending.inAlliance ? "social.allianceMember" : "social.allianceNone"),
      path: paths.alliance,
      badge: pending.allianceApplications,
    },
    {
      artwork: "notifications",
      icon: "bell",
      title: "notifications.title",
      about: t("social.inboxDesc"),
      path: paths.notifications,
      badge: pending.unread,
    },
  ];

  return (
    <>
      <section aria-labelledby={headingId} className="ds-page-section">
        <GroupHeading id={headingId}>{t("profile.connectionsTitle")}</GroupHeading>
        <CardList>
          {circle.map((place) => (
            <PlaceRow key={place.path} {...place} />
          ))}
        </CardList>
      </section>
      <CardList>
        <PlaceRow
          artwork="settings"
          icon="settings"
          title="settings.title"
          about={t("profile.settingsDesc")}
          path={paths.settings}
        />
      </CardList>
    </>
  );
}

/**
 * Without a `badge`, as for the settings, `NavRow` receives undefined. The title goes through `t`
 * here but the description doesn't, so passing a key as `about` would show the key itself.
 */
function PlaceRow({ artwork, icon, title, about, path, badge }: Place) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  return (
    <NavRow
      icon={<Illustration name={artwork} icon={icon} size="fill" />}
      label={t(title)}
      description={about}
      badge={badge}
      onClick={() => navigate(path)}
    />
  );
}

/*
 * Lists the places a player can reach from the header, with their pending counts, followed by the
 * language switch and the sign-out. The rows come from one table, and a press counts the tap if it
 * has a name, closes the sheet and navigates. Counts come from the shared pending state, while the
 * inviter's name comes from the party inbox. Signing out first asks in a dialog, and the menu
 * closes only when that has succeeded.
 */
import { useState } from "react";
import { SignOutQuestion } from "@/account/sessions/SignOutQuestion";
import { useOtherLanguage } from "@/account/settings/useOtherLanguage";
import { lateJourney } from "@/analytics/lateJourney";
import { paths } from "@/catalog/paths";
import { isolateText } from "@/core/format";
import { useStore } from "@/core/useStore";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { partyInbox } from "@/social/party/partyInbox";
import { useOpenInvites } from "@/social/party/useOpenInvites";
import { usePending } from "@/social/pending/pending";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { NavRow } from "@/ui/navigation/NavRow";
import { Sheet } from "@/ui/overlays/Sheet";
import { CardList } from "@/ui/surfaces/CardList";
import { Illustration } from "@/ui/surfaces/Illustration";

/**
 * The parent owns `open`; the menu can only ask to be closed.
 */
interface QuickMenuProps {
  open: boolean;
  onClose: () => void;
}

interface Place {
  artwork: ArtworkKey;
  icon: IconName;
  /**
   * A translation key, not finished text; `t` is applied when the row is drawn.
   */
  label: string;
  /**
   * Also serves as the React key of the row, so two places must not share a path.
   */
  path: string;
  /** Number of pending items. */
  badge?: number;
  /**
   * Finished text, unlike `label`, because it can contain a name.
   */
  description?: string;
  /** Name of the press in statistics. */
  tap?: string;
}

export default function QuickMenu({ open, onClose }: QuickMenuProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  // Takes the first open invitation. With none it is undefined, and the party row has no
  // description.
  const [invitation] = useOpenInvites(useStore(partyInbox));
  const { unread, friendRequests, unreadConversations, partyInvites } = usePending();
  const other = useOtherLanguage();
  // Belongs to the question alone: cancelling sets it to false and leaves the menu open behind it.
  const [leaving, setLeaving] = useState(false);

  // The order here is the order on screen. It is rebuilt on each render, so counts and the
  // inviter's name follow their stores. For example, `friendRequests` of 2 gives the friends row a
  // badge of 2 without any other step.
  const places: readonly Place[] = [
    {
      artwork: "notifications",
      icon: "bell",
      label: "notifications.open",
      path: paths.notifications,
      badge: unread,
      tap: "menu_alerts",
    },
    {
      artwork: "friends",
      icon: "friends",
      label: "friends.title",
      path: paths.friends,
      badge: friendRequests,
    },
    {
      artwork: "chat",
      icon: "mail",
      label: "chat.dm.title",
      path: paths.directInbox,
      badge: unreadConversations,
    },
    {
      artwork: "party",
      icon: "party",
      label: "party.title",
      path: paths.party,
      badge: partyInvites,
      description:
        invitation && t("party.inbox.from", { name: isolateText(invitation.invitedBy.name) }),
    },
    {
      artwork: "shop",
      icon: "shop",
      label: "economy.store.title",
      path: paths.shop,
      tap: "menu_shop",
    },
    {
      artwork: "inventory",
      icon: "bag",
      label: "economy.inventory.title",
      path: paths.inventory,
      tap: "menu_inventory",
    },
    {
      artwork: "supportDesk",
      icon: "mailQuestion",
      label: "support.title",
      path: paths.supportCenter,
      tap: "menu_support",
    },
    {
      artwork: "settings",
      icon: "settings",
      label: "settings.title",
      path: paths.settings,
      tap: "menu_settings",
    },
  ];

  // The language row doesn't call `onClose` itself, and the sign-out row only opens the question.
  // The question is placed inside the sheet, and its `onSignedOut` closes the whole menu.
  return (
    <Sheet open={open} title={t("nav.quickMenu")} onClose={onClose}>
      <div className="flex flex-col gap-ds-row">
        <CardList>
          {places.map(({ artwork, icon, label, path, badge, description, tap }) => (
            <NavRow
              key={path}
              icon={<Illustration name={artwork} icon={icon} size="fill" />}
              label={t(label)}
              badge={badge}
              description={description}
              onClick={() => {
                // Rows without a `tap`, such as friends and party, navigate without being counted.
                if (tap) lateJourney.use((journey) => journey.tap(tap));
                // The header stays mounted across framed screens, so the menu would remain open
                // over the new screen if it weren't closed here.
                onClose();
                navigate(path);
              }}
            />
          ))}
        </CardList>
        <ActionRow
          icon={<Icon name="language" />}
          label={t("auth.language.switch", { language: other.name })}
          onClick={other.show}
        />
        <ActionRow
          tone="danger"
          icon={<Icon name="signOut" />}
          label={t("profile.logout")}
          onClick={() => setLeaving(true)}
        />
      </div>
      <SignOutQuestion open={leaving} onClose={() => setLeaving(false)} onSignedOut={onClose} />
    </Sheet>
  );
}

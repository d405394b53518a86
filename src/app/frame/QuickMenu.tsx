import { useState } from "react";
import { SignOutQuestion } from "@/account/sessions/SignOutQuestion";
import { useOtherLanguage } from "@/account/settings/useOtherLanguage";
import { paths } from "@/catalog/paths";
import { useStore } from "@/core/useStore";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { partyInbox } from "@/social/party/partyInbox";
import { useOpenInvites } from "@/social/party/useOpenInvites";
import { usePending } from "@/social/pending/pending";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { NavRow } from "@/ui/navigation/NavRow";
import { Sheet } from "@/ui/overlays/Sheet";
import { CardList } from "@/ui/surfaces/CardList";

interface QuickMenuProps {
  open: boolean;
  onClose: () => void;
}

interface Place {
  icon: IconName;
  label: string;
  path: string;
  /** What waits there. */
  badge?: number;
  description?: string;
}

/** What a member reaches from every screen. */
export default function QuickMenu({ open, onClose }: QuickMenuProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const [invitation] = useOpenInvites(useStore(partyInbox));
  const { unread, friendRequests, unreadConversations, partyInvites } = usePending();
  const other = useOtherLanguage();
  const [leaving, setLeaving] = useState(false);

  const places: readonly Place[] = [
    { icon: "bell", label: "notifications.open", path: paths.notifications, badge: unread },
    { icon: "friends", label: "friends.title", path: paths.friends, badge: friendRequests },
    { icon: "mail", label: "chat.dm.title", path: paths.directInbox, badge: unreadConversations },
    {
      icon: "party",
      label: "party.title",
      path: paths.party,
      badge: partyInvites,
      description: invitation && t("party.inbox.from", { name: invitation.invitedBy.name }),
    },
    { icon: "shop", label: "economy.store.title", path: paths.shop },
    { icon: "bag", label: "economy.inventory.title", path: paths.inventory },
    { icon: "mailQuestion", label: "support.title", path: paths.supportCenter },
    { icon: "settings", label: "settings.title", path: paths.settings },
  ];

  return (
    <Sheet open={open} title={t("nav.quickMenu")} onClose={onClose}>
      <div className="flex flex-col gap-ds-row">
        <CardList>
          {places.map(({ icon, label, path, badge, description }) => (
            <NavRow
              key={path}
              icon={<Icon name={icon} />}
              label={t(label)}
              badge={badge}
              description={description}
              onClick={() => {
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

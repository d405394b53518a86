import { useState } from "react";
import { signOut } from "@/account/sessions/signOut";
import { useOtherLanguage } from "@/account/settings/useOtherLanguage";
import { paths } from "@/catalog/paths";
import { useStore } from "@/core/useStore";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { partyInbox } from "@/social/party/partyInbox";
import { useOpenInvites } from "@/social/party/useOpenInvites";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { Sheet } from "@/ui/overlays/Sheet";

interface QuickMenuProps {
  open: boolean;
  onClose: () => void;
}

/** What a member reaches from every screen. */
export default function QuickMenu({ open, onClose }: QuickMenuProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const [invitation] = useOpenInvites(useStore(partyInbox));
  const other = useOtherLanguage();
  const [leaving, setLeaving] = useState<"asked" | "busy" | null>(null);

  async function leave(): Promise<void> {
    setLeaving("busy");
    await signOut();
    setLeaving(null);
    onClose();
  }

  return (
    <Sheet open={open} title={t("nav.quickMenu")} onClose={onClose}>
      <div className="flex flex-col gap-ds-row">
        <ActionRow
          tone="special"
          icon={<Icon name="party" />}
          label={t("party.title")}
          description={invitation && t("party.inbox.from", { name: invitation.invitedBy.name })}
          onClick={() => {
            onClose();
            navigate(paths.party);
          }}
        />
        <ActionRow
          icon={<Icon name="language" />}
          label={t("auth.language.switch", { language: other.name })}
          onClick={other.show}
        />
        <ActionRow
          tone="danger"
          icon={<Icon name="signOut" />}
          label={t("profile.logout")}
          onClick={() => setLeaving("asked")}
        />
      </div>
      <ConfirmModal
        open={leaving !== null}
        busy={leaving === "busy"}
        title={t("settings.signOut.title")}
        description={t("settings.signOut.body")}
        confirmLabel={t("profile.logout")}
        onConfirm={leave}
        onClose={() => setLeaving(null)}
      />
    </Sheet>
  );
}

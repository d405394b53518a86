import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { refreshPending, usePending } from "@/social/pending/pending";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { RetryState } from "@/ui/surfaces/RetryState";

/** Friends who wait for the player: with an invitation, or in the party that they share. */
export function PartyNotice() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { currentParty, partyInvites, status } = usePending();
  if (status.party === "failed") {
    return (
      <RetryState message={t("landing.partyFailed")} onRetry={() => refreshPending(["party"])} />
    );
  }
  const invited = partyInvites > 0;
  if (!invited && !currentParty) return null;
  const key = invited ? "landing.inviteWaiting" : "landing.returnParty";
  return (
    <ActionRow
      tone="special"
      icon={<Icon name={invited ? "mail" : "party"} />}
      label={t(key)}
      description={t(`${key}Hint`)}
      onClick={() => navigate(paths.party)}
    />
  );
}

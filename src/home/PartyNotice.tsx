/*
 * Shows one row that leads to the party page, or a retry message if loading the party status
 * failed. The data comes from the shared pending state; while the player is in a party, the
 * component also refreshes that state itself.
 */
import { useEffect } from "react";
import { paths } from "@/catalog/paths";
import { unlessHidden } from "@/core/appActivity";
import { repeat, systemClock } from "@/core/clock";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { refreshPending, usePending } from "@/social/pending/pending";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { RetryState } from "@/ui/surfaces/RetryState";

const LOOK_MS = 60_000;

/** Shows an invitation to a party, or the player's own party. */
export function PartyNotice() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { currentParty, partyInvites, status } = usePending();
  // Without a party nothing is polled. With one, it looks once immediately and then every 60
  // seconds. The value returned by repeat serves as the effect's cleanup, so the timer ends on
  // unmount or when currentParty changes.
  useEffect(() => {
    if (!currentParty) return;
    // The server sends no event if the player leaves the party on another device.
    const look = unlessHidden(() => refreshPending(["party"]));
    look();
    return repeat(systemClock, LOOK_MS, look);
  }, [currentParty]);
  if (status.party === "failed") {
    return (
      <RetryState message={t("landing.partyFailed")} onRetry={() => refreshPending(["party"])} />
    );
  }
  // An invitation wins over the player's own party, so only one row appears even if both exist.
  const invited = partyInvites > 0;
  if (!invited && !currentParty) return null;
  // The description uses the same key with "Hint" appended, so each of these keys needs a matching
  // text such as landing.returnPartyHint.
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

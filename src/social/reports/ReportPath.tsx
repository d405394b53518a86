/*
 * Leads to the profile of the player to be reported. Members pick somebody from recent matches or
 * unfold the lookup by code, while guests get the lookup alone. The picker unfolds the lookup if
 * it has nobody to offer, and choosing a player closes the support centre and opens the profile
 * with the report intent.
 */
import { useState } from "react";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Collapsible } from "@/ui/navigation/Collapsible";
import { PlayerCodeLookup } from "../friends/PlayerCodeLookup";
import { useOpenPlayerProfile } from "../friends/useOpenPlayerProfile";
import { RecentPlayersPicker } from "./RecentPlayersPicker";

interface ReportPathProps {
  onClose: () => void;
  /** Whether a support request can be written now. */
  canWrite: boolean;
  /** Opens a support request, for problems that aren't about one player. */
  onIncident: () => void;
}

/** Finds the player to report and opens their profile, where the report continues. */
export function ReportPath({ onClose, canWrite, onIncident }: ReportPathProps) {
  const { t } = useTranslation();
  const open = useOpenPlayerProfile("report");
  // The picker isn't rendered for guests, so its match history hook doesn't run without a session.
  const isGuest = useSessionToken() === null;
  // Set by the picker's onEmpty and by the player's own toggling. As onEmpty runs only once for an
  // empty history, the section can be folded again.
  const [byCode, setByCode] = useState(false);
  // Shared by the guest and member branches, so both close the centre in the same way once the
  // lookup opens a profile.
  const lookup = <PlayerCodeLookup intent="report" onOpen={onClose} />;

  if (isGuest) {
    return (
      <>
        <p className="text-ds-muted text-ds-sm">{t("support.center.reportGuest")}</p>
        {lookup}
      </>
    );
  }
  return (
    <>
      <p className="text-ds-muted text-ds-sm">{t("support.center.reportSteps")}</p>
      <RecentPlayersPicker
        onChoose={(publicId) => {
          onClose();
          open(publicId);
        }}
        onEmpty={() => setByCode(true)}
      />
      <Collapsible title={t("support.center.useCode")} open={byCode} onOpenChange={setByCode}>
        {lookup}
      </Collapsible>
      <Button variant="ghost" block disabled={!canWrite} onClick={onIncident}>
        {t("support.center.noCode")}
      </Button>
    </>
  );
}

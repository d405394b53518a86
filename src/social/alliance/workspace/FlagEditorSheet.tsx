/*
 * Lets the user design the alliance's flag and saves it with a request of its own. The design is
 * set up when the sheet opens, changed by FlagBuilder and kept until the sheet has closed.
 */
import { useState } from "react";
import { useUpdateHold } from "@/core/update/useUpdate";
import { type Alliance, type AllianceFlagDesign, isKnownFlag } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { FlagBuilder } from "@/ui/alliances/FlagBuilder";
import { randomFlagDesign } from "@/ui/alliances/randomFlagDesign";
import { Button } from "@/ui/buttons/Button";
import { Sheet } from "@/ui/overlays/Sheet";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { Toast } from "@/ui/toasts/Toast";
import { useToast } from "@/ui/toasts/useToast";
import { allianceApi, allianceErrorKey } from "../allianceApi";

interface FlagEditorSheetProps {
  open: boolean;
  alliance: Alliance;
  unavailable: boolean;
  refresh: () => Promise<boolean>;
  onClose: () => void;
}

export function FlagEditorSheet({
  open,
  alliance,
  unavailable,
  refresh,
  onClose,
}: FlagEditorSheetProps) {
  const { t } = useTranslation();
  const pushToast = useToast();
  const [held, setDesign] = useState<AllianceFlagDesign | null>(null);
  // Sets the design once per opening. A flag that isKnownFlag rejects is replaced by a random
  // design, so the builder has something to work with. Later changes to the alliance don't
  // overwrite the user's work.
  if (open && !held) setDesign(isKnownFlag(alliance.flag) ? alliance.flag : randomFlagDesign());
  const [saving, setSaving] = useState(false);
  const [errorKey, setErrorKey] = useState<string | null>(null);
  useUpdateHold(open);
  // Nothing is rendered before the first opening or after the reset in onClosed. The hooks have to
  // stay above this return.
  if (!held) return null;

  // Takes the design as an argument, since held has been checked for null where the button is
  // rendered.
  async function save(flag: AllianceFlagDesign): Promise<void> {
    setSaving(true);
    setErrorKey(null);
    const { ok, data } = await allianceApi.update(alliance.id, { flag });
    setSaving(false);
    // A refusal keeps the sheet and the design, so the user can try again.
    if (!ok) return setErrorKey(allianceErrorKey(data));
    pushToast({ icon: "palette", messageKey: "alliance.done.flag", tone: "success" });
    // Not awaited: the sheet closes at once and the new flag follows with the refreshed alliance.
    void refresh();
    onClose();
  }

  return (
    <Sheet
      open={open}
      busy={saving}
      title={t("alliance.flag.title")}
      dismissLabel={null}
      onClose={onClose}
      onClosed={() => {
        // Needed for the next opening, which loads the alliance's flag only if no design is held.
        setDesign(null);
        setErrorKey(null);
      }}
      footer={
        <>
          <Button variant="ghost" disabled={saving} onClick={onClose}>
            {t("common.cancel")}
          </Button>
          <Button
            variant="success"
            busy={saving}
            disabled={unavailable}
            onClick={() => void save(held)}
          >
            {t("alliance.flag.save")}
          </Button>
        </>
      }
    >
      <div className="flex flex-col gap-ds-row">
        {unavailable && <RetryLine message={t("alliance.editor.unavailable")} onRetry={refresh} />}
        {errorKey && <Toast messageKey={errorKey} onDismiss={() => setErrorKey(null)} />}
        <FlagBuilder value={held} onChange={setDesign} disabled={saving} />
      </div>
    </Sheet>
  );
}

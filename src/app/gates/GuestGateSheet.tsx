import { useEffect, useId, useState } from "react";
import type { SignInReason } from "@/account/navigation/signInState";
import { useSignUpBlockedReason } from "@/account/navigation/useSignUpBlockedReason";
import { SignInFlow } from "@/account/signIn/SignInFlow";
import type { SignInEvents } from "@/account/signIn/signIn";
import { useTranslation } from "@/i18n/useTranslation";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import type { IconName } from "@/ui/icons/iconRegistry";
import { Sheet } from "@/ui/overlays/Sheet";
import { Illustration } from "@/ui/surfaces/Illustration";
import { PlayerHeader } from "../frame/AppHeader";

interface GuestGateSheetProps {
  open: boolean;
  reason: SignInReason;
  onClose: () => void;
  onAuthenticated: () => void;
}

const PICTURES: Record<SignInReason, { artwork: ArtworkKey; icon: IconName }> = {
  play: { artwork: "categoryBoard", icon: "play" },
  rewards: { artwork: "dailyReward", icon: "trophy" },
  social: { artwork: "chat", icon: "chat" },
  generic: { artwork: "account", icon: "signIn" },
};

/** Asks a visitor to sign in, and says what for. */
export default function GuestGateSheet({
  open,
  reason,
  onClose,
  onAuthenticated,
}: GuestGateSheetProps) {
  const { t } = useTranslation();
  const titleId = useId();
  const blocked = useSignUpBlockedReason();
  useEffect(PlayerHeader.preload, []);
  const { artwork, icon } = PICTURES[reason];
  return (
    <Sheet
      open={open}
      fitKeyboard
      labelledBy={titleId}
      dismissLabel={t("auth.gate.notNow")}
      onClose={onClose}
    >
      <div className="flex items-center gap-ds-row">
        <Illustration name={artwork} icon={icon} size="sm" />
        <div>
          <h2 id={titleId} className="text-ds-lg font-extrabold">
            {t(`auth.gate.${reason}.title`)}
          </h2>
          <p className="text-ds-sm text-ds-muted">{t(blocked ?? `auth.gate.${reason}.body`)}</p>
        </div>
      </div>
      <FlowOnceAllowed
        blocked={blocked !== null}
        onAuthenticated={onAuthenticated}
        onSignedOut={onClose}
        onSessionReplaced={onClose}
      />
    </Sheet>
  );
}

/** A connection that drops on the way hides the steps, but what was typed stays. */
function FlowOnceAllowed({ blocked, ...events }: SignInEvents & { blocked: boolean }) {
  const [started, setStarted] = useState(!blocked);
  if (!blocked && !started) setStarted(true);
  return (
    started && (
      <div hidden={blocked}>
        <SignInFlow presentation="sheet" {...events} />
      </div>
    )
  );
}

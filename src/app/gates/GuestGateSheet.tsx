import { useEffect, useId, useLayoutEffect, useRef, useState } from "react";
import { SignInFlow } from "@/account/signIn/SignInFlow";
import type { SignInEvents } from "@/account/signIn/signIn";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { isInvitation, type SignInReason } from "@/navigation/signInState";
import { useSignUpBlockedReason } from "@/navigation/useSignUpBlockedReason";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import type { IconName } from "@/ui/icons/iconRegistry";
import { Sheet } from "@/ui/overlays/Sheet";
import { Illustration } from "@/ui/surfaces/Illustration";
import { PlayerHeader } from "../frame/AppHeader";

interface GuestGateSheetProps {
  open: boolean;
  reason: SignInReason;
  /** Path to open after signing in. */
  destination: string;
  onClose: () => void;
  onAuthenticated: () => void;
}

interface Call {
  artwork: ArtworkKey;
  icon: IconName;
  /** Prefix of the text keys. */
  texts: string;
}

const CALLS: Record<SignInReason | "invite", Call> = {
  invite: { artwork: "invitation", icon: "mail", texts: "invite.login" },
  play: { artwork: "categoryBoard", icon: "play", texts: "auth.gate.play" },
  rewards: { artwork: "dailyReward", icon: "trophy", texts: "auth.gate.rewards" },
  social: { artwork: "chat", icon: "chat", texts: "auth.gate.social" },
  generic: { artwork: "account", icon: "signIn", texts: "auth.gate.generic" },
};

/** Asks guests to sign in, with the reason. */
export default function GuestGateSheet({
  open,
  reason,
  destination,
  onClose,
  onAuthenticated,
}: GuestGateSheetProps) {
  const { t } = useTranslation();
  const titleId = useId();
  const blocked = useSignUpBlockedReason();
  // The player is signed in, but has no name yet. The sheet can't be closed then, because the next
  // screen would ask for the name again. Without a connection it can: games on this device need no
  // name.
  const isNaming = useSessionToken() !== null && blocked === null;
  useEffect(PlayerHeader.preload, []);
  const { artwork, icon, texts } = CALLS[isInvitation(destination) ? "invite" : reason];
  return (
    <Sheet
      open={open}
      fitKeyboard
      labelledBy={titleId}
      busy={isNaming}
      dismissLabel={isNaming ? null : t("auth.gate.notNow")}
      onClose={onClose}
    >
      <div className="flex items-center gap-ds-row">
        <Illustration name={artwork} icon={icon} size="sm" />
        <div>
          <h2 id={titleId} className="text-ds-lg font-extrabold">
            {t(`${texts}.title`)}
          </h2>
          <p className="text-ds-sm text-ds-muted">{t(blocked ?? `${texts}.body`)}</p>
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

/** If the connection drops, the form is hidden but keeps its input. */
function FlowOnceAllowed({ blocked, ...events }: SignInEvents & { blocked: boolean }) {
  const [started, setStarted] = useState(!blocked);
  if (!blocked && !started) setStarted(true);
  const flow = useRef<HTMLDivElement>(null);
  // A hidden field loses the focus, and the Enter key would do nothing afterwards.
  useLayoutEffect(() => {
    if (!blocked) flow.current?.querySelector("input")?.focus();
  }, [blocked]);
  return (
    started && (
      <div ref={flow} hidden={blocked}>
        <SignInFlow presentation="sheet" {...events} />
      </div>
    )
  );
}

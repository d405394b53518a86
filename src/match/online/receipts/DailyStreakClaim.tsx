/*
 * Offers the daily streak reward inside a match receipt and replaces the offer with a confirmation
 * once it is claimed. The streak comes from the caller's missions, while the claim hook answers
 * through a callback that fills either the error or the claimed state. The claimed state decides
 * first what is rendered, then the streak, and the fallback takes the place of an offer that can't
 * be made.
 */
import { type ReactNode, useState } from "react";
import { dailyStep } from "@/account/economy/economyFigures";
import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { useDailyClaim } from "@/season/useDailyClaim";
import type { useMissions } from "@/season/useMissions";
import { Button } from "@/ui/buttons/Button";
import { CurrencyAmount } from "@/ui/economy/CurrencyAmount";
import { Illustration } from "@/ui/surfaces/Illustration";

interface DailyStreakClaimProps {
  missions: ReturnType<typeof useMissions>;
  fallback: ReactNode;
}

interface Claimed {
  gem: number;
  step: number | null;
}

/**
 * The daily reward, which a rated match may have unlocked. Renders `fallback` if there is none to
 * claim.
 */
export function DailyStreakClaim({ missions, fallback }: DailyStreakClaimProps) {
  const { t } = useTranslation();
  const offline = useOffline();
  const { data, failed, reload } = missions;
  const streak = data?.streak ?? null;
  const known = streak ? dailyStep(streak) : null;
  const [error, setError] = useState<string | null>(null);
  const [claimed, setClaimed] = useState<Claimed | null>(null);

  // The step to confirm comes from the outcome, else from the step known before the claim, else it
  // is null and the confirmation names no step.
  const { busy, claim } = useDailyClaim(streak, reload, (outcome) => {
    if ("errorKey" in outcome) setError(outcome.errorKey);
    else setClaimed({ gem: outcome.gem, step: outcome.step ?? known?.step ?? null });
  });

  function take(): void {
    // A retry must not keep showing the error of the attempt before it.
    setError(null);
    claim();
  }

  // Checked before the streak, so that the confirmation stays when reloaded missions no longer
  // report a claimable streak.
  if (claimed) return <Taken {...claimed} />;
  if (!streak?.claimable || failed) return fallback;

  // A streak worth 0 gems can still be claimable: the button then offers a check-in and no amount
  // is shown.
  const paysNothing = streak.gem === 0;
  // An error hides the offline note, which in turn hides the note about the weekly cap.
  const note =
    error ??
    (offline ? "economy.mission.offline" : paysNothing ? "economy.streak.weeklyCap" : null);
  return (
    <div className="match-receipt__streak">
      <div>
        <p>{known ? t("economy.streak.opened", known) : t("economy.streak.title")}</p>
        {note && <small role={error ? "alert" : undefined}>{t(note)}</small>}
      </div>
      {streak.gem > 0 && <CurrencyAmount currency="gem" amount={streak.gem} />}
      <Button size="sm" variant="ghost" busy={busy} disabled={offline} onClick={take}>
        {t(paysNothing ? "economy.streak.checkInShort" : "economy.streak.claimShort")}
      </Button>
    </div>
  );
}

function Taken({ gem, step }: Claimed) {
  const { t } = useTranslation();
  const text = () => {
    if (gem === 0) return t("economy.streak.streakSaved");
    return step === null ? t("economy.streak.claimed") : t("economy.streak.taken", { step });
  };
  return (
    <div role="status" className="match-receipt__streak">
      <Illustration name="dailyReward" icon="gem" tone="reward" size="badge" />
      <p>{text()}</p>
      {gem > 0 && <CurrencyAmount currency="gem" amount={gem} />}
    </div>
  );
}

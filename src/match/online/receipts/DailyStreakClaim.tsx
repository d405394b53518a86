import { type ReactNode, useRef, useState } from "react";
import { economyApi, economyErrorKey } from "@/account/economy/economyApi";
import { dailyStep } from "@/account/economy/economyFigures";
import { loadWallet } from "@/account/economy/wallet";
import { useOffline } from "@/core/connection/connectivityContext";
import { fieldsOf, numberOf } from "@/core/requests/readFields";
import { sessionToken } from "@/core/session/sessionToken";
import { useTranslation } from "@/i18n/useTranslation";
import { useMissions } from "@/season/useMissions";
import { Button } from "@/ui/buttons/Button";
import { CurrencyAmount } from "@/ui/economy/CurrencyAmount";
import { Illustration } from "@/ui/surfaces/Illustration";

interface Claimed {
  gem: number;
  step: number | null;
}

/** The day's reward, which a rated match may have opened; the fallback when there is none to take. */
export function DailyStreakClaim({ fallback }: { fallback: ReactNode }) {
  const { t } = useTranslation();
  const offline = useOffline();
  const { data, failed, reload } = useMissions();
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const [claimed, setClaimed] = useState<Claimed | null>(null);
  const newest = useRef(0);
  const streak = data?.streak;
  const known = streak ? dailyStep(streak) : null;

  async function claim(): Promise<void> {
    const token = sessionToken.get();
    if (token === null || busy || offline) return;
    newest.current += 1;
    const mine = newest.current;
    setBusy(true);
    setError(null);
    const result = await economyApi.claimDaily();
    if (mine !== newest.current || token !== sessionToken.get()) return;
    setBusy(false);
    const reward = fieldsOf(fieldsOf(result.data).reward);
    if (result.ok && reward.claimed === true) {
      setClaimed({
        gem: numberOf(reward.gem, 0),
        step: numberOf(reward.step, known?.step ?? null),
      });
      void loadWallet();
    } else if (result.status === 422) {
      reload();
    } else {
      setError(economyErrorKey(result, "economy.errors.generic"));
    }
  }

  if (claimed) return <Taken {...claimed} />;
  if (!streak?.claimable || failed) return fallback;

  const paysNothing = streak.gem === 0;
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
      <Button size="sm" variant="ghost" busy={busy} disabled={offline} onClick={() => void claim()}>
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

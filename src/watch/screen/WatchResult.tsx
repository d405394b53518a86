import { lateJourney } from "@/analytics/lateJourney";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { useGameNames } from "@/catalog/online/useGames";
import { useLanguage, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { usePredictionOutcome } from "@/match/online/companion/useAfterMatch";
import { PredictionVerdict } from "@/match/online/receipts/PredictionVerdict";
import { ReceiptLine } from "@/match/online/receipts/ReceiptLine";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import type { NextWatch } from "./findNextWatch";

interface WatchResultActionsProps {
  profile: GameProfile;
  next: NextWatch | null;
  onPlayGame: (gameId: string) => void;
  onAllGames: () => void;
  onWatchNext: () => void;
}

/** Buttons after a match: play this game, or watch another match. */
export function WatchResultActions({
  profile,
  next,
  onPlayGame,
  onAllGames,
  onWatchNext,
}: WatchResultActionsProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const nameOf = useGameNames();
  const { id, availability } = profile;
  return (
    <div className="flex flex-col gap-2">
      {availability.available ? (
        <Button
          block
          size="lg"
          icon={<Icon name="play" />}
          onClick={() => {
            lateJourney.use((journey) => journey.watchPlay(id));
            onPlayGame(id);
          }}
        >
          {t("watch.playToo", { game: profile.names[language] })}
        </Button>
      ) : (
        <>
          <p role="status" className="text-center text-ds-muted text-ds-sm">
            {t(`hub.unavailable.${availability.status}`, {
              defaultValue: t("hub.unavailable.default"),
            })}
          </p>
          <Button block size="lg" onClick={onAllGames}>
            {t("watch.allGames")}
          </Button>
        </>
      )}
      {next && (
        <Button block variant="neutral" icon={<Icon name="eye" />} onClick={onWatchNext}>
          {t("watch.nextGame", { game: nameOf(next.gameId) })}
        </Button>
      )}
    </div>
  );
}

interface WatchReceiptsProps {
  matchId: string;
  peak: number | null;
}

/** Summary for spectators. */
export function WatchReceipts({ matchId, peak }: WatchReceiptsProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const outcome = usePredictionOutcome(matchId, true);
  return (
    <>
      {peak !== null && (
        <ReceiptLine icon="eye">{t("watch.peak", { n: format(peak) })}</ReceiptLine>
      )}
      {outcome && <PredictionVerdict outcome={outcome} />}
    </>
  );
}

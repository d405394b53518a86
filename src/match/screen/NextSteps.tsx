/*
 * Offers what can follow a finished game: another round, and a change of level if the caller
 * passes a handler for it.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";

interface NextStepsProps {
  onPlayAgain: () => void;
  /** Only set if the opponents are bots with levels. */
  onChangeLevel?: () => void;
}

export function NextSteps({ onPlayAgain, onChangeLevel }: NextStepsProps) {
  const { t } = useTranslation();
  // The absence of onChangeLevel is the only switch for the second button, so callers leave it
  // undefined and don't pass an empty function.
  return (
    <div className="game-result__next">
      <Button size="lg" block icon={<Icon name="replay" />} onClick={onPlayAgain}>
        {t("match.playAgain")}
      </Button>
      {onChangeLevel && (
        <Button variant="neutral" block icon={<Icon name="bot" />} onClick={onChangeLevel}>
          {t("botLevel.changeLevel")}
        </Button>
      )}
    </div>
  );
}

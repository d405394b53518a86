/*
 * Renders a button that leads to a ranked match, with a line above it when the player needs to
 * know more. Both follow from one result of `useMissionMatches`: `destination` decides whether and
 * where the button leads, and `state` selects the line. That result combines the list of games
 * with the player's own matches, so either source can delay it or make it fail.
 */
import { useMyMatches } from "@/account/myMatches";
import { useGames } from "@/catalog/online/useGames";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Button } from "@/ui/buttons/Button";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { ANY_GAME, useMissionMatches } from "./missionMatches";

interface RankedPlayActionProps {
  disabled: boolean;
  /** Called before navigating, to close the sheet around the button. */
  onLeave: () => void;
}

const NOTES = {
  loading: "economy.mission.findingGame",
  none: "economy.streak.gameUnavailable",
  elsewhere: "economy.streak.finishCurrent",
  open: null,
} as const;

/** Opens a ranked match, which is required for the daily reward. */
export function RankedPlayAction({ disabled, onLeave }: RankedPlayActionProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const games = useGames();
  const history = useMyMatches();
  const { state, destination } = useMissionMatches(history)(ANY_GAME);

  // The `failed` state doesn't tell which of the two sources failed, so a retry reloads both.
  const reload = () => {
    games.reload();
    return history.reload();
  };
  const note = () => {
    if (disabled) return null;
    if (state === "failed") {
      return <RetryLine message={t("economy.mission.playLoadFailed")} onRetry={reload} />;
    }
    // `failed` has been handled above, so the remaining states are exactly the keys of `NOTES`.
    const key = NOTES[state];
    return key && <p role="status">{t(key)}</p>;
  };

  // In the state `elsewhere` the button stays enabled, because its destination is the unfinished
  // match.
  return (
    <>
      {note()}
      <Button
        block
        variant="primary"
        disabled={disabled || !destination}
        onClick={() => {
          if (!destination) return;
          onLeave();
          navigate(destination.path);
        }}
      >
        {t(destination?.resume ? "activity.resume" : "economy.streak.play")}
      </Button>
    </>
  );
}

/*
 * Shows how a run ended, with a heading, the game's result text and the buttons for what comes
 * next. The news is chosen first, because a record changes the heading, the icon and the styling
 * together.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { LateGuestNote } from "../screen/LateGuestNote";
import { useBestText } from "./bestText";
import { DailyResultCopy } from "./DailyResultCopy";
import { type ShownRun, useSoloBoard, useSoloRecord } from "./useSoloTable";

interface SoloEndingProps {
  gameId: string;
  gameName: string;
  run: ShownRun;
  /** Null unless the player is a guest. */
  onSignUp: (() => void) | null;
  /** Null for the daily puzzle, which can be played only once. */
  onNewGame: (() => void) | null;
  onChangeGame: () => void;
}

/** The result and the next steps. Doesn't cover the board. */
export function SoloEnding({
  gameId,
  gameName,
  run,
  onSignUp,
  onNewGame,
  onChangeGame,
}: SoloEndingProps) {
  const { t } = useTranslation();
  const { date } = run;
  // The defaults cover both a missing board and a board without these fields, so the code below
  // has to deal with null but not with undefined.
  const { text = null, isRecord = false } = useSoloBoard(run) ?? {};
  const bestText = useBestText(gameId, run);
  // A best result counts as news only if this run has just set it, and not for a daily puzzle.
  const best = useSoloRecord(run).isNew && date === null ? bestText : null;
  // The game's own record comes first. Example: with the text "12 moves" and `isRecord` true, the
  // heading is "12 moves" and the paragraph is dropped as a repetition. If `isRecord` is false and
  // `best` is "Best: 12", that is the heading and "12 moves" stands below. With neither, the
  // heading only says that the game has finished.
  const record = isRecord ? text : best;
  return (
    <section className="solo-ending" data-best={record !== null || undefined}>
      <div className="solo-ending__news">
        <span className="solo-ending__emblem" aria-hidden="true">
          <Icon name={record === null ? "flag" : "trophy"} />
        </span>
        <div>
          <h2>{record ?? t("match.finished")}</h2>
          {text && text !== record && <p>{text}</p>}
        </div>
      </div>
      <div className="solo-ending__next">
        {onNewGame && (
          <Button icon={<Icon name="replay" />} onClick={onNewGame}>
            {t("solo.new")}
          </Button>
        )}
        {date !== null && text && <DailyResultCopy name={gameName} date={date} text={text} />}
        <Button variant="ghost" onClick={onChangeGame}>
          {t("match.result.changeGame")}
        </Button>
      </div>
      <div className="solo-ending__quiet">
        {onSignUp ? (
          <LateGuestNote compact onSignUp={onSignUp} />
        ) : (
          <p className="solo-ending__note">{t("device.guest.notCounted")}</p>
        )}
      </div>
    </section>
  );
}

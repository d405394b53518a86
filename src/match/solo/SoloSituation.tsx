/*
 * Draws what surrounds the board of a single-player run: a line of facts, a notice while saving is
 * unavailable, and the status text or a tip in its place. The run's view says whether the run has
 * ended and whether it can be saved, and the board's own report supplies score, status and tip.
 * That report can still be null, so each read of it has a fallback. Once the run has ended, the
 * status part is left out entirely.
 */
import "../shell/status/status.css";
import { useOptionalSettings } from "@/account/settings/useSettings";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { GuidanceTip } from "../shell/tips/GuidanceTip";
import { useBestText } from "./bestText";
import { type ShownRun, useSoloBoard } from "./useSoloTable";

interface SoloSituationProps {
  gameId: string;
  run: ShownRun;
  /** Hides tips while something covers the board. */
  quiet: boolean;
  /** The menu is open, and shows the full tip. */
  inMenu: boolean;
}

/**
 * Longer texts, in characters, get a smaller font and three lines, so that the height stays the
 * same.
 */
const TWO_LINES = 66;

/** The lines above the board: score, best result, and status or tip. */
export function SoloSituation({ gameId, run, quiet, inMenu }: SoloSituationProps) {
  const { t } = useTranslation();
  const { view, date } = run;
  const { ended } = view;
  const board = useSoloBoard(run);
  const bestText = useBestText(gameId, run);
  // Without settings the comparison is with undefined, so tips stay on.
  const guided = useOptionalSettings()?.settings.appearance.guidance !== "off";
  const tip = guided && !ended && !quiet ? (board?.tip ?? null) : null;
  const saveless = view.save === "unavailable";
  return (
    <div className="solo-situation">
      <p className="solo-facts">
        {board?.detail && <b>{board.detail}</b>}
        {date === null && <span>{bestText}</span>}
      </p>
      {saveless && (
        <p role="status" className="solo-saveless">
          {t("solo.saveUnavailable")}
        </p>
      )}
      {!ended && (
        <GuidanceTip
          tip={tip}
          quiet={board?.alert === true}
          reserve={guided}
          readInMenu={inMenu ? board?.tip?.id : undefined}
        >
          {(shownTip) => {
            // A tip takes precedence over the status text, and an empty string leaves the text
            // element out. A text of 66 characters still counts as short; from 67 on, `data-long`
            // is set.
            const text = shownTip ?? board?.text ?? "";
            // An alert wins over a completed task if the board reports both.
            const tone = board?.alert ? "alert" : board?.isDone ? "done" : "idle";
            return (
              <div className="game-status" data-tone={tone}>
                {board?.alert && (
                  <span className="game-status__emblem" aria-hidden="true">
                    <Icon name="warning" />
                  </span>
                )}
                {text && (
                  <span
                    className="game-status__text solo-status"
                    data-long={text.length > TWO_LINES || undefined}
                  >
                    {text}
                  </span>
                )}
              </div>
            );
          }}
        </GuidanceTip>
      )}
    </div>
  );
}

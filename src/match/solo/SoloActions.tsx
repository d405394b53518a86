/*
 * Lays out the row of buttons below a framed board: reactions, rules, pause, daily puzzle and new
 * game. The run's view and date decide which of them appear, and the callbacks from the screen do
 * the work. Until the run is ready, the buttons are shown but disabled.
 */
import "../shell/shell.css";
import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { useDailyLabel } from "./dailyPuzzle";
import type { ShownRun } from "./useSoloTable";

interface SoloActionsProps {
  gameId: string;
  run: ShownRun;
  onRules: () => void;
  /**
   * Resuming goes through the screen, which also makes the board usable again and gives it the
   * focus. Pausing needs neither, so the button calls the session directly.
   */
  onResume: () => void;
  onNewGame: () => void;
  onSwitch: () => void;
  /** Called when the list of reactions opens or closes. */
  onTalk: (open: boolean) => void;
}

const SoloTalk = latePart(
  withTexts(() => import("../talk/SoloTalk"), "online"),
  "SoloTalk",
  // Loads after the board.
  ({ disabled }) => !disabled,
);

/**
 * The rest parameter gathers the callbacks under `on`, which keeps them apart from the values that
 * decide what is rendered.
 */
export function SoloActions({ gameId, run, ...on }: SoloActionsProps) {
  const { t } = useTranslation();
  // `date` is null for an ordinary run and set for a daily puzzle. With null, the switch shows a
  // calendar and a new game is offered until the run ends; with a date, the switch shows dice and
  // there is no new game button.
  const { view, session, date } = run;
  const ready = view.status === "ready";
  const dailyLabel = useDailyLabel(gameId, run);
  return (
    <nav className="solo-actions" aria-label={t("match.actions")}>
      <SoloTalk run={session} disabled={!ready} onOpenChange={on.onTalk} />
      <IconButton
        emblem={<NavIcon name="info" caption={t("match.tools.guide")} />}
        label={t("match.rules")}
        disabled={!ready}
        className="game-action"
        onClick={on.onRules}
      />
      {view.pausable && !view.ended && (
        <IconButton
          emblem={
            <NavIcon
              name={view.paused ? "play" : "pause"}
              caption={t(view.paused ? "solo.resume" : "solo.pause")}
            />
          }
          label={t(view.paused ? "solo.resume" : "solo.pause")}
          disabled={!ready}
          className="game-action"
          onClick={view.paused ? on.onResume : session?.pause}
        />
      )}
      {dailyLabel && (
        <IconButton
          emblem={<NavIcon name={date === null ? "calendar" : "dice"} caption={dailyLabel} />}
          label={dailyLabel}
          disabled={!ready}
          className="game-action"
          onClick={on.onSwitch}
        />
      )}
      {date === null && !view.ended && (
        <IconButton
          emblem={
            <>
              <span className="ds-nav-icon">
                <Icon name="replay" size="xl" />
              </span>
              <span className="ds-nav-caption">{t("solo.new")}</span>
            </>
          }
          label={t("solo.new")}
          disabled={!ready}
          className="game-action"
          onClick={on.onNewGame}
        />
      )}
    </nav>
  );
}

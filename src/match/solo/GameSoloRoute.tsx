/*
 * Runs the page for one solo game: the route finds the game, and the screen joins its run, header,
 * menu, board, ending and action buttons. The run's `view` decides what is shown, while the screen
 * adds the reasons for which the board is covered. Leaving, starting anew and switching the daily
 * puzzle all go through `steps.take`, which may first raise a question in the sheets. Covering the
 * board pauses a run that moves by itself, and `resume` is the one way back that also restores
 * focus.
 */
import "./solo.css";
import { type CSSProperties, useEffect, useRef, useState } from "react";
import { isBuilt } from "@/catalog/builtModes";
import { type CatalogEntry, soloGames } from "@/catalog/games";
import { paths } from "@/catalog/paths";
import { latePart } from "@/core/defer/latePart";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Redirect } from "@/navigation/Redirect";
import { useRouteParams } from "@/navigation/router";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { PauseOverlay } from "@/ui/hud/PauseOverlay";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { DevicePage } from "../screen/DevicePage";
import { usePlaysAsGuest } from "../screen/LateGuestNote";
import { useTableExits } from "../screen/tableExits";
import { useSoundSwitch } from "../shell/SoundToggle";
import { useTableMenu } from "../shell/useTableMenu";
import { useDailyLabel, usePuzzleDate } from "./dailyPuzzle";
import { SoloActions } from "./SoloActions";
import { SoloAnnouncer } from "./SoloAnnouncer";
import { SoloEnding } from "./SoloEnding";
import { SoloSituation } from "./SoloSituation";
import { useBoardGlide } from "./useBoardGlide";
import { useSoloSteps } from "./useSoloSteps";
import { type ShownRun, useBoardRatio, useSoloTable } from "./useSoloTable";

const SoloSheets = latePart(
  () => import("./SoloSheets"),
  "SoloSheets",
  ({ menu, steps }) => menu.open || steps.question !== null,
  // Mounted before any sheet opens, because it also caches the game's files for offline use.
  true,
);

/** `/g/:gameId/solo` */
export default function GameSoloRoute() {
  const { gameId } = useRouteParams();
  const game = soloGames.find(({ id }) => id === gameId);
  // Unknown ids and games without a solo build both go back to the list of solo games.
  if (!game || !isBuilt(game, "solo")) return <Redirect to={paths.solo} />;
  // The key remounts the screen when the route changes to another game, so that menu, pause and
  // reaction state never carry over from the last one.
  return <SoloScreen key={game.id} game={game} />;
}

const STATUS_TEXTS = {
  failed: "solo.failed",
  invalid: "solo.invalid",
  conflict: "solo.conflict",
  newGame: "solo.new",
};

function SoloScreen({ game }: { game: CatalogEntry }) {
  const { t } = useTranslation();
  const language = useLanguage();
  const gameId = game.id;
  const gameName = game.names[language];
  const exits = useTableExits(gameId);
  // These callbacks use `steps`, which is declared only afterwards because it needs `run`. That
  // works as long as they are called after this render; a call during `useSoloTable` itself would
  // throw.
  const run = useSoloTable(gameId, {
    onExit: () => steps.take("leave"),
    onRematch: () => steps.take("newGame"),
  });
  const steps = useSoloSteps(run, exits.changeGame, SoloSheets.isLoaded);
  const { view, session, date, dialogOpen } = run;
  const boardRatio = useBoardRatio(run);
  // `openRules` can be passed here although it stands further down, because function declarations
  // are hoisted. As a `const` arrow function it would have to move up.
  const menu = useTableMenu(openRules);
  const isGuest = usePlaysAsGuest();
  const puzzleDate = usePuzzleDate(date, "short");
  const dailyLabel = useDailyLabel(gameId, run);
  const sound = useSoundSwitch();

  const ready = view.status === "ready";
  const immersive = view.game?.layout === "immersive";
  const [talking, setTalking] = useState(false);
  // A ref, because it is only read when the list of reactions closes and no rendered output
  // depends on it.
  const ranBeforeTalk = useRef(false);
  // True while something lies over the board or wants the player's attention. It pauses the run,
  // hides the pause overlay and quiets the situation line.
  const covered = menu.open || steps.question !== null || dialogOpen || talking;
  // Leaves out ended runs and those that can't be resumed, so that neither the pause button nor
  // the overlay offers a way on that doesn't exist.
  const canPause = ready && view.pausable && view.resumable && !view.ended;
  const isPaused = canPause && view.paused;
  // While a sheet is open, the run is paused but the overlay stays away. Example: opening the menu
  // gives `isPaused` true and `covered` true, so no overlay; closing it makes `covered` false, and
  // the overlay appears because closing alone doesn't resume the run.
  const showsPause = isPaused && !covered;
  usePauseWhile(covered, run);
  useBoardGlide(run.board, view.ended);
  // The function is both effect and factory of its cleanup. The empty list makes it note the
  // fullscreen state once on mount and act once on unmount.
  useEffect(leaveFullscreen, []);

  const leave = () => steps.take("leave");
  const startAnew = () => steps.take("newGame");
  const switchDaily = () => steps.take("switchDaily");

  // Does nothing while there is no session or the game's module isn't there yet.
  function openRules(): void {
    session?.module()?.runAction("rules");
  }

  function resume(): void {
    // React would remove `inert` only with the next render, but an inert element can't take the
    // focus. It is therefore cleared by hand before `focusGameplay`, and the next render agrees
    // with it.
    if (run.board.current) run.board.current.inert = false;
    session?.resume();
    session?.module()?.focusGameplay();
  }

  /** Returns the focus to a running game. Otherwise, Space would press the button again. */
  function toggleSound(): void {
    sound.toggle();
    if (canPause && !isPaused) session?.module()?.focusGameplay();
  }

  /** Pauses the run while the player chooses a reaction. */
  function onTalk(open: boolean): void {
    setTalking(open);
    // `view.paused` still has the value from before the list opened, because the pause follows in
    // an effect after the next render. A run that the player had paused is noted as false and so
    // stays paused on closing; one that was moving goes on, unless the page is hidden by then.
    if (open) ranBeforeTalk.current = canPause && !view.paused;
    else if (ranBeforeTalk.current && !document.hidden) resume();
  }

  return (
    <DevicePage
      data-testid="solo-table"
      table={run}
      names={game.names}
      artwork={game.artwork}
      subtitle={puzzleDate ?? (immersive ? undefined : t("modes.solo.title"))}
      // The pause button needs the space.
      hasIcon={!immersive}
      actions={
        <>
          {immersive && canPause && (
            <IconButton
              icon={view.paused ? "play" : "pause"}
              label={t(view.paused ? "solo.resume" : "solo.pause")}
              className="ds-header-control"
              onClick={view.paused ? resume : session?.pause}
            />
          )}
          <IconButton
            emblem={<NavIcon name={sound.picture} />}
            label={sound.label}
            pressed={!sound.on}
            className="ds-header-control"
            onClick={toggleSound}
          />
          <IconButton
            emblem={<NavIcon name="more" />}
            label={t("match.more")}
            expanded={menu.open}
            className="ds-header-control"
            onClick={() => menu.setOpen(true)}
          />
        </>
      }
      loadingText={t("solo.loading")}
      unsavedText={immersive ? t("solo.saveUnavailable") : null}
      isPaused={isPaused}
      ownTexts={STATUS_TEXTS}
      onNewGame={startAnew}
      onExit={leave}
      otherSave={
        dailyLabel && (
          <Button variant="ghost" onClick={switchDaily}>
            {dailyLabel}
          </Button>
        )
      }
      sheets={
        <SoloSheets
          gameId={gameId}
          gameName={gameName}
          run={run}
          menu={menu}
          steps={steps}
          onNewGame={ready && date === null ? startAnew : null}
          onResume={immersive && isPaused ? resume : null}
        />
      }
    >
      <div
        className="solo-layout"
        data-layout={immersive ? "immersive" : "framed"}
        data-run={view.ended ? "over" : undefined}
        style={boardRatio ? ({ "--board-aspect": boardRatio } as CSSProperties) : undefined}
      >
        <SoloAnnouncer run={run} />
        {!immersive && (
          <SoloSituation gameId={gameId} run={run} quiet={covered} inMenu={menu.open} />
        )}
        <div className="solo-board">
          <div ref={run.board} inert={showsPause} className="h-full" />
          <PauseOverlay
            open={showsPause}
            title={t("solo.pausedTitle")}
            hint={t("solo.pausedHint", { action: t("solo.resume") })}
            actionLabel={t("solo.resume")}
            placement={view.game?.pausePrompt}
            onContinue={resume}
          />
        </div>
        {!immersive && ready && view.ended && (
          <SoloEnding
            gameId={gameId}
            gameName={gameName}
            run={run}
            onSignUp={isGuest ? exits.signUp : null}
            onNewGame={date === null ? startAnew : null}
            onChangeGame={leave}
          />
        )}
        {!immersive && (
          <SoloActions
            gameId={gameId}
            run={run}
            onRules={openRules}
            onResume={resume}
            onNewGame={startAnew}
            onSwitch={switchDaily}
            onTalk={onTalk}
          />
        )}
      </div>
    </DevicePage>
  );
}

/** Pauses a run that moves by itself while a sheet is open. */
function usePauseWhile(open: boolean, { session, view }: ShownRun): void {
  // Taken out of `view` so that the effect depends on this flag alone and not on each new view.
  const { pausable } = view;
  useEffect(() => {
    // Asks the session for its current state instead of using the rendered `paused`. As a
    // dependency, that value would run the effect again after a resume and pause the run at once
    // while something is still open. Nothing is resumed here when `open` becomes false.
    if (open && pausable && !session?.view.get().paused) session?.pause();
  }, [open, pausable, session]);
}

/** An effect that exits fullscreen on unmount, unless the page was fullscreen before. */
function leaveFullscreen(): () => void {
  // Read on mount, before the player can use the fullscreen row of this screen. A page that was
  // already fullscreen is left as it was.
  const wasFull = document.fullscreenElement !== null;
  return () => {
    // The check avoids a call that would be rejected when fullscreen has already ended. Other
    // rejections are ignored, since the screen that could report them is gone.
    if (!wasFull && document.fullscreenElement) document.exitFullscreen().catch(() => {});
  };
}

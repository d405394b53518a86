import "./solo.css";
import { type CSSProperties, useEffect, useRef, useState } from "react";
import { isBuilt } from "@/catalog/builtModes";
import { type CatalogEntry, soloGames } from "@/catalog/games";
import { paths } from "@/catalog/paths";
import { afterPaint } from "@/core/defer/afterPaint";
import { latePart } from "@/core/defer/latePart";
import { useSessionToken } from "@/core/session/useSession";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Redirect } from "@/navigation/Redirect";
import { useRouteParams } from "@/navigation/router";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { IconButton } from "@/ui/buttons/IconButton";
import { isFocusIdle } from "@/ui/foundations/idleFocus";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { GameStage } from "@/ui/hud/GameStage";
import { GameTopbar } from "@/ui/hud/GameTopbar";
import { PauseOverlay } from "@/ui/hud/PauseOverlay";
import { TablePage } from "@/ui/hud/TablePage";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { GameLoadingScreen } from "@/ui/surfaces/GameLoadingScreen";
import { useTableExits } from "../screen/tableExits";
import { useSoundSwitch } from "../shell/SoundToggle";
import { useTableMenu } from "../shell/useTableMenu";
import { usePuzzleDate } from "./dailyPuzzle";
import { SoloActions } from "./SoloActions";
import { SoloEnding } from "./SoloEnding";
import { SoloSituation } from "./SoloSituation";
import { SoloStatusScreen } from "./SoloStatusScreen";
import { SoloVoice } from "./SoloVoice";
import { useBoardGlide } from "./useBoardGlide";
import { useSoloQuestion } from "./useSoloQuestion";
import { type ShownRun, useBoardRatio, useSoloTable } from "./useSoloTable";

const SoloSheets = latePart(
  async () => (await import("./SoloSheets")).SoloSheets,
  ({ menu, question }) => menu.open || question !== null,
);

/** `/g/:gameId/solo`: one player, this device, no clock and no opponent. */
export default function GameSoloRoute() {
  const { gameId } = useRouteParams();
  const game = soloGames.find(({ id }) => id === gameId);
  if (!game || !isBuilt(game, "solo")) return <Redirect to={paths.solo} />;
  return <SoloScreen key={game.id} game={game} />;
}

function SoloScreen({ game }: { game: CatalogEntry }) {
  const { t } = useTranslation();
  const language = useLanguage();
  const name = game.names[language];
  const exits = useTableExits(game.id);
  const run = useSoloTable(game.id, {
    onExit: () => steps.leave(),
    onNewGame: () => steps.newGame(),
  });
  const steps = useSoloQuestion(run, exits.changeGame);
  const { view, table, date, dialogOpen } = run;
  const boardRatio = useBoardRatio(run);
  const menu = useTableMenu(openRules);
  const signedOut = useSessionToken() === null;
  const [beganSignedOut] = useState(signedOut);
  const puzzleDate = usePuzzleDate(date, "short");
  const sound = useSoundSwitch();

  const ready = view.status === "ready";
  const immersive = view.game?.layout === "immersive";
  const [talking, setTalking] = useState(false);
  const ranBeforeTalk = useRef(false);
  const covered = menu.open || steps.question !== null || dialogOpen || talking;
  const canPause = ready && view.pausable && view.resumable && !view.ended;
  const showsPause = canPause && view.paused && !covered;
  usePauseWhile(covered, run);
  useBoardFocus(ready && !(canPause && view.paused), run);
  useBoardGlide(run.board, view.ended);
  useEffect(leaveFullscreen, []);

  function openRules(): void {
    table?.module()?.runAction("rules");
  }

  function resume(): void {
    if (run.board.current) run.board.current.inert = false;
    table?.resume();
    table?.module()?.focusGameplay();
  }

  /** A reaction interrupts the run only for as long as it takes to choose it. */
  function onTalk(open: boolean): void {
    setTalking(open);
    if (open) ranBeforeTalk.current = canPause && !view.paused;
    else if (ranBeforeTalk.current && !document.hidden) resume();
  }

  return (
    <TablePage
      backgroundSrc={gameArtwork(game.artwork, "background")}
      data-testid="solo-table"
      data-status={view.status}
    >
      <GameStage fit flush>
        <GameTopbar
          title={name}
          subtitle={puzzleDate ?? (immersive ? undefined : t("modes.solo.title"))}
          // The pause takes its room.
          iconSrc={immersive ? undefined : gameArtwork(game.artwork, "icon")}
          backLabel={t("local.back")}
          onBack={steps.leave}
          action={
            <>
              {immersive && canPause && (
                <IconButton
                  icon={view.paused ? "play" : "pause"}
                  label={t(view.paused ? "solo.resume" : "solo.pause")}
                  className="ds-header-control"
                  onClick={view.paused ? resume : table?.pause}
                />
              )}
              <IconButton
                emblem={<NavIcon name={sound.picture} />}
                label={sound.label}
                pressed={!sound.on}
                className="ds-header-control"
                onClick={sound.toggle}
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
        />
        {ready && immersive && view.save === "unavailable" && (
          <p role="status" className="px-ds-gutter text-center text-ds-muted text-ds-xs">
            {t("solo.saveUnavailable")}
          </p>
        )}
        <div className="relative flex min-h-0 flex-1 flex-col">
          <div
            className={joinClasses("solo-layout", !ready && "invisible")}
            inert={!ready}
            data-layout={immersive ? "immersive" : "framed"}
            data-run={view.ended ? "over" : undefined}
            style={boardRatio ? ({ "--board-aspect": boardRatio } as CSSProperties) : undefined}
          >
            <SoloVoice run={run} />
            {!immersive && <SoloSituation gameId={game.id} run={run} quiet={covered} />}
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
                gameId={game.id}
                gameName={name}
                run={run}
                onSignUp={beganSignedOut && signedOut ? exits.signUp : null}
                onNewGame={date === null ? steps.newGame : null}
                onChangeGame={steps.leave}
              />
            )}
            {!immersive && (
              <SoloActions
                gameId={game.id}
                run={run}
                onRules={openRules}
                onResume={resume}
                onNewGame={steps.newGame}
                onSwitch={steps.switchDaily}
                onTalk={onTalk}
              />
            )}
          </div>
          {view.status === "loading" && (
            // Goes on where the screen's own loader stood.
            <div className="fixed inset-0 z-(--ds-z-raised)">
              <GameLoadingScreen artwork={game.artwork} gameName={name} label={t("solo.loading")} />
            </div>
          )}
          {view.status !== "loading" && view.status !== "ready" && (
            <SoloStatusScreen
              gameId={game.id}
              run={run}
              status={view.status}
              onNewGame={steps.newGame}
              onSwitch={steps.switchDaily}
            />
          )}
        </div>
      </GameStage>
      <SoloSheets
        gameId={game.id}
        gameName={name}
        run={run}
        menu={menu}
        question={steps.question}
        onAnswer={steps.answer}
        onNewGame={ready && date === null ? steps.newGame : null}
        onResume={immersive && canPause && view.paused ? resume : null}
      />
    </TablePage>
  );
}

/** A game that moves by itself stands still behind a sheet. */
function usePauseWhile(open: boolean, { table, view }: ShownRun): void {
  const { pausable } = view;
  useEffect(() => {
    if (open && pausable && !table?.view.get().paused) table?.pause();
  }, [open, pausable, table]);
}

/** Keys begin at the board as soon as it can be played, unless their player is busy elsewhere. */
function useBoardFocus(playable: boolean, { table }: ShownRun): void {
  useEffect(() => {
    if (!playable) return;
    return afterPaint(() => {
      if (isFocusIdle()) table?.module()?.focusGameplay();
    });
  }, [playable, table]);
}

/** The screen gives back the whole screen that the player has given to its game. */
function leaveFullscreen(): () => void {
  const wasFull = document.fullscreenElement !== null;
  return () => {
    if (!wasFull && document.fullscreenElement) document.exitFullscreen().catch(() => {});
  };
}

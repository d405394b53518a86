/*
 * Renders the page of a game whose session the caller has already prepared. One value, cover,
 * decides what is seen: a status screen, a handoff or a loader lies over the board, and null
 * leaves the board open. The same value makes the board inert, blocks guidance, disables the talk
 * part and holds back keyboard focus, so these stay in step. The ways out pass through
 * useLeaveQuestion first, and the topbar, the shell and the status screen all use the wrapped
 * result. Sheets, talk and the guest note are loaded as late parts.
 */
import { type ReactNode, useEffect, useState } from "react";
import { afterPaint } from "@/core/defer/afterPaint";
import { latePart } from "@/core/defer/latePart";
import { useSessionToken } from "@/core/session/useSession";
import { useStore } from "@/core/useStore";
import type { DeviceProfile } from "@/device/profiles";
import { withTexts } from "@/i18n/texts";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { TablePresence } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { isFocusIdle } from "@/ui/foundations/idleFocus";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { GameStage } from "@/ui/hud/GameStage";
import { GameTopbar } from "@/ui/hud/GameTopbar";
import { TablePage } from "@/ui/hud/TablePage";
import { Icon } from "@/ui/icons/Icon";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { GameLoadingScreen } from "@/ui/surfaces/GameLoadingScreen";
import type { MatchSeat } from "../matchSeat";
import { useTableMenu } from "../shell/useTableMenu";
import { DeviceShell } from "./DeviceShell";
import { DeviceStatusScreen } from "./DeviceStatusScreen";
import type { PrivacyHandoff } from "./PrivacyHandoff";
import type { TableExits } from "./tableExits";
import { useLeaveQuestion } from "./useLeaveQuestion";
import type { ShownTable } from "./useTableSession";

/**
 * The test lists the four states in which one of these sheets is on show: the menu, the settings,
 * the new game question and the leave question. A further sheet needs its own open state added
 * here.
 */
const DeviceSheets = latePart(
  withTexts(async () => (await import("./DeviceSheets")).DeviceSheets, "sheets", "play", "solo"),
  ({ menu, settingsOpen, table, leaving }) =>
    menu.open || settingsOpen || table.newGame.open || leaving.open,
);

const DeviceTalk = latePart(
  withTexts(async () => (await import("../talk/DeviceTalk")).DeviceTalk, "online", "tables"),
  // The board first.
  ({ table }) => table.seats.length > 0,
);

/**
 * Has no test of its own, because DeviceTable renders it only for a player who has been signed out
 * since the table opened.
 */
const GuestResultNote = latePart(async () => (await import("./GuestResultNote")).GuestResultNote);

/** Everyone sits at this device. */
const ALL_HERE: TablePresence = { connection: "live", absentSeats: [] };

interface DeviceTableProps {
  profile: DeviceProfile;
  mode: "bot" | "local";
  table: ShownTable<unknown>;
  roster: readonly MatchSeat[];
  /** Null where everyone plays on this device. */
  myUserId: PlayerId | null;
  /**
   * The unwrapped ways out. The component takes them under the name waysOut, so that exits in its
   * body means the version that may ask first.
   */
  exits: TableExits;
  subtitle: string;
  /** Covers the board while it goes to the next player. */
  Handoff?: typeof PrivacyHandoff;
  /** Offered beside another game. */
  nextActions?: ReactNode;
  /** Sheets of this kind of table. */
  children?: ReactNode;
}

/** The page of a game that this device referees. */
export function DeviceTable({
  profile,
  mode,
  table,
  roster,
  myUserId,
  exits: waysOut,
  subtitle,
  Handoff,
  nextActions,
  children,
}: DeviceTableProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const { status, handoff, hasState, session, newGame } = table;
  const { artwork } = profile.presentation;
  const isReady = status === "ready";
  // Reduces the view to a boolean, since the page only needs to know whether there is a result and
  // not what each move changed.
  const isOver = useStore(table.view, ({ result }) => result !== null);
  // Leaving loses something only if the game is running and cannot be saved. With save
  // "unavailable" but a result already set, this is false and the player leaves without a
  // question.
  const isAtRisk = isReady && !isOver && table.save === "unavailable";
  // Nobody is held up by a question that cannot be shown.
  const { exits, question } = useLeaveQuestion(waysOut, () => isAtRisk && DeviceSheets.isHere());
  // A ready table without a state or a handoff still counts as loading, because there is nothing
  // to draw yet. The value only chooses how the cover is positioned; coverOf makes its own checks.
  const isLoading = status === "loading" || (isReady && !handoff && !hasState);
  // False until the session has its module, so the help entry appears only once the rules can
  // really be opened.
  const hasRules = session?.module()?.supportsAction("rules") ?? false;
  const openRules = () => session?.module()?.runAction("rules");
  const menu = useTableMenu(openRules);
  const [settingsOpen, setSettingsOpen] = useState(false);
  const signedOut = useSessionToken() === null;
  // State keeps the value of the first render. The guest note needs both this and the present
  // value: signing in during the game removes the note, and signing out during the game does not
  // bring it up.
  const [beganSignedOut] = useState(signedOut);
  const cover = coverOf();
  // Passing null while something covers the board makes the value change when the cover goes, and
  // that change starts the focus effect again after each handoff.
  useBoardFocus(cover === null ? session : null);

  // The declaration is hoisted, so the call above it works, but it reads constants such as
  // isReady, handoff and exits. The call must stay below those, or it throws a ReferenceError. The
  // order of the checks is the priority of the covers: failure, handoff, open board, loader.
  function coverOf(): ReactNode {
    // Any status besides these two gets the status screen, so a newly added status lands here
    // unless it is named.
    if (status !== "ready" && status !== "loading") {
      return (
        <DeviceStatusScreen
          status={status}
          local={mode === "local"}
          onRetry={table.retry}
          onNewGame={newGame.ask}
          onExit={exits.exit}
        />
      );
    }
    // Comes before the hasState check, because during a handoff the state may already be there and
    // the board would otherwise show. Without a Handoff component the handoff is ignored here.
    if (isReady && handoff && Handoff) {
      // The seat is compared with user ids and is not used as an index. If no player matches, the
      // name is empty.
      const next = roster.find((player) => player.userId === handoff.seat);
      return <Handoff name={next?.name ?? ""} onReady={handoff.taken} />;
    }
    // The only path that returns null, and so the only one that uncovers the board.
    if (isReady && hasState) return null;
    return (
      <GameLoadingScreen
        artwork={artwork}
        gameName={profile.names[language]}
        label={t("loading.game")}
      />
    );
  }

  // The board stays mounted under the cover, so that table.board keeps its element during loading
  // and handoffs. It is inert against input and invisible to the eye. The matchId combines mode
  // and game: chess gives "device:chess" against a bot and "local:chess" on a shared device, which
  // keeps the two apart.
  return (
    <TablePage
      backgroundSrc={gameArtwork(artwork, "background")}
      data-testid={`device-${mode}-table`}
    >
      <GameStage fit flush>
        <GameTopbar
          title={profile.names[language]}
          subtitle={subtitle}
          iconSrc={gameArtwork(artwork, "icon")}
          backLabel={t("local.back")}
          onBack={exits.exit}
          action={
            <IconButton
              emblem={<NavIcon name="settings" caption={t("match.tools.settings")} />}
              label={t("match.settings.title")}
              className="ds-header-control"
              onClick={() => setSettingsOpen(true)}
            />
          }
        />
        {isReady && table.save === "unavailable" && (
          <p role="status" className="px-ds-gutter text-center text-ds-muted text-ds-xs">
            {t("device.saveUnavailable")}
          </p>
        )}
        <div className="relative flex min-h-0 flex-1 flex-col">
          <div
            inert={cover !== null}
            className={joinClasses("flex min-h-0 flex-1 flex-col", cover !== null && "invisible")}
          >
            <DeviceShell
              view={table.view}
              profile={profile}
              roster={roster}
              myUserId={myUserId}
              presence={ALL_HERE}
              {...(mode === "bot" && { turnSeconds: 0 })}
              matchId={`${mode === "bot" ? "device" : "local"}:${profile.id}`}
              guidanceBlocked={cover !== null}
              canSurrender={false}
              showPresence={false}
              {...(hasRules && { onHelp: openRules })}
              talk={(seated) => (
                <DeviceTalk
                  mode={mode}
                  table={seated}
                  session={session}
                  handoverMs={profile.presentation.handoverMs}
                  disabled={cover !== null}
                />
              )}
              onOpenOptions={() => menu.setOpen(true)}
              optionsOpen={menu.open}
              onLeave={exits.exit}
              onChangeGame={exits.changeGame}
              result={{
                mode,
                next: (
                  <div className="game-result__next">
                    <PlayAgain onClick={table.restart} />
                    {nextActions}
                  </div>
                ),
                ...(beganSignedOut &&
                  signedOut && { receipts: <GuestResultNote compact onSignUp={exits.signUp} /> }),
              }}
            >
              <div ref={table.board} className="h-full" />
            </DeviceShell>
          </div>
          {cover && (
            <div
              className={joinClasses(
                "inset-0 z-(--ds-z-raised)",
                // Goes on where the screen's own loader stood.
                isLoading ? "fixed" : "absolute",
              )}
            >
              {cover}
            </div>
          )}
        </div>
      </GameStage>

      <DeviceSheets
        table={table}
        menu={menu}
        gameId={profile.id}
        mode={mode}
        hasRules={hasRules}
        settingsOpen={settingsOpen}
        onSettingsClose={() => setSettingsOpen(false)}
        leaving={question}
      />
      {children}
    </TablePage>
  );
}

function PlayAgain({ onClick }: { onClick: () => void }) {
  const { t } = useTranslation();
  return (
    <Button size="lg" block icon={<Icon name="replay" />} onClick={onClick}>
      {t("match.playAgain")}
    </Button>
  );
}

/** Keys begin at the board as soon as it can be seen, unless their player is busy elsewhere. */
function useBoardFocus(open: ShownTable<unknown>["session"]): void {
  // Whatever afterPaint returns becomes the cleanup of the effect, which React runs when the
  // session changes or the page unmounts.
  useEffect(() => {
    if (!open) return;
    // Until this render the board was invisible, and an invisible element cannot take focus.
    return afterPaint(() => {
      // Checked inside the callback and not when it is scheduled, so that a focus the player has
      // moved in the meantime is respected.
      if (isFocusIdle()) open.module()?.focusGameplay();
    });
  }, [open]);
}

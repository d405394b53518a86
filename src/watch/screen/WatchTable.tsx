import type { GameProfile } from "@/catalog/online/gameProfile";
import { DEVICE_PROFILES } from "@/device/profiles";
import { useTranslation } from "@/i18n/useTranslation";
import { OnlinePlayers } from "@/match/online/OnlinePlayers";
import { useEndedOutcome } from "@/match/online/useEndedOutcome";
import { namedSeats } from "@/match/online/useOnlinePlay";
import { GameShell } from "@/match/shell/GameShell";
import type { TableMenu } from "@/match/shell/useTableMenu";
import type { PlayerId } from "@/runtime/rules/state";
import { IconButton } from "@/ui/buttons/IconButton";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { SpectatorCompanion } from "./CompanionDrawer";
import type { NextWatch } from "./findNextWatch";
import { WatchReceipts, WatchResultActions } from "./WatchResult";
import type { WatchedMatch, WatchView } from "./watchedMatch";

interface WatchTableProps {
  matchId: string;
  profile: GameProfile;
  watched: WatchedMatch;
  view: WatchView;
  next: NextWatch | null;
  /** Opens predictions and cheers. */
  companion: TableMenu;
  onHelp?: () => void;
  onExit: () => void;
  onChangeGame: () => void;
  onWatchNext: () => void;
  onPlayGame: (gameId: string) => void;
  onAllGames: () => void;
  onResultShown: (shown: boolean) => void;
}

const MAX_ABOVE = 3;

/**
 * Returns the player shown below the board, for games with a fixed seating order and for tables
 * with many players.
 */
function frontPlayer({ presentation, roster }: WatchView): PlayerId | null {
  const hasFront =
    ["around", "anticlockwise"].includes(presentation?.seating ?? "") || roster.length > MAX_ABOVE;
  return (hasFront && roster.find(({ seat }) => seat === 0)?.userId) || null;
}

/** A match in the usual frame, for spectators. */
export function WatchTable(props: WatchTableProps) {
  const { matchId, profile, watched, view, companion } = props;
  const translation = useTranslation();
  const { t } = translation;
  // If the match is already over when the spectator arrives, the board is shown before the result.
  const outcome = useEndedOutcome(view.phase === "loading" ? null : view.ended);
  const isOver = view.phase === "ended";
  return (
    <OnlinePlayers matchId={matchId}>
      <GameShell
        profile={DEVICE_PROFILES[profile.id]!}
        adapter={view.presentation}
        state={view.state}
        roster={namedSeats(view.roster, translation)}
        myUserId={null}
        anchorUserId={frontPlayer(view)}
        presence={view.presence}
        showPresence={false}
        deadline={view.deadline}
        {...(view.turnSeconds !== null && { turnSeconds: view.turnSeconds })}
        missedTurns={view.missedTurns}
        matchId={matchId}
        canSurrender={false}
        onHelp={props.onHelp}
        onLeave={props.onExit}
        {...(profile.availability.available && { onChangeGame: props.onChangeGame })}
        outcomeOverride={outcome}
        onResultShown={props.onResultShown}
        toolbarLead={
          <IconButton
            emblem={<NavIcon name="emoji" caption={t("watch.companion.action")} />}
            label={t("watch.companion.title")}
            title={t("watch.companion.title")}
            expanded={companion.open}
            disabled={view.phase !== "live" || view.covered}
            className="game-action"
            onIntent={SpectatorCompanion.preload}
            onClick={() => companion.setOpen(true)}
          />
        }
        result={{
          mode: "watch",
          ...(isOver && {
            next: <WatchResultActions {...props} />,
            receipts: <WatchReceipts matchId={matchId} peak={view.peak} />,
          }),
        }}
      >
        <div
          ref={watched.placeBoard}
          className={joinClasses(
            "h-full transition duration-300",
            view.phase === "loading" && "opacity-0",
          )}
        />
      </GameShell>
    </OnlinePlayers>
  );
}

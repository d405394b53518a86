/*
 * Draws an online session from the stores that `useOnlinePlay` provides: the lobby before a match,
 * then the board, then the result on top of it. `OnlineMatchScreen` follows the phase and owns the
 * page around the board, including the holds that depend on the phase. `Table` exists once there
 * is a table; it follows the match and the rematch and passes them to the shell. The board element
 * is created by the screen but placed inside `Table`, so its ref is empty until a table exists.
 * Actions go back through `play` and `table`, or through the callbacks from the route.
 */
import { type ReactNode, useEffect, useRef, useState } from "react";
import { forgetMyMatches } from "@/account/myMatches";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { latePart } from "@/core/defer/latePart";
import { useStoreAfterPaint } from "@/core/defer/useStoreAfterPaint";
import { useLiveFallback } from "@/core/realtime/useLiveFallback";
import { createStore } from "@/core/store";
import { useForegroundHold, useOfflineHold } from "@/core/update/foregroundHold";
import { useUpdateHold } from "@/core/update/useUpdate";
import { useStore } from "@/core/useStore";
import { DEVICE_PROFILES } from "@/device/profiles";
import { withTexts } from "@/i18n/texts";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { IconButton } from "@/ui/buttons/IconButton";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { GameStage } from "@/ui/hud/GameStage";
import { GameTopbar } from "@/ui/hud/GameTopbar";
import { TablePage } from "@/ui/hud/TablePage";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { GameLoadingScreen } from "@/ui/surfaces/GameLoadingScreen";
import { GameShell } from "../shell/GameShell";
import { LateChatDrawerButton } from "./LateChatDrawerButton";
import { LobbyError } from "./lobby/LobbyError";
import { LobbyPanel } from "./lobby/LobbyPanel";
import { useQueuePhase } from "./lobby/useQueuePhase";
import { OnlinePlayers } from "./OnlinePlayers";
import type { MatchStart, OnlinePlay, PlayView } from "./onlinePlay";
import { NO_MATCH } from "./onlineTable";
import { PartyResultNextGate } from "./PartyResultNext";
import { MatchReceipt } from "./receipts/MatchReceipt";
import { RematchPanel, resultIsPrimary } from "./rematch/RematchPanel";
import { ResultFriendButton } from "./rematch/ResultFriendButton";
import { useOnlineTableLock } from "./tableLock";
import { useEndedOutcome } from "./useEndedOutcome";
import { useInvitationOffer } from "./useInvitationOffer";
import { namedSeats, useOnlinePlay } from "./useOnlinePlay";

const OnlineTalk = latePart(
  withTexts(() => import("../talk/OnlineTalk"), "chat"),
  "OnlineTalk",
);

const MatchSettingsSheet = latePart(
  () => import("../shell/MatchSettingsSheet"),
  "MatchSettingsSheet",
  ({ open }) => open,
);

const MatchTimeline = latePart(
  () => import("./timeline/MatchTimeline"),
  "MatchTimeline",
  ({ open }) => open,
);

/* Loads late, because few matches have spectators. */
const WatcherCount = latePart(
  withTexts(() => import("./WatcherCount"), "watch"),
  "WatcherCount",
  ({ count }) => Boolean(count),
);
/**
 * `Table` sets `ready` from `resultShown`, so the condition is met only after the shell has
 * reported the result as shown.
 */
const CheerReceipt = latePart(
  withTexts(() => import("./receipts/CheerReceipt"), "watch"),
  "CheerReceipt",
  ({ ready }) => ready,
);

interface OnlineMatchScreenProps {
  profile: GameProfile;
  start: MatchStart;
  onExit: () => void;
  onChangeGame: () => void;
  onNeedLogin: () => void;
  onResumeElsewhere: (gameId: string) => void;
  onReturnTo: (matchId: string | null) => void;
  onOpenParty: () => void;
  /** Opens the player's party, which they must leave before joining another table. */
  onLeaveParty: () => void;
  /** Absent if the game has no bots. */
  onPlayBot?: () => void;
}

/**
 * Shown until `useOnlinePlay` returns a play. Its phase isn't `match`, so the top bar has its
 * lobby form, and neither the lobby panel nor the board is drawn without a play.
 */
const BEFORE: PlayView = {
  phase: "connecting",
  error: null,
  cooldownUntil: null,
  resumeEnded: false,
  table: null,
  ended: null,
};
/**
 * Hooks can't be skipped, so `useStore` needs a store even before there is a play or a table.
 * These are created once, outside the component, so that each render passes the same one.
 */
const NO_PLAY = createStore(BEFORE);
const NO_TABLE = createStore(NO_MATCH);

/** The whole online session: search, match, result and the next match. */
export function OnlineMatchScreen(props: OnlineMatchScreenProps) {
  const { profile, start, onExit } = props;
  const { t } = useTranslation();
  const language = useLanguage();
  const board = useRef<HTMLDivElement>(null);
  const [settingsOpen, setSettingsOpen] = useState(false);
  // The route redirects games that have no device profile, so the lookup finds one. Another caller
  // would have to check this first.
  const device = DEVICE_PROFILES[profile.id]!;
  const { hiddenInformation } = device;
  const play = useOnlinePlay({ ...props, gameId: profile.id, start, hiddenInformation }, board);
  const view = useStore(play?.view ?? NO_PLAY);
  const { phase, table, ended } = view;
  const match = table?.view ?? NO_TABLE;
  // The screen picks single fields, as it needs little of the match. `Table` reads the whole view.
  const booting = useStore(match, (now) => now.booting);
  const source = useStore(match, (now) => now.source);
  const spectators = useStore(match, (now) => now.spectators);
  const inMatch = phase === "match";
  // The phase is still `match` while the result is shown. The layout therefore follows `inMatch`,
  // while the spectator count and the hint on the back button follow `isPlaying` and go away when
  // the game ends.
  const isPlaying = inMatch && !ended;

  useQueuePhase(phase);
  // Covers the search and an open room too, not just the game. The result doesn't count, so this
  // hold ends with the game.
  useUpdateHold(phase === "searching" || phase === "room" || isPlaying);
  useOnlineTableLock(phase !== "lobby", ended !== null);
  const offline = useForegroundHold(isPlaying);
  // Also held during the result, because the opponent may still offer a rematch.
  useOfflineHold(inMatch);
  // Depends on the table as well as on the value, so that a table which appears while `offline` is
  // already true is told at once.
  useEffect(() => table?.setOffline(offline), [table, offline]);
  // The effect does nothing but return `forgetMyMatches` as its cleanup, so the call comes when
  // the screen unmounts, not when it opens.
  useEffect(() => forgetMyMatches, []);

  const { artwork } = profile.presentation;
  const name = profile.names[language];
  // If the player returns to a match or is called to it, only the match knows how it was made.
  const isAmongFriends = source ? source === "party" : start.kind !== "quick";
  // For example, a start of kind `room-join` gives the room title until the match reports its
  // source; if that is `matchmaking`, the title changes to the quick one.
  const title = t(`modes.${isAmongFriends ? "room" : "quick"}.title`);
  // In a room, the back button cancels the room and leaves the exit to what follows from that; in
  // other phases it exits directly. `Table` has the match id as its key, so the next match gets
  // fresh state and a new board element. While the match boots, that element is transparent but
  // present, since the module needs a place to draw, and the loading screen lies over it.
  return (
    <TablePage backgroundSrc={gameArtwork(artwork, "background")} data-testid="online-table">
      <GameStage fit={inMatch} flush={inMatch}>
        <GameTopbar
          title={inMatch ? name : title}
          {...(inMatch && { subtitle: title, iconSrc: gameArtwork(artwork, "icon") })}
          backLabel={t("local.back")}
          {...(isPlaying && { backTitle: t("match.backRunning") })}
          onBack={phase === "room" ? () => void play?.room?.cancelRoom() : onExit}
          action={
            <>
              {isPlaying && <WatcherCount count={spectators} explain />}
              <LateChatDrawerButton />
              <IconButton
                emblem={<NavIcon name="settings" caption={t("match.tools.settings")} />}
                label={t("match.settings.title")}
                className="ds-header-control"
                onClick={() => setSettingsOpen(true)}
              />
            </>
          }
        />
        {play && view.error && (
          <LobbyError view={view} play={play} onLeaveParty={props.onLeaveParty} />
        )}
        {play && !inMatch && (
          <LobbyPanel
            play={play}
            view={view}
            profile={profile}
            start={start}
            onExit={onExit}
            onPlayBot={props.onPlayBot}
          />
        )}
        <div className={joinClasses("relative flex min-h-0 flex-1 flex-col", !inMatch && "hidden")}>
          {play && table && (
            <Table key={table.matchId} {...props} play={play} view={view}>
              <div
                ref={board}
                className={joinClasses("h-full transition duration-300", booting && "opacity-0")}
              />
            </Table>
          )}
          {booting && (
            <div className="fixed inset-0 z-(--ds-z-raised)">
              <GameLoadingScreen artwork={artwork} gameName={name} label={t("loading.game")} />
            </div>
          )}
        </div>
      </GameStage>
      <MatchSettingsSheet open={settingsOpen} onClose={() => setSettingsOpen(false)} />
    </TablePage>
  );
}

/**
 * `children` is the board element, created by the screen because the ref to it is also passed to
 * `useOnlinePlay`.
 */
interface TableProps extends OnlineMatchScreenProps {
  play: OnlinePlay;
  view: PlayView;
  children: ReactNode;
}

/**
 * Must be rendered only while `view.table` is set and `play.me()` returns a player, because both
 * are used without a check.
 */
function Table({ play, view, children, profile, start, ...props }: TableProps) {
  const table = view.table!;
  const match = useStoreAfterPaint(table.view);
  const rematch = useStore(play.rematch.view);
  const outcome = useEndedOutcome(match.ended);
  const translation = useTranslation();
  // A party's next step counts as primary until the gate reports otherwise through `onPrimary`.
  const [partyPrimary, setPartyPrimary] = useState(true);
  const [resultShown, setResultShown] = useState(false);
  const [timelineOpen, setTimelineOpen] = useState(false);
  const [conceded, setConceded] = useState(false);
  const device = DEVICE_PROFILES[profile.id]!;
  const { id, publicId } = play.me()!;
  const myUserId = Number(id);
  const rival = view.ended?.rival ?? null;
  // Both must hold: the player began with a quick search, and the match came from one. A match
  // without a source counts as matchmaking. If a quick start ends up in a match whose source is
  // `party`, `findNew` is undefined and no new search is offered.
  const isQuick = start.kind === "quick" && (match.source ?? "matchmaking") === "matchmaking";
  const isParty = match.source === "party";
  const findNew = isQuick ? play.findNew : undefined;
  // With a rival, playing again goes through `play.playAgain`. Without one it means a new search,
  // or nothing if the match wasn't a quick one; the result then gets `undefined` here, and
  // `resultIsPrimary` gets false.
  const playAgain = rival ? play.playAgain : findNew;
  // A reload shows the result again. After conceding to a stranger, it does so only for an offer.
  const isOffered = rematch.phase.kind === "offered" || rematch.phase.kind === "incoming";
  // Conceding to a stranger makes this true. If the rival then offers a rematch, the phase becomes
  // `incoming` and it turns false again, so the result may reopen.
  const isOver = !isParty && conceded && !isOffered;
  const hasLoaded = match.state !== null;
  useEffect(() => {
    // Nothing is written before the first state has arrived. After that, each change of `isOver`
    // is passed on.
    if (hasLoaded) play.setReopening(!isOver);
  }, [play, hasLoaded, isOver]);
  useInvitationOffer(match.ended !== null, match.roster, publicId);
  // Finds offers that were made while the live channel was down.
  useLiveFallback(rival && !isParty ? play.echo : null, () => void play.rematch.refresh());
  // Conceding takes precedence over a delayed move. The value is also the end of a text key, such
  // as `match.conceding`. If neither applies, it is false or undefined, and spreading it adds no
  // `meanwhile`.
  const underWay = match.conceding
    ? "conceding"
    : match.presentation?.isDelayed?.() && "confirming";
  // Without a module this is false, so the shell gets no `onHelp`.
  const hasRules = table.module()?.supportsAction("rules") ?? false;

  // The result has its next step and receipts only once `view.ended` is set. A party gets the
  // gate: a next match of the same game is entered in place, while another game needs the route.
  // Other matches get the rematch panel, with a separate search button only if there is a rival,
  // as otherwise playing again is already that search. The friend button needs a rival with a
  // public id.
  return (
    <OnlinePlayers matchId={match.matchId}>
      <GameShell
        profile={device}
        adapter={match.presentation}
        state={match.state}
        roster={namedSeats(match.roster, translation)}
        myUserId={myUserId}
        presence={match.presence}
        deadline={match.deadline}
        {...(match.turnSeconds !== null && { turnSeconds: match.turnSeconds })}
        missedTurns={match.missedTurns}
        matchId={match.matchId}
        guidanceBlocked={match.booting}
        {...(underWay && { meanwhile: translation.t(`match.${underWay}`) })}
        {...(hasRules && { onHelp: () => table.module()?.runAction("rules") })}
        onOpenTimeline={() => setTimelineOpen(true)}
        onSurrender={() => {
          // Kept in this component only, so a new match starts without it. Outside a party it
          // makes `isOver` true.
          setConceded(true);
          table.surrender();
        }}
        onLeave={props.onExit}
        onChangeGame={props.onChangeGame}
        leaving="continues"
        talk={(seated) => (
          <OnlineTalk
            table={seated}
            matchId={table.matchId}
            echo={play.echo}
            myPublicId={publicId}
          />
        )}
        outcomeOverride={outcome}
        onResultShown={setResultShown}
        result={{
          mode: match.rated ? "ranked" : "friendly",
          ...(view.ended && {
            next: isParty ? (
              <PartyResultNextGate
                matchId={match.matchId}
                onPrimary={setPartyPrimary}
                onNextMatch={(gameId, matchId) =>
                  gameId === profile.id ? play.enterMatch(matchId) : props.onResumeElsewhere(gameId)
                }
              />
            ) : (
              <RematchPanel
                opponent={rival}
                phase={rematch.phase}
                busy={rematch.busy}
                onAccept={() => void play.rematch.want()}
                onDecline={() => void play.rematch.drop()}
                onPlayAgain={playAgain}
                {...(rival && { onFindNew: findNew })}
              />
            ),
            primary: isParty
              ? partyPrimary
              : resultIsPrimary(rematch.phase, playAgain !== undefined),
            receipts: (
              <>
                <MatchReceipt matchId={table.matchId} rated={match.rated} />
                <CheerReceipt matchId={table.matchId} ready={resultShown} />
              </>
            ),
          }),
          ...(rival?.publicId && {
            seatAction: {
              playerId: rival.opponentId,
              node: <ResultFriendButton publicId={rival.publicId} />,
            },
          }),
        }}
      >
        {children}
      </GameShell>
      <MatchTimeline
        open={timelineOpen}
        onClose={() => setTimelineOpen(false)}
        matchId={match.matchId}
        seq={match.seq}
        gameId={profile.id}
        players={namedSeats(match.roster, translation)}
        onHighlight={match.presentation?.highlight}
      />
    </OnlinePlayers>
  );
}

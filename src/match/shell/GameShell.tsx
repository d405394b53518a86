import "./shell.css";
import {
  type CSSProperties,
  memo,
  type ReactNode,
  useCallback,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { latePart } from "@/core/defer/latePart";
import type { DeviceProfile } from "@/device/profiles";
import { withTexts } from "@/i18n/texts";
import { useLanguage, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { TableOutcome, TablePresence, TablePresentation } from "@/runtime/contract";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { prefersReducedMotion } from "@/ui/foundations/motion";
import { readsSame } from "@/ui/foundations/readsSame";
import type { MatchSeat } from "../matchSeat";
import type { ResultSlots } from "./result/resultSlots";
import { placeSeats } from "./seats/placeSeats";
import { SeatRow } from "./seats/SeatRow";
import { seatHolder } from "./seats/seatView";
import { TableSituation } from "./status/TableSituation";
import { TableActions } from "./TableActions";
import { tableFacts } from "./tableFacts";
import type { LastWord, TalkTable } from "./talkTable";
import { useFactsWhenIdle } from "./useFactsWhenIdle";
import { finaleLook, useFinale } from "./useFinale";
import { useMoves } from "./useMoves";
import { useTableMenu } from "./useTableMenu";

export interface GameShellProps {
  profile: Pick<DeviceProfile, "names" | "turnSeconds" | "turnModel"> & {
    presentation: Pick<DeviceProfile["presentation"], "supportsRematch">;
  };
  /** Null while the table is loading. */
  adapter: TablePresentation | null;
  state: GameState | null;
  roster: readonly MatchSeat[];
  /** Null for spectators and on a shared device. */
  myUserId: PlayerId | null;
  presence: TablePresence;
  /** End of the current turn (epoch ms). */
  deadline: number | null;
  /** Overrides the game's own turn length; 0 for turns without a time limit. */
  turnSeconds?: number;
  missedTurns: Readonly<Record<PlayerId, number>>;
  matchId: string;
  /** Replaces the status line above the board. */
  meanwhile?: string;
  guidanceBlocked?: boolean;
  canSurrender?: boolean;
  showPresence?: boolean;
  /** The player in the bottom row, if it isn't the viewer. */
  anchorUserId?: PlayerId | null;
  /** Opens the game's guide. */
  onHelp?: () => void;
  /** For screens with their own options menu: opens it. `optionsOpen` is its state. */
  onOpenOptions?: () => void;
  optionsOpen?: boolean;
  onSurrender?: () => void;
  onLeave: () => void;
  onChangeGame?: () => void;
  leaving?: "continues" | "ends";
  result?: ResultSlots;
  /** Opens the list of moves, if the match has one. */
  onOpenTimeline?: () => void;
  menuActions?: ReactNode;
  toolbarLead?: ReactNode;
  /** Renders the buttons for reactions and chat, in the bar below the table. */
  talk?: (table: TalkTable) => ReactNode;
  /** The official result. Takes precedence over the one that the board reads from its state. */
  outcomeOverride?: TableOutcome | null;
  onResultShown?: (shown: boolean) => void;
  thinkingPlayers?: readonly PlayerId[];
  children: ReactNode;
}

/**
 * Loads its pictures as well, so that the result is complete even if the device is offline by then.
 */
const MatchResultPanel = latePart(
  withTexts(async () => {
    const [panel, { preloadResultPictures }] = await Promise.all([
      import("./result/MatchResultPanel"),
      import("./result/preloadResultPictures"),
    ]);
    preloadResultPictures();
    return panel;
  }, "sheets"),
  "MatchResultPanel",
);

const TableMenuSheet = latePart(
  withTexts(() => import("./TableMenuSheet"), "sheets"),
  "TableMenuSheet",
  ({ open }) => open,
);

/** Loads late, because a table that has just opened is connected. */
const ReconnectOverlay = memo(
  latePart(() => import("./status/ReconnectOverlay"), "ReconnectOverlay"),
  readsSame,
);

const NO_COLORS: readonly string[] = [];

/**
 * Width divided by height. Below this ratio, a board on a phone can grow only if the seats give up
 * some height.
 */
const TALL_BOARD = 0.8;

/** The layout of every table: seats, status, board, result, and the bar below. */
export function GameShell(props: GameShellProps) {
  const { profile, adapter, state, myUserId, presence, matchId, result } = props;
  const { canSurrender = true, showPresence = true, guidanceBlocked = false } = props;
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const language = useLanguage();
  const menu = useTableMenu(() => props.onHelp?.());
  const [lastWord, setLastWord] = useState<LastWord | null>(null);

  const isBusy = adapter?.isBusy?.() === true;
  const moves = useMoves(matchId, state, adapter);
  const read = () =>
    tableFacts({
      ...props,
      moves,
      absentSeats: presence.absentSeats,
      connection: presence.connection,
      thinking: props.thinkingPlayers,
      fallbackName: (seat, isBot) =>
        `${t(isBot ? "online.bot" : "local.player")} ${format(seat + 1)}`,
    });
  const facts = useFactsWhenIdle(read, isBusy, matchId, state?.moveSeq, adapter?.shown?.());
  const [wasReplaced, setWasReplaced] = useState(false);
  // When a delayed move arrives, it is animated first. The old status must not reappear meanwhile.
  const isReplaced = props.meanwhile !== undefined || (isBusy && wasReplaced);
  if (isReplaced !== wasReplaced) setWasReplaced(isReplaced);
  const meanwhile = props.meanwhile ?? ((isBusy && adapter?.meanwhile?.()) || null);
  const busyNow = useEffectEvent(() => isBusy);
  const isBusyNow = useCallback(() => busyNow(), []);
  const { outcome, seats, deadline, anchor } = facts;
  const finished = outcome !== null;
  const inFinale = useFinale(
    state !== null && !finished,
    finished,
    finaleLook(state && adapter?.finaleMs?.(state), prefersReducedMotion()),
  );
  useResultReport(finished && !inFinale, props.onResultShown);

  const seatColors = adapter?.seatColors ?? NO_COLORS;
  const active = seats.filter((seat) => seat.active);
  const race = profile.turnModel.independentSeats;
  const plays = myUserId !== null || result?.mode === "local";
  const turnSeconds = props.turnSeconds ?? profile.turnSeconds;
  const rows = placeSeats(seats, adapter?.seating, anchor, language === "fa");
  const row = {
    colors: seatColors,
    darkColors: adapter?.seatDark ?? [],
    deadline,
    // The turn is over, but its last move is still being animated.
    stopped: deadline !== props.deadline,
    turnSeconds,
    showPresence,
    concurrent: active.length > 1 || profile.turnModel.kind === "simultaneous",
    race,
  };
  const corners = rows.topLayout === "corner";
  // Nobody waits for players who have left for good.
  const awaited = seats.filter(({ connection, out }) => connection === "disconnected" && !out);
  const allHere = presence.connection === "live" && awaited.length === 0;

  if (!finished && lastWord) setLastWord(null);
  const optionsOpen = props.onOpenOptions ? props.optionsOpen === true : menu.open;
  const board = adapter?.board;
  // A spectator could only leave, and the button for that is in the top bar.
  const hasMenu = result?.mode !== "watch";

  const { setOpen } = menu;
  const openMenu = useCallback(() => setOpen(true), [setOpen]);

  const talkers = useStableValue(seats.map(seatHolder));
  const ending = useStableValue(outcome);
  const { talk: drawTalk } = props;
  const talk = useMemo(
    () =>
      drawTalk?.({
        seats: talkers,
        seatColors,
        outcome: ending,
        onLastWord: setLastWord,
        anchor: talkers.find(({ playerId }) => playerId === anchor) ?? null,
      }),
    [drawTalk, talkers, seatColors, ending, anchor],
  );

  return (
    <div
      className="game-match-layout"
      data-testid="game-shell"
      data-board-sizing={board?.sizing ?? "fit"}
      data-board-shape={board && board.width < board.height * TALL_BOARD ? "tall" : undefined}
      data-seating={corners ? "corners" : undefined}
      data-plays={plays || undefined}
      style={
        board &&
        ({
          "--board-aspect": `${board.width} / ${board.height}`,
          "--board-aspect-n": board.width / board.height,
        } as CSSProperties)
      }
    >
      <div className="game-match-play">
        <SeatRow
          {...row}
          seats={rows.top}
          layout={rows.topLayout}
          className="game-match-seats-top"
        />
        <TableSituation
          key={matchId}
          facts={facts}
          seatColors={seatColors}
          hasTips={adapter?.guidance !== undefined}
          meanwhile={meanwhile ?? (isReplaced ? "" : null)}
          inFinale={inFinale}
          shared={result?.mode === "local"}
          plays={plays}
          guidanceBlocked={guidanceBlocked || !allHere}
          turnSeconds={turnSeconds}
          race={race}
          corners={corners}
          isBusy={isBusyNow}
        />
        <div className="game-match-board">
          <div className="game-match-surface" inert={finished && !adapter?.hasDialog?.()}>
            {props.children}
          </div>
          {!finished && result?.mode !== "watch" && (
            <ReconnectOverlay presence={presence} awaited={awaited} />
          )}
          {outcome && (
            <MatchResultPanel
              key={matchId}
              outcome={outcome}
              seats={seats}
              myPlayerId={myUserId}
              seatColors={seatColors}
              gameName={profile.names[language]}
              lastWord={lastWord}
              slots={offeredSlots(result, profile.presentation.supportsRematch)}
              held={inFinale}
              replay={state && adapter?.resultReplay?.(state)}
              onLeave={props.onLeave}
              onChangeGame={props.onChangeGame}
            />
          )}
        </div>
        {rows.bottom.length > 0 && (
          <SeatRow
            {...row}
            seats={rows.bottom}
            layout={rows.bottomLayout}
            className="game-match-seats-bottom"
          />
        )}
      </div>
      <TableActions
        lead={props.toolbarLead}
        talk={talk}
        onHelp={finished ? undefined : props.onHelp}
        onOptions={props.onOpenOptions ?? (hasMenu ? openMenu : undefined)}
        optionsOpen={optionsOpen}
      />
      {hasMenu && !props.onOpenOptions && (
        <TableMenuSheet
          open={menu.open}
          menu={menu}
          hasTools={props.talk !== undefined}
          hasRules={props.onHelp !== undefined}
          seats={seats}
          finished={finished}
          leaving={props.leaving}
          onOpenTimeline={props.onOpenTimeline}
          onLeave={props.onLeave}
          onSurrender={canSurrender ? props.onSurrender : undefined}
        >
          {props.menuActions}
        </TableMenuSheet>
      )}
    </div>
  );
}

/**
 * Returns the previous object while the new one has equal content, so that memoized children don't
 * render again.
 */
function useStableValue<T>(latest: T): T {
  const held = useRef(latest);
  const steady = readsSame({ it: held.current }, { it: latest }) ? held.current : latest;
  useLayoutEffect(() => {
    held.current = steady;
  });
  return steady;
}

function useResultReport(shown: boolean, onResultShown: GameShellProps["onResultShown"]): void {
  const report = useEffectEvent(() => onResultShown?.(shown));
  // biome-ignore lint/correctness/useExhaustiveDependencies: reports every change of `shown`.
  useEffect(() => report(), [shown]);
}

/**
 * Removes the rematch if the game doesn't support one. For spectators, `next` isn't a rematch but
 * the next match to watch.
 */
function offeredSlots(slots: ResultSlots | undefined, rematch: boolean): ResultSlots | undefined {
  if (!slots || rematch || slots.mode === "watch") return slots;
  return { ...slots, next: undefined, primary: false };
}

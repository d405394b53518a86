/*
 * Shows the moves of a match in a sheet, grouped by turn, with the newest at the bottom.
 * `MatchTimeline` takes the history from `useMatchHistory` and picks one view for it: a retry, a
 * spinner, an empty state or the list. `Turns` splits the flat list of events into groups and
 * looks after the scroll position. `TimelineEntry` then writes a single event, either as text or
 * as a button that highlights its cells.
 */
import "./timeline.css";
import { useMemo, useRef } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useFollowTail } from "@/social/chat/useFollowTail";
import { Button } from "@/ui/buttons/Button";
import { Pressable } from "@/ui/buttons/Pressable";
import { Sheet } from "@/ui/overlays/Sheet";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { RetryState } from "@/ui/surfaces/RetryState";
import { Spinner } from "@/ui/surfaces/Spinner";
import { eventText, groupTimeline, type TimelineEvent, type TurnGroup } from "./matchHistory";
import { type MatchHistory, useMatchHistory } from "./useMatchHistory";

interface MatchTimelineProps {
  open: boolean;
  onClose: () => void;
  matchId: string;
  /** Number of the current state. */
  seq: number;
  gameId: string;
  players: readonly { seat: number; name: string }[];
  /** Highlights the cells of an entry on the board. */
  onHighlight?: (cells: readonly unknown[]) => void;
}

export function MatchTimeline({ open, onClose, matchId, seq, ...turns }: MatchTimelineProps) {
  const { t } = useTranslation();
  // The hook runs even while the sheet is closed, so events that were read stay there for the next
  // opening.
  const history = useMatchHistory(matchId, seq, open);
  // `failed` is tested before `held`, so a failed read hides even a list that was already shown.
  // The events stay in the hook, and the next successful read brings the list back.
  const { held, failed } = history;
  return (
    <Sheet open={open} title={t("match.timeline.title")} onClose={onClose}>
      {failed ? (
        <RetryState message={t("match.timeline.failed")} onRetry={history.reload} />
      ) : !held ? (
        <div className="flex justify-center p-ds-panel">
          <Spinner size={24} label={t("common.loading")} />
        </div>
      ) : held.events.length === 0 ? (
        <NoMoves summaryOnly={held.summaryOnly} />
      ) : (
        <Turns {...turns} history={history} events={held.events} />
      )}
    </Sheet>
  );
}

function NoMoves({ summaryOnly }: { summaryOnly: boolean }) {
  const { t } = useTranslation();
  // The kind becomes part of two text keys, such as `match.timeline.emptyTitle` and
  // `match.timeline.emptyBody`, so a new kind needs both texts.
  const kind = summaryOnly ? "summaryOnly" : "empty";
  return (
    <EmptyState icon="board" title={t(`match.timeline.${kind}Title`)}>
      {t(`match.timeline.${kind}Body`)}
    </EmptyState>
  );
}

interface TurnsProps extends Pick<MatchTimelineProps, "gameId" | "players" | "onHighlight"> {
  history: MatchHistory;
  /**
   * The events of `history.held`, passed separately because the caller has already ruled out null
   * and an empty list.
   */
  events: readonly TimelineEvent[];
}

/** Starts at the latest turn, and follows new ones while the reader is at the end. */
function Turns({ history, events, players, ...entry }: TurnsProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const list = useRef<HTMLDivElement>(null);
  // The ids are the same `seq` values that the entries below carry in `data-chat-line`. The memo
  // passes on the same array until `events` changes.
  const lines = useMemo(() => events.map(({ seq }) => ({ id: seq, seq })), [events]);
  const tail = useFollowTail(list, lines);
  const nameOf = (seat: number | null) => players.find((player) => player.seat === seat)?.name;
  return (
    <div ref={list} className="match-timeline">
      {history.held?.cursor != null && (
        <Button
          size="sm"
          variant="neutral"
          className="self-center"
          busy={history.loadingEarlier}
          onClick={() => {
            // Comes before the request, because the earlier entries are inserted above the ones
            // being read and push them down.
            tail.keepPlace();
            void history.loadEarlier();
          }}
        >
          {t("match.timeline.earlier")}
        </Button>
      )}
      {groupTimeline(events).map((group) => (
        <section key={`${group.round}:${group.turn}`} className="match-timeline__turn">
          <h3 className="match-timeline__head">
            {t("match.timeline.turn", { turn: format(group.turn) })}
          </h3>
          <ul className="match-timeline__entries">
            {group.events.map((event, index) => (
              <li key={event.seq} data-chat-line={event.seq}>
                {isOtherPlayer(group, index) && (
                  <bdi className="match-timeline__name">{nameOf(event.actorSeat)}</bdi>
                )}
                <TimelineEntry {...entry} event={event} />
              </li>
            ))}
          </ul>
        </section>
      ))}
    </div>
  );
}

/** Whether the entry is by another player than the one above it. */
function isOtherPlayer({ events }: TurnGroup, index: number): boolean {
  const { actorSeat } = events[index]!;
  // Before the first entry there is nothing, so its player is named if it has one. With the seats
  // 0, 0, null, 0 a name stands at the first and the last entry: the event without a player gets
  // none, but separates the two.
  return actorSeat !== null && events[index - 1]?.actorSeat !== actorSeat;
}

interface TimelineEntryProps extends Pick<MatchTimelineProps, "gameId" | "onHighlight"> {
  event: TimelineEvent;
}

export function TimelineEntry({ event, gameId, onHighlight }: TimelineEntryProps) {
  const { t } = useTranslation();
  const { highlight } = event;
  const text = eventText(t, event, gameId);
  // Without a highlight or a handler a press would do nothing, so the entry is plain text.
  if (!highlight || !onHighlight) return <span className="match-timeline__text">{text}</span>;
  return (
    <Pressable className="match-timeline__text" onClick={() => onHighlight(highlight.cells)}>
      {text}
    </Pressable>
  );
}

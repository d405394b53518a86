/*
 * Lays out the groups from `resultFacts` in one of two forms. In a duel each group becomes a side
 * with its faces, an optional action and a text; otherwise each becomes a row with a medal. Both
 * forms use `seatsOf` for the players and `GroupText` for the team and score, and `at` tells each
 * seat which form it is in. The order of the groups is taken as given.
 */
import type { ReactNode } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import type { SeatMetric } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import { Illustration } from "@/ui/surfaces/Illustration";
import type { SeatView } from "../seats/seatView";
import { ResultSeat } from "./ResultSeat";
import { commonMetric, type ResultFacts, type ResultGroup } from "./resultFacts";
import type { ResultSlots } from "./resultSlots";
import { useJoinedNames } from "./useResultTexts";

interface ResultSummaryProps {
  facts: ResultFacts;
  colorOf: (player: PlayerId) => string;
  seatAction?: ResultSlots["seatAction"];
}

/** Shows two sides facing each other, or the whole ranking. */
export function ResultSummary({ facts, colorOf, seatAction }: ResultSummaryProps) {
  const { draw, winners, groups, duel } = facts;

  // Crowns appear in duels only. After a draw the place is withheld, so the seat announces a draw
  // instead of a number.
  function seatsOf({ members, place }: ResultGroup, at: "side" | "team" | "ranking") {
    return members.map((seat) => (
      <ResultSeat
        key={seat.playerId}
        seat={seat}
        color={colorOf(seat.playerId)}
        at={at}
        crowned={at !== "ranking" && winners.includes(seat.playerId)}
        place={draw ? null : place}
      />
    ));
  }

  // `resultFacts` has already put the viewer's side first, so index 0 is the start side for
  // players. Spectators see the order of the ranking.
  if (duel) {
    return (
      <div className="game-result-score">
        {groups.map((group, index) => {
          // A side with one player shows the name at the seat and may hold the seat action; a team
          // gets neither.
          const single = group.members.length === 1 ? group.members[0]! : null;
          // Members of a group share a place, so the first can stand for all.
          const wins = winners.includes(group.members[0]!.playerId);
          return (
            <div
              key={group.members[0]!.playerId}
              className="game-result-side"
              data-at={index === 0 ? "start" : "end"}
              data-first={wins || undefined}
            >
              <span className="game-result-faces">{seatsOf(group, single ? "side" : "team")}</span>
              {single && seatAction?.playerId === single.playerId && (
                <span className="game-result-action">{seatAction.node}</span>
              )}
              <GroupText group={group} team={!single} />
            </div>
          );
        })}
      </div>
    );
  }
  return (
    <ol className="game-result-ranking">
      {groups.map((group) => (
        <li
          key={group.members[0]!.playerId}
          className="game-result-rank"
          data-you={group.members.some((seat) => seat.isYou) || undefined}
          data-place={draw ? undefined : group.place + 1}
        >
          {!draw && <Medal place={group.place} />}
          <span className="game-result-faces">{seatsOf(group, "ranking")}</span>
          <GroupText group={group} />
        </li>
      ))}
    </ol>
  );
}

/** The team's name, and the score if all members share it. */
function GroupText({ group, team = false }: { group: ResultGroup; team?: boolean }) {
  // Called before the early return below, as hooks must run on each render.
  const joinNames = useJoinedNames();
  const { members } = group;
  const first = members[0] as SeatView;
  // Two teammates with 120 each give a single 120. If one differs, no score is shown for the
  // group.
  const metric = commonMetric(members);
  // A ranking row of several teammates shows the team label but not the joined names, because each
  // seat in it already shows its own.
  const teamLabel = members.length > 1 || team ? first.team?.label : undefined;
  // Stands in for a missing score of a single player, so the two never appear together.
  const detail = members.length === 1 && !metric ? first.detail : undefined;
  if (!teamLabel && !metric && !detail) return null;
  return (
    <span className="game-result-text">
      {teamLabel && <strong>{teamLabel}</strong>}
      {team && <span>{joinNames(members)}</span>}
      {metric && <Score {...metric} />}
      {detail && <span>{detail}</span>}
    </span>
  );
}

/**
 * The number is isolated and set left to right, which keeps a minus sign or separator in position
 * inside right-to-left text.
 */
function Score({ value, label }: SeatMetric): ReactNode {
  const { format } = useNumberFormat();
  return (
    <span className="game-result-metric">
      <bdi dir="ltr">{format(value)}</bdi> {label}
    </span>
  );
}

/**
 * Indexed by the 0-based place.
 */
const PODIUM: readonly ArtworkKey[] = ["podiumGold", "podiumSilver", "podiumBronze"];

/**
 * Hidden from screen readers, since each seat in the row already announces its place.
 */
function Medal({ place }: { place: number }) {
  const { format } = useNumberFormat();
  // Undefined from place 3 on, so the fourth row shows just the number 4.
  const artwork = PODIUM[place];
  return (
    <span className="game-result-medal" aria-hidden="true">
      {artwork && (
        <Illustration
          name={artwork}
          icon={place === 0 ? "trophy" : "medal"}
          size="fill"
          fallback=""
        />
      )}
      <span>{format(place + 1)}</span>
    </span>
  );
}

/*
 * Renders one seat as a list item, meant for the ordered list of `TableSeats`. A player's card is
 * passed on to `Avatar`, both for its looks and as its mountain mark; without a player, an
 * illustration fills the same frame.
 */
import "./tableSeats.css";
import type { PlayerCard } from "@/domain/people";
import { joinClasses } from "../foundations/joinClasses";
import { Icon } from "../icons/Icon";
import { Illustration } from "../surfaces/Illustration";
import { Avatar } from "./Avatar";

interface TableSeatProps {
  /**
   * Null and undefined both mean an empty seat.
   */
  player?: PlayerCard | null;
  /**
   * Shown for empty seats too. Its direction follows its own text, because names may be in another
   * script than the page.
   */
  label: string;
  mine?: boolean;
  /** An opponent is being searched for. */
  searching?: boolean;
}

/** A player's seat at a table, or an empty one. */
export function TableSeat({ player, label, mine = false, searching = false }: TableSeatProps) {
  // `searching` has no effect once a player is seated. The avatar's `size-full` makes its mark
  // wrapper fill the frame as well, and as that class has no number, the picture is chosen for a
  // width of 96 pixels.
  return (
    <li
      className={joinClasses(
        "ds-table-seat",
        player ? "ds-table-seat--taken" : "ds-table-seat--open",
        !player && searching && "ds-table-seat--searching",
        mine && "ds-table-seat--mine",
      )}
    >
      <span className="ds-table-seat__frame">
        {player ? (
          <Avatar
            url={player.avatarUrl ?? null}
            avatar={player.avatar}
            appearance={player.appearance}
            mark={player}
            className="ds-table-seat__face size-full shadow-none ring-0"
          />
        ) : (
          <Illustration
            name={searching ? "queueScout" : "emptySeat"}
            size="fill"
            icon="friends"
            fallback={
              searching ? <Icon name="friends" /> : <span className="ds-table-seat__beacon" />
            }
          />
        )}
      </span>
      <span className="ds-table-seat__label" dir="auto">
        {label}
      </span>
    </li>
  );
}

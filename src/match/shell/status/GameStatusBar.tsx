/*
 * Renders the status line of a table: an emblem, a label, an optional note and a row of pips.
 * statusLine reduces the props to text keys, a tone and the acting seat; the component translates
 * the label and decides what is drawn, without state of its own. A tip inside the line covers the
 * label only visually, since the label stays there for screen readers. With neither label nor
 * note, the outer element remains but is empty.
 */
import { wrapAfterJoiners } from "@/core/joinForLocale";
import "./status.css";
import type { CSSProperties } from "react";
import { isolateText } from "@/core/format";
import { useTranslation } from "@/i18n/useTranslation";
import type { TableStatus } from "@/runtime/contract";
import { Icon } from "@/ui/icons/Icon";
import type { SeatView } from "../seats/seatView";
import { statusLine } from "./statusLine";

interface GameStatusBarProps {
  seats: readonly SeatView[];
  seatColors: readonly string[];
  isYourTurn: boolean;
  finished: boolean;
  status: TableStatus | null;
  tip: string | null;
  /**
   * Matters when several seats are active: the label is then "match.allAtOnce" even if the viewer
   * isn't one of them.
   */
  race?: boolean;
}

export function GameStatusBar({
  seats,
  seatColors,
  isYourTurn,
  finished,
  status,
  tip,
  race = false,
}: GameStatusBarProps) {
  const { t } = useTranslation();
  const line = statusLine({ seats, isYourTurn, finished, status, tip, race });
  const { label, note, acting } = line;
  // Stays null without a label, so that the note can move up into the label's place below.
  const labelText = label && t(label.textKey, { name: isolateText(label.name ?? "") });
  const shown = labelText ?? note?.text;
  // Set only if exactly one seat is active. With two or more, acting is null and the style gets no
  // turn colour.
  const turnSeat = acting && seatColors[acting.seat];
  // A single seat, or a table where nobody has to act, gets no pips.
  const showsPips = !finished && seats.length > 1 && seats.some((seat) => seat.active);
  return (
    <div
      className="game-status"
      data-tone={line.tone}
      data-has-note={labelText && note?.text ? "" : undefined}
      style={turnSeat ? ({ "--turn-seat": turnSeat } as CSSProperties) : undefined}
    >
      {shown && (
        <>
          {/* A new key restarts the animation when the turn changes. */}
          <span
            key={`${line.icon} ${acting?.seat}`}
            className="game-status__emblem"
            data-motion=""
            aria-hidden="true"
          >
            <Icon name={line.icon} />
          </span>
          <span className="game-status__copy">
            <span className="game-status__label">
              {line.tip && <span className="game-status__text">{line.tip}</span>}
              <span className={line.tip ? "sr-only" : "game-status__text"}>{shown}</span>
              {showsPips && <SeatPips seats={seats} seatColors={seatColors} />}
            </span>
            {labelText && note?.text && (
              <span className="game-status__note">{wrapAfterJoiners(note.text)}</span>
            )}
          </span>
        </>
      )}
    </div>
  );
}

/**
 * Colours are looked up by seat number, not by position in the list, so seatColors must be indexed
 * by seat. An inactive seat gets neither the attribute nor a colour.
 */
function SeatPips({ seats, seatColors }: Pick<GameStatusBarProps, "seats" | "seatColors">) {
  return (
    <span className="game-status__pips" aria-hidden="true">
      {seats.map(({ seat, active }) => (
        <span
          key={seat}
          data-lit={active || undefined}
          style={active ? { background: seatColors[seat] } : undefined}
        />
      ))}
    </span>
  );
}

/*
 * Renders the card of one player: portrait, name and details, a tag for the current state, the
 * turn timer and an overlay for presses. `SeatCard` takes its view apart and gives the memoized
 * `SeatPortrait` and `SeatBody` only a reduced copy, so that a change of turn or score reaches as
 * few parts as possible. Colours and states go to the stylesheets as CSS variables and data
 * attributes. Parts that many seats don't need are loaded late.
 */
import "./seats.css";
import "./seatLayouts.css";
import { type CSSProperties, memo } from "react";
import { latePart } from "@/core/defer/latePart";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { readsSame } from "@/ui/foundations/readsSame";
import { Icon } from "@/ui/icons/Icon";
import { ConnectionDot } from "./ConnectionDot";
import type { SeatLayout } from "./placeSeats";
import { SeatFace } from "./SeatFace";
import { SeatMark } from "./SeatMark";
import { SeatMetric } from "./SeatMetric";
import { seatTag } from "./seatTag";
import type { SeatView } from "./seatView";

/** Loads late, because few games use it. */
const SeatPieces = latePart(() => import("./SeatPieces"), "SeatPieces");

/** Loads only for players with a profile, which bots don't have. */
const SeatPress = latePart(
  () => import("./SeatPress"),
  "SeatPress",
  ({ view }) => view.publicId !== null,
);

/** Loads late, because many turns have no time limit. */
const SeatTimer = latePart(() => import("../SeatTimer"), "SeatTimer");

interface SeatCardProps {
  view: SeatView;
  color: string;
  colorDark: string;
  /** End of this seat's turn (epoch ms). */
  deadline: number | null;
  /** Freezes the timer. */
  stopped?: boolean;
  /** 0 for turns without a time limit. */
  turnSeconds: number;
  /**
   * If false, people have no connection dot, but bots keep theirs. A seat that is out has none in
   * either case.
   */
  showPresence?: boolean;
  layout?: SeatLayout;
  /** Several players choose at the same time. */
  concurrent?: boolean;
  /** All players play independently, without turns. */
  race?: boolean;
}

/**
 * `SeatRow` passes a deadline only to active seats and null to the others, so a new deadline
 * changes the props of the active cards alone.
 */
export const SeatCard = memo(function SeatCard({
  view,
  color,
  colorDark,
  deadline,
  stopped = false,
  turnSeconds,
  showPresence = true,
  layout = "row",
  concurrent = false,
  race = false,
}: SeatCardProps) {
  const { t } = useTranslation();
  // Needs the whole view, because the tag depends on `active` and `thinking`, which are split off
  // below. Absence comes first: a disconnected player whose turn it is gets the "away" tag, not
  // the one for the turn.
  const tag = seatTag(view, concurrent, race);
  // Turn and score change often. The rest is passed separately, so that the memoized parts don't
  // render again.
  const { active, thinking, won, ...player } = view;
  // The portrait shows no score, so these fields are removed for it as well. Both rest objects are
  // new on each render, so React's default comparison would always find a changed `view`; the
  // memoized parts depend on `readsSame` instead.
  const { metric, detail, pieces, ...face } = player;
  // The timer and the ∞ sign exclude each other: an active seat with a deadline has the timer, one
  // with no deadline and 0 `turnSeconds` has the sign, and one with no deadline but 30
  // `turnSeconds` has neither. The timer is keyed by seat, because a card keeps its position and
  // can pass to another player, who must not inherit a running timer.
  return (
    <div
      className="game-seat"
      style={{ "--seat": color, "--seat-dark": colorDark } as CSSProperties}
      aria-current={active || undefined}
      data-active={active || undefined}
      data-bot={view.isBot || undefined}
      data-you={view.isYou || undefined}
      data-won={won || undefined}
      data-out={view.out || undefined}
      data-tag={tag?.tone}
      data-side={view.side ?? undefined}
      data-layout={layout}
      data-seat={view.seat}
    >
      <SeatPortrait view={face} color={color} showPresence={showPresence} />
      <SeatBody view={player} />
      <span className="game-seat__instrument">
        {won && <Icon name="trophy" size="lg" className="game-seat__trophy size-7" />}
        <span className="game-seat__call">
          {tag && (
            <span className="game-seat__tag">
              {tag.icon && <Icon name={tag.icon} size="sm" />}
              <span className="game-seat__long">{t(tag.textKey)}</span>
              {tag.shortKey && (
                <span className="game-seat__short" aria-hidden="true">
                  {t(tag.shortKey)}
                </span>
              )}
              {tag.tone === "thinking" && <ThinkingDots />}
            </span>
          )}
          {active && deadline === null && turnSeconds === 0 && (
            <span className="game-seat__untimed" title={t("match.seat.untimed")}>
              <Icon name="timer" size="sm" />
              <span aria-hidden="true">∞</span>
              <span className="sr-only">{t("match.seat.untimed")}</span>
            </span>
          )}
        </span>
        {active && deadline !== null && (
          <SeatTimer
            key={view.seat}
            deadline={deadline}
            turnSeconds={turnSeconds}
            stopped={stopped}
          />
        )}
      </span>
      <SeatPress view={view} />
    </div>
  );
}, readsSame);

/**
 * Still contains `missedTurns`, which the portrait shows as a badge.
 */
type SeatPlayer = Omit<SeatView, "active" | "thinking" | "won">;

interface SeatPortraitProps {
  view: Omit<SeatPlayer, "metric" | "detail" | "pieces">;
  color: string;
  showPresence: boolean;
}

/**
 * The number on the mark counts from 1: seat 0 shows 1 if the game has no mark for it. The face is
 * hidden from screen readers, since `SeatBody` gives the name as text.
 */
const SeatPortrait = memo(function SeatPortrait({ view, color, showPresence }: SeatPortraitProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // `count` stays a plain number to select the plural form, while `n` is the formatted number to
  // display.
  const missed = t("match.missedTurns", {
    count: view.missedTurns,
    n: format(view.missedTurns),
  });
  return (
    <span className="game-seat__portrait">
      <span className="game-seat__face" aria-hidden="true">
        <SeatFace view={view} />
      </span>
      <span className="game-seat__mark" data-plain={!view.mark || undefined}>
        <SeatMark mark={view.mark} label={format(view.seat + 1)} color={color} />
      </span>
      {view.missedTurns > 0 && (
        <span className="game-seat__missed" title={missed}>
          <Icon name="warning" size="sm" />
          <span aria-hidden="true">{format(view.missedTurns)}</span>
          <span className="sr-only">{missed}</span>
        </span>
      )}
      {(showPresence || view.isBot) && !view.out && (
        <ConnectionDot connection={view.connection} compact />
      )}
    </span>
  );
}, readsSame);

const SeatBody = memo(function SeatBody({ view }: { view: SeatPlayer }) {
  const { t } = useTranslation();
  // Also compared with the name below: a player who is already called "you" in the current
  // language doesn't get the same word again as a badge.
  const you = t("online.you");
  const team = teamChip(view);
  return (
    <span className="game-seat__body">
      <span className="game-seat__name">
        <PlayerName appearance={view.appearance} title={view.name}>
          {view.name}
        </PlayerName>
        {view.isYou && view.name !== you && <span className="game-seat__you">{you}</span>}
        {view.isBot && <span className="sr-only">{t("online.bot")}</span>}
      </span>
      <span className="game-seat__meta">
        {view.metric && <SeatMetric {...view.metric} />}
        {team && (
          <span className="game-seat__chip" data-side={view.side ?? "named"}>
            <Icon name={team.icon} size="sm" />
            {team.textKey ? t(team.textKey) : team.text}
          </span>
        )}
        {view.role && (
          <span className="game-seat__chip">
            <Icon name="crownHost" size="sm" />
            {view.role}
          </span>
        )}
        {view.pieces && <SeatPieces {...view.pieces} />}
        {view.detail && <span className="game-seat__detail">{view.detail}</span>}
      </span>
    </span>
  );
}, readsSame);

/** Viewers without a team see the teams' names instead of "partner" and "rival". */
function teamChip({ side, team }: SeatPlayer) {
  // The viewer's own seat has no chip, even in a team game.
  if (!team || side === "self") return null;
  if (side === "partner") return { icon: "friends", textKey: "match.team.partner" } as const;
  if (side === "rival") return { icon: "target", textKey: "match.team.rival" } as const;
  // Only seats with a null `side` get here. The null `textKey` tells `SeatBody` to print the
  // team's label as it is, without translation.
  return { icon: "friends", textKey: null, text: team.label } as const;
}

/**
 * Purely decorative, because the tag beside the dots already says in words that the player is
 * thinking.
 */
function ThinkingDots() {
  return (
    <span className="game-thinking" aria-hidden="true">
      <span data-motion="" />
      <span data-motion="" />
      <span data-motion="" />
    </span>
  );
}

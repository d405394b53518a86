import { writeText } from "@/runtime/markup";
import { flyFrom } from "@/runtime/rack/flight";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { redrawParts } from "@/runtime/table/layers/redraw";
import { suitLabel, suitName } from "../../cards/cardName";
import { renderCardFace } from "../../cards/cards";
import { type CardCode, isRedSuit, SUIT_SYMBOLS } from "../../cards/identity";
import { type HokmState, TRICKS_TO_WIN } from "../rules";
import { otherTeam, seatPosition, type Team, type TrickPlay, teamOfSeat } from "../tricks";
import {
  type HokmTable,
  isHoldingLastHand,
  ownTeam,
  resolvedTrick,
  shownTrump,
  viewSeat,
} from "./view";
import { playLine } from "./words";

/** The public part of the table: trick, trump, tricks won, and the other players' cards. */
export interface Felt {
  element: HTMLElement;
  /** Returns where a card that another seat plays comes from. Call it before `update`. */
  originOf(state: HokmState, { seat }: TrickPlay): DOMRectReadOnly;
  /** Renders the state. If `flight` is set, its card flies in. */
  update(state: HokmState, flight: PlayedCard | null): void;
  /** Delay before the next update highlights the winning card. */
  revealAfter(ms: number): void;
  /** Slides the trick's cards to the seat at `position`. */
  gather(position: number): void;
  /** Returns where a seat's cards are drawn. */
  rackOf(position: number): DOMRectReadOnly | null;
}

interface PlayedCard {
  card: CardCode;
  from: DOMRectReadOnly;
  /** At the start of the flight. */
  opacity: number;
}

const FLIGHT_MS = 300;
/** Rotation of a played card in degrees, by position. */
const TURNS = [4, -12, -6, 12];
const MAX_BACKS = 6;

export function buildFelt(table: HokmTable): Felt {
  const part = (className: string, attrs = {}) => table.el("div", { className, attrs });
  const racks = part("hokm-racks", {
    role: "group",
    "aria-label": table.text("ui.a11y.cardCounts"),
  });
  const glyph = table.el("span", { className: "hokm-trump-seal" });
  const label = table.el("span", { className: "hokm-trump-label" });
  const trump = part("hokm-trump", { role: "img", "data-state": "unset" });
  trump.append(glyph, label);
  const tally = part("hokm-tally", { role: "img" });
  const trick = table.el("ol", {
    className: "hokm-trick",
    attrs: { "aria-label": table.text("ui.a11y.currentTrick") },
  });
  const element = table.el("section", {
    className: "hokm-public-stage",
    attrs: { "aria-label": table.text("ui.a11y.publicStage") },
    children: [racks, trump, tally, trick],
  });
  let revealMs = 0;
  let drawnTrick = "";
  let drawnRacks = "";

  function updateTrump(state: HokmState): void {
    const suit = shownTrump(table, state);
    const isChoosing = state.phase === "trump" && table.isTableClear;
    const now = suit ? "set" : isChoosing ? "choosing" : "unset";
    // Removing the attribute would end the animation, and online each state arrives twice.
    if (trump.dataset.state !== now) {
      trump.toggleAttribute("data-stamp", now === "set" && trump.dataset.state === "choosing");
    }
    trump.dataset.state = now;
    trump.dataset.red = `${suit !== null && isRedSuit(suit)}`;
    writeText(glyph, suit ? SUIT_SYMBOLS[suit] : "?");
    writeText(
      label,
      suit
        ? table.text("ui.trumpShort", { suit: suitName(table, suit) })
        : table.text("ui.trumpLabel"),
    );
    const name = suit
      ? table.text("ui.trumpShort", { suit: suitLabel(table, suit) })
      : table.text("ui.trumpUnset");
    trump.setAttribute("aria-label", name);
  }

  function updateTally(state: HokmState): void {
    const counts = shownTricks(table, state);
    if (tally.dataset.counts === counts.join(",")) return;
    const own = ownTeam(table, state);
    const teams: Team[] = own === null ? [0, 1] : [own, otherTeam(own)];
    const number = table.fmt();
    const before = tally.dataset.counts?.split(",").map(Number);
    const nameOf = (team: Team) =>
      own === null
        ? table.text("ui.teamOf", { name: table.isolatedName(state.players[team]!) })
        : table.text(team === own ? "ui.tally.us" : "ui.tally.them");
    const rows = teams.map((team) => {
      const count = counts[team]!;
      const pips = Array.from({ length: TRICKS_TO_WIN }, (_, pip) => {
        const won = pip < count;
        const isFresh = won && pip >= (before?.[team] ?? count);
        const attrs = {
          ...(won && { "data-won": "true" }),
          ...(isFresh && { "data-fresh": "true" }),
        };
        return table.el("i", { className: "hokm-pip", attrs });
      });
      const text = own === null ? number(count) : `${nameOf(team)} ${number(count)}`;
      return table.el("div", {
        className: "hokm-tally-row",
        attrs: { "aria-hidden": "true", "data-mine": `${team === own}` },
        style: { "--team-color": table.cfg.seatColors[team]! },
        children: [table.el("span", { className: "hokm-tally-name", text }), ...pips],
      });
    });
    tally.dataset.counts = counts.join(",");
    redrawParts(tally, rows);
    const [us, them] = teams.map(nameOf);
    const [a, b] = teams.map((team) => number(counts[team]!));
    tally.setAttribute("aria-label", table.text("ui.tally.label", { us, a, them, b }));
  }

  function updateRacks(state: HokmState): void {
    const near = viewSeat(table, state);
    const active = table.isTableClear ? state.turn : null;
    const drawing = JSON.stringify([near, state.handSizes, active]);
    if (drawing === drawnRacks) return;
    drawnRacks = drawing;
    const seats = [0, 1, 2, 3].filter((seat) => table.spectating() || seat !== near);
    redrawParts(
      racks,
      seats
        .filter((seat) => (state.handSizes[seat] ?? 0) > 0)
        .map((seat) => {
          const player = state.players[seat]!;
          const count = state.handSizes[seat]!;
          const n = table.fmt()(count);
          const name = table.isolatedName(player);
          // Plain backs: the usual ornament would be too small to see.
          const backs = Array.from({ length: Math.min(count, MAX_BACKS) }, () =>
            table.el("span", { className: "qeb-playing-card qeb-playing-card--back" }),
          );
          return table.el("div", {
            className: "hokm-rack",
            attrs: {
              "data-key": seat,
              "data-position": seatPosition(seat, near),
              "data-active": player === active,
            },
            style: { "--seat-color": table.cfg.seatColors[seat]! },
            children: [
              table.el("span", {
                className: "hokm-rack-backs",
                attrs: { "aria-hidden": "true" },
                children: backs,
              }),
              table.el("span", {
                className: "hokm-rack-count",
                attrs: {
                  role: "img",
                  "aria-label": table.text("ui.cardsRemaining", { name, count, n }),
                },
                text: n,
              }),
            ],
          });
        }),
    );
  }

  function updateTrick(state: HokmState, flight: PlayedCard | null): void {
    const resolved = resolvedTrick(table, state);
    const near = viewSeat(table, state);
    const plays = resolved?.plays ?? state.trick.plays;
    trick.dataset.resolving = `${!!resolved}`;
    if (!resolved) delete trick.dataset.collect;
    const drawing = JSON.stringify([near, !!resolved, plays]);
    if (drawing === drawnTrick) return;
    drawnTrick = drawing;
    const slots = plays.map((play) => {
      const takes = resolved?.winnerSeat === play.seat;
      const card = table.el("div", {
        className: "hokm-table-card",
        attrs: { role: "img", "aria-label": playLine(table, state, play, takes) },
      });
      renderCardFace(card, play.card);
      const attrs = {
        "data-key": play.card,
        "data-position": seatPosition(play.seat, near),
        ...(resolved && { "data-winner": takes }),
      };
      const style = { "animation-delay": `${revealMs}ms` };
      return table.el("li", { className: "hokm-trick-slot", attrs, style, children: [card] });
    });
    redrawParts(trick, slots);
    const index = plays.findIndex(({ card }) => card === flight?.card);
    if (!flight || index < 0) return;
    const turn = TURNS[seatPosition(plays[index]!.seat, near)]!;
    const card = trick.children[index]!.firstElementChild as HTMLElement;
    flyFrom(card, flight.from, { ms: FLIGHT_MS, turn, opacity: flight.opacity });
  }

  function rackOf(position: number): DOMRectReadOnly | null {
    const rack = racks.querySelector(`[data-position="${position}"]`);
    return rack?.getBoundingClientRect() ?? null;
  }

  function belowFelt(): DOMRectReadOnly {
    const { x, bottom, width } = element.getBoundingClientRect();
    return new DOMRect(x, bottom, width, 0);
  }

  return {
    element,
    // When a seat plays its last card, its rack is removed.
    originOf: (state, { seat }) =>
      rackOf(seatPosition(seat, viewSeat(table, state))) ?? belowFelt(),
    update(state, flight) {
      updateTrump(state);
      updateTally(state);
      updateTrick(state, flight);
      updateRacks(state);
    },
    revealAfter(ms) {
      revealMs = ms;
    },
    gather(position) {
      trick.dataset.collect = `${position}`;
    },
    rackOf,
  };
}

/** A trick counts only after its cards have been gathered. */
function shownTricks(table: HokmTable, state: HokmState): number[] {
  if (isHoldingLastHand(table, state)) return state.lastHand!.tricks;
  const resolved = resolvedTrick(table, state);
  const isOver = state.phase === FINISHED_PHASE && !table.hidesEnd();
  if (!resolved || isOver) return state.tricks;
  const taker = teamOfSeat(resolved.winnerSeat);
  return state.tricks.map((count, team) => (team === taker ? Math.max(0, count - 1) : count));
}

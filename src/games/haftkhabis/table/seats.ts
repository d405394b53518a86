import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { redrawParts } from "@/runtime/table/layers/redraw";
import type { HaftKhabisState } from "../rules";
import {
  flowArrow,
  type HaftKhabisTable,
  returningPlayer,
  seatsAfter,
  skippedPlayer,
} from "./view";

/** The other players' hands, face down, in seat order. */
export interface Seats {
  element: HTMLElement;
  update(state: HaftKhabisState): void;
  /** Shows how many cards the player has just got. */
  showGain(player: PlayerId, count: number): void;
  fanOf(player: PlayerId): DOMRectReadOnly | null;
}

const MAX_BACKS = 5;
/** Half the angle between two cards of a fan. */
const HALF_STEP_DEG = 3.5;

export function buildSeats(table: HaftKhabisTable): Seats {
  const element = table.el("div", {
    className: "haft-seats",
    attrs: { role: "list", "aria-label": table.text("ui.a11y.seats") },
  });
  let drawn = "";

  const seatOf = (player: PlayerId) => element.querySelector<HTMLElement>(`[data-fan="${player}"]`);

  function buildSeat(state: HaftKhabisState, player: PlayerId): HTMLElement {
    const count = state.handCounts[player] ?? 0;
    const isActive = player === state.turn && state.phase !== FINISHED_PHASE;
    const isSkipped = player === skippedPlayer(state);
    const backs = Math.min(count, MAX_BACKS);
    const fan = table.el("span", {
      className: "haft-fan-cards",
      attrs: { "aria-hidden": "true" },
      style: { "--spread": `${(backs - 1) * HALF_STEP_DEG}deg` },
      children: Array.from({ length: backs }, (_, index) =>
        // Too small for the pattern of a real card back.
        table.el("i", {
          className: "haft-mini qeb-playing-card qeb-playing-card--back",
          style: { "--i": `${index}` },
        }),
      ),
    });
    const n = table.fmt()(count);
    const badge = isSkipped ? "skip" : player === returningPlayer(state) ? "again" : null;
    return table.el("div", {
      className: "haft-fan",
      attrs: {
        role: "listitem",
        "aria-label": seatLabel(state, player, isActive, isSkipped),
        "data-fan": player,
        "data-active": isActive,
        "data-owes": isActive && state.pendingDraw > 0,
        "data-skipped": isSkipped,
      },
      style: { "--seat": table.cfg.seatColors[state.players.indexOf(player)]! },
      children: [
        fan,
        table.el("span", {
          className: "haft-fan-text",
          attrs: { "aria-hidden": "true" },
          children: [
            table.el("bdi", { className: "haft-fan-name", text: table.nameOf(player) }),
            table.el("span", { className: "haft-fan-count", text: n }),
          ],
        }),
        ...(badge ? [buildBadge(badge, state.moveSeq)] : []),
      ],
    });
  }

  function buildBadge(kind: "skip" | "again", moveSeq: number): HTMLElement {
    const text = kind === "skip" ? "ui.badge.skipped" : "ui.badge.again";
    const sign = kind === "skip" ? "⊘" : "↺";
    return table.el("span", {
      className: "haft-badge",
      // Each move's badge moves in anew.
      attrs: { "data-key": moveSeq, "data-kind": kind, "aria-hidden": "true" },
      text: `${sign} ${table.text(text)}`,
    });
  }

  function seatLabel(
    { handCounts, pendingDraw }: HaftKhabisState,
    player: PlayerId,
    isActive: boolean,
    isSkipped: boolean,
  ): string {
    const number = table.fmt();
    const name = table.isolatedName(player);
    const turnKey = pendingDraw > 0 ? "ui.a11y.fanOwes" : "ui.a11y.fanTurn";
    return table.joined(
      table.counted("ui.a11y.fanCount", handCounts[player] ?? 0, { name }),
      isActive && table.text(turnKey, { n: number(pendingDraw) }),
      isSkipped && table.text("ui.badge.skipped"),
    );
  }

  return {
    element,
    update(state) {
      const { turn, phase, direction, pendingDraw, moveSeq, handCounts } = state;
      const players = seatsAfter(state.players, table.owner);
      const drawing = JSON.stringify([
        players,
        turn,
        phase,
        direction,
        pendingDraw,
        moveSeq,
        handCounts,
      ]);
      if (drawing === drawn) return;
      drawn = drawing;
      redrawParts(
        element,
        players.flatMap((player, index) => {
          const arrow = { className: "haft-flow", attrs: { "aria-hidden": "true" } };
          const seat = buildSeat(state, player);
          return index === 0
            ? [seat]
            : [table.el("span", { ...arrow, text: flowArrow(table, state) }), seat];
        }),
      );
    },
    showGain(player, count) {
      const seat = seatOf(player);
      if (!seat || count === 0) return;
      seat.querySelector('[data-kind="gain"]')?.remove();
      seat.append(
        table.el("span", {
          className: "haft-badge",
          attrs: { "data-kind": "gain", "aria-hidden": "true" },
          text: `+${table.fmt()(count)}`,
        }),
      );
    },
    fanOf: (player) =>
      seatOf(player)?.querySelector(".haft-fan-cards")?.getBoundingClientRect() ?? null,
  };
}

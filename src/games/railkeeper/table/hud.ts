import { prefersReducedMotionIn } from "@/core/reducedMotion";
import { buildElement } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { railLevel } from "../levels";
import type { RailLevel } from "../network";
import type { RailState } from "../state";
import { briefingWords } from "./words";

const START_PULSE = { scale: ["1", "1.07", "1", "1.07", "1"] };
/** For players who prefer reduced motion. */
const START_RING = { outline: Array(2).fill("4px solid var(--qeb-brass)") };
const START_MS = 840;

/** Counters and queue above the map; briefing and messages below it. */
export interface RailHud {
  above: HTMLElement;
  below: HTMLElement;
  paint(state: RailState): void;
  showMessage(text: string): void;
  /** Highlights the start button, after a press on something that only works during a run. */
  highlightStart(): void;
}

const SHOWN_TRAINS = 3;

/** Whole seconds until the next departure; null if there is none. */
export function departureCountdown({ phase, departure, time, level }: RailState): number | null {
  const next = railLevel(level).departures[departure];
  if (!next || (phase !== "running" && phase !== "briefing")) return null;
  return Math.max(0, Math.ceil(next.at - time - 1e-9));
}

export function createHud(table: BaseGameModule): RailHud {
  const page = table.doc();
  const button = (action: string, key: string, kind: string) =>
    buildElement(page, "button", {
      className: `qeb-btn qeb-btn--${kind}`,
      attrs: { type: "button", "data-action": action },
      text: table.text(key),
    });
  const delivered = buildElement(page, "strong");
  const badges = buildElement(page, "span", { className: "rail-badges" });
  const queue = buildElement(page, "div", {
    className: "rail-queue",
    attrs: { role: "list", "aria-label": table.text("ui.queue") },
  });
  const above = buildElement(page, "div", {
    className: "rail-hud qeb-run-hud",
    children: [
      buildElement(page, "div", { className: "rail-counts", children: [delivered, badges] }),
      queue,
    ],
  });
  const title = buildElement(page, "h3");
  const objective = buildElement(page, "p");
  const dispatch = button("dispatch", "ui.dispatch", "primary");
  const brief = buildElement(page, "div", {
    className: "rail-brief",
    children: [
      title,
      objective,
      buildElement(page, "div", {
        className: "rail-dispatch",
        children: [dispatch, button("levels", "ui.select", "ghost")],
      }),
    ],
  });
  const news = buildElement(page, "p", { className: "rail-announcement" });
  const skip = button("skip", "ui.skip", "ghost");
  const below = buildElement(page, "div", {
    className: "rail-controls qeb-run-hud",
    children: [brief, news, skip],
  });

  function paintQueue(state: RailState, level: RailLevel): void {
    const number = table.fmt();
    const depots = level.nodes.filter(({ kind }) => kind === "depot");
    const countdown = departureCountdown(state);
    const waiting = level.departures
      .map((departure, index) => ({ departure, index, train: state.trains[index] }))
      .filter(({ train }) => !train || train.status === "queued")
      .slice(0, SHOWN_TRAINS);
    const chips = waiting.map(({ departure, index, train }) => {
      const depot = number(depots.findIndex(({ id }) => id === departure.depot) + 1);
      const isNext = index === state.departure && countdown !== null;
      const seconds = number(countdown ?? 0);
      const note = train
        ? table.text("ui.queuedHere")
        : isNext
          ? table.text("ui.departsInHere", { seconds })
          : "";
      const description = train
        ? table.text("ui.queued", { number: depot })
        : isNext
          ? table.text("ui.departsIn", { number: depot, seconds })
          : table.text("ui.depot", { number: depot });
      const name = table.text(`ui.destination.${departure.destination}`);
      return buildElement(page, "span", {
        className: "rail-station",
        attrs: {
          role: "listitem",
          "data-dest": departure.destination,
          "aria-label": table.joined(name, description),
        },
        html: SIGNS[departure.destination],
        children: [
          depots.length > 1 && buildElement(page, "b", { text: depot }),
          note && buildElement(page, "small", { text: note }),
        ].filter((child) => child !== false && child !== ""),
      });
    });
    queue.replaceChildren(...chips);
  }

  return {
    above,
    below,
    paint(state) {
      const level = railLevel(state.level);
      const number = table.fmt();
      const arrived = state.trains.filter(({ status }) => status === "delivered").length;
      const total = number(level.departures.length);
      delivered.textContent = table.text("ui.delivered", { count: number(arrived), total });
      badges.hidden = state.tutorial;
      badges.textContent = table.text("ui.markers", { count: number(state.markers.length) });
      paintQueue(state, level);
      const isBriefing = state.phase === "briefing";
      brief.hidden = !isBriefing;
      news.hidden = isBriefing;
      skip.hidden = !state.tutorial;
      const words = briefingWords(table, state);
      title.textContent = words.title;
      objective.textContent = words.objective;
    },
    highlightStart() {
      dispatch.animate(prefersReducedMotionIn(page) ? START_RING : START_PULSE, START_MS);
    },
    showMessage(text) {
      news.textContent = text;
    },
  };
}

const sign = (path: string) =>
  `<svg viewBox="-11 -11 22 22" aria-hidden="true"><path d="${path}"/></svg>`;

/** The same signs as on the trains. */
export const SIGNS = {
  sun: sign("M0-10 2.5-2.5 10 0 2.5 2.5 0 10-2.5 2.5-10 0-2.5-2.5z"),
  leaf: sign(
    "M-4.4-4.6a4.4 4.4 0 1 1 8.8 0 4.4 4.4 0 0 1-1 2.8 4.4 4.4 0 1 1-1.9 7.2L3 9h-6l1.5-3.6a4.4 4.4 0 1 1-1.9-7.2 4.4 4.4 0 0 1-1-2.8z",
  ),
  diamond: sign("M0-9.5 7.5 0 0 9.5-7.5 0z"),
} as const;

/*
 * Builds the panel shown before and after a race and refills it from the race state. The elements
 * are made once; each call of page repaints them and returns them with a title, a mood and
 * buttons. Apart from the elements, only bestBefore is kept between calls. It decides whether a
 * finished route race is a new record, so noteBest has to run when the race starts, before page is
 * asked for the result.
 */
import { numberFormat } from "@/core/format";
import { buildElement } from "@/runtime/markup";
import type { PanelAction, PanelPage } from "@/runtime/solo/runPanel";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { carsOf, type DriftState, driverPlace, raceOrder } from "../state";
import { DRIFT_ASSETS } from "./marks";

/** From left to right, with the player in the middle. */
const RACERS = [1, 0, 2] as const;
/**
 * Indexed by racer, not by place in the row: racer 0 gets car-1, racer 1 gets car-0 and racer 2
 * gets car-2. The numbers equal those in RACERS, but that list sets the order on screen, so the
 * two can't be merged.
 */
const PICTURES = [1, 0, 2] as const;
/**
 * null is the free road; a number is the index into routeBests and routeClean.
 */
const ROUTES = [null, 0, 1, 2] as const;
/** Delay before the panel covers the end of the race. */
const FINALE_MS = 900;

export interface Garage {
  page(state: DriftState): PanelPage;
  records(state: DriftState): string;
  /** Call it when a race starts, with the record of its route. */
  noteBest(best: number | null): void;
}

/** The panel between races: cars, routes and the last result. */
export function createGarage(table: BaseGameModule): Garage {
  const page = table.doc();
  const make = (tag: "p" | "span" | "strong" | "small" | "h3" | "div", className = "", text = "") =>
    buildElement(page, tag, { className, text });
  // Needs table.host to be set by the time of the call. In English, 62.34 becomes 62.3.
  const time = (seconds: number) =>
    numberFormat(table.host!.locale, { maximumFractionDigits: 1 }).format(seconds);
  // Filled while the cars below are built, so that paint can find a caption by racer number.
  const captions = new Map<number, HTMLElement>();
  const racers = buildElement(page, "div", {
    className: "drift-cars",
    attrs: { "aria-label": table.text("ui.racers"), role: "group", dir: "ltr" },
    children: RACERS.map((racer) => {
      const caption = make("small");
      captions.set(racer, caption);
      const image = buildElement(page, "img", {
        attrs: {
          src: `${DRIFT_ASSETS}car-${PICTURES[racer]}.webp`,
          alt: "",
          width: 54,
          height: 100,
          draggable: false,
        },
      });
      // Without its picture a racer still has a name and a caption, so a failed image is taken out
      // and leaves no broken icon.
      image.addEventListener("error", () => image.remove());
      return buildElement(page, "div", {
        className: `drift-racer drift-racer--${racer}`,
        children: [image, make("span", "", table.text(`ui.racer.${racer}`)), caption],
      });
    }),
  });
  const summary = make("p");
  const tip = make("p", "drift-quiet", table.text("ui.quickTip"));
  const personal = make("p", "drift-records");
  const routes = ROUTES.map((route) => {
    // Only the free road keeps this hint; paint replaces it on the numbered routes.
    const detail = make("small", "", table.text("ui.freeRoadHint"));
    const name = route === null ? "ui.freeRoad" : `ui.routeName.${route}`;
    // Only null may turn into "free". Route 0 has to stay 0, so a test for falsy values would
    // confuse the two.
    const element = buildElement(page, "button", {
      className: "drift-route",
      attrs: { type: "button", "data-action": "route", "data-route": route ?? "free" },
      children: [make("strong", "", table.text(name)), detail],
    });
    return { route, element, detail };
  });
  const body = buildElement(page, "div", {
    className: "drift-garage",
    children: [
      racers,
      summary,
      buildElement(page, "div", {
        className: "drift-route-list",
        attrs: { role: "group", "aria-label": table.text("ui.routes") },
        children: routes.map(({ element }) => element),
      }),
      tip,
      personal,
    ],
  });
  /** Undefined if the table opened after the start of the race. */
  let bestBefore: number | null | undefined;

  function records({ bestTime, wins }: DriftState): string {
    if (bestTime === null) return table.text("ui.firstRace");
    const values = { time: time(bestTime) };
    // The number of wins is mentioned from the first win on; before that the best time stands
    // alone.
    return wins > 0
      ? table.counted("ui.personal", wins, values)
      : table.text("ui.bestTime", values);
  }

  /** Text for a new record; null if there is none. */
  function routeRecord({ phase, route, finishedAt }: DriftState): string | null {
    if (phase !== "finished" || route === null || bestBefore === undefined) return null;
    // null means the route had no time before, so its first finish is a record. Otherwise the time
    // must be strictly lower: against 60, a time of 59.9 is a record and 60 is not. Unrounded
    // seconds are compared.
    if (bestBefore !== null && finishedAt! >= bestBefore) return null;
    const name = table.text(`ui.routeName.${route}`);
    return table.text("ui.routeNewBest", { name, time: time(finishedAt!) });
  }

  function routeResult(state: DriftState, route: number): string {
    const { impactSeq, finishedAt, routeBests } = state;
    const clean =
      impactSeq === 0 ? table.text("ui.cleanDone") : table.counted("ui.cleanMissed", impactSeq);
    // A new record travels in its own field of the page, so only the remark about clean driving is
    // left for the summary.
    if (routeRecord(state)) return clean;
    // With a record ruled out, bestBefore is a number or undefined here. If it is undefined, the
    // best time in the state stands in for it.
    const result = table.text("ui.routeResult", {
      name: table.text(`ui.routeName.${route}`),
      time: time(finishedAt!),
      best: time(bestBefore ?? routeBests[route]!),
    });
    return `${result} ${clean}`;
  }

  // Outside the garage the race must be over: the texts for a finish read finishedAt without
  // checking it for null.
  function resultText(state: DriftState): string {
    const { phase, route, points, distance, driftDistance, finishedAt } = state;
    const number = table.fmt();
    const score = number(Math.floor(points));
    if (phase === "garage") return table.text("ui.intro");
    if (phase === "crashed") {
      // Three units of distance count as one metre, rounded down, so 1000 units give 333.
      const metres = (units: number) => number(Math.floor(units / 3));
      const way = { distance: metres(distance), drift: metres(driftDistance) };
      return table.text("ui.runResult", { score, ...way });
    }
    if (route !== null) return routeResult(state, route);
    const place = number(driverPlace(state));
    return table.text("ui.raceResult", { place, time: time(finishedAt!), score });
  }

  function paint(state: DriftState, hasEnded: boolean): void {
    const number = table.fmt();
    summary.textContent = resultText(state);
    tip.hidden = hasEnded;
    personal.hidden = state.bestTime === null;
    personal.textContent = records(state);
    const order = raceOrder(state);
    for (const [racer, caption] of captions) {
      // A car can still be without a finish time when the race ends for the player; it then gets
      // the wording for a place that isn't final.
      const isIn = carsOf(state)[racer]!.finishedAt !== null;
      const place = number(order.indexOf(racer) + 1);
      caption.textContent = hasEnded
        ? table.text(isIn ? "ui.finalPlace" : "ui.place", { place })
        : racer === 0
          ? ""
          : table.text("ui.localRival");
    }
    for (const { route, element, detail } of routes) {
      // No route is marked before a race. Afterwards the free road can match too, because null
      // equals null.
      element.setAttribute("aria-current", `${hasEnded && state.route === route}`);
      if (route === null) continue;
      // A missing entry and null both count as no time yet.
      const best = state.routeBests[route] ?? null;
      const isClean = state.routeClean[route] === true;
      element.dataset.clean = `${isClean}`;
      detail.textContent =
        best === null
          ? table.text("ui.routeNone")
          : table.joined(
              table.text("ui.routeBest", { time: time(best) }),
              isClean && table.text("ui.routeCleanMark"),
            );
    }
  }

  return {
    records,
    noteBest(best) {
      bestBefore = best;
    },
    page(state) {
      const { phase, tutorialDone } = state;
      const hasEnded = phase !== "garage";
      // The body is one element that is painted again, so a page returned earlier shows the new
      // content as well.
      paint(state, hasEnded);
      const button = (action: string, key: string): PanelAction => ({
        action,
        label: table.text(key),
      });
      const record = routeRecord(state);
      // Only a finish gives a place. After a crash it stays null, which leads to the title
      // "finished" and the mood "sink".
      const place = phase === "finished" ? driverPlace(state) : null;
      const isWon = place === 1;
      const title = !hasEnded
        ? "title"
        : isWon
          ? "winner"
          : phase === "finished"
            ? "raceFinished"
            : "finished";
      // A record cheers even in third place, while second place without one stays idle. The
      // optional fields are left out altogether when they don't apply, since spreading false or
      // null adds nothing.
      return {
        name: phase,
        title: table.text(`ui.${title}`),
        note: table.text("ui.soloBadge"),
        body,
        finaleMs: FINALE_MS,
        mood: !hasEnded ? "idle" : isWon || record ? "cheer" : place === 2 ? "idle" : "sink",
        ...(hasEnded && { points: { value: Math.floor(state.points), text: table.fmt() } }),
        ...(record && { record }),
        ...(hasEnded && { back: "garage" }),
        actions: [
          button("start", hasEnded ? "ui.retry" : "ui.start"),
          ...(tutorialDone || hasEnded ? [] : [button("skip", "ui.skip")]),
        ],
      };
    },
  };
}

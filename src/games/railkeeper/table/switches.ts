/*
 * Lays one HTML button over each switch node of the map and keeps it in step with the run. `paint`
 * rebuilds the buttons when the level changes and otherwise only refreshes their attributes, while
 * `place` turns map coordinates into percentages of the board. Both work on `nodes` and `buttons`,
 * two parallel arrays in which the same index means the same switch. The run itself is never
 * changed here: a press is handed to the `flip` callback.
 */
import { buildElement } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { railLevel } from "../levels";
import { outgoingRoads, pointAlong, type RailLevel, type RailNode } from "../network";
import { type RailState, switchLocked } from "../state";
import { BOARD, type MapFit } from "./fit";
import { destinationNames, stopName } from "./words";

/** Distance of a switch's number from the switch. */
const BESIDE = 24;

/** The buttons on top of the map's switches. */
export interface Switches {
  element: HTMLElement;
  paint(state: RailState): void;
  place(fit: MapFit, boardHeight: number): void;
  focus(): void;
}

/** Calls `flip` on pointer down, which is faster than a click, and on activation by keyboard. */
export function createSwitches(
  table: BaseGameModule,
  flip: (id: string, button: HTMLElement) => void,
): Switches {
  const page = table.doc();
  const element = buildElement(page, "div", { className: "rail-switches" });
  // Starts at -1 so that the first `paint` sees a new level and builds the buttons.
  let shown = -1;
  let nodes: RailNode[] = [];
  let buttons: HTMLButtonElement[] = [];
  // Kept between calls, because `build` has to place new buttons with the latest fit, and a fit
  // can arrive before any button exists.
  let fit: MapFit = { scale: 1, x: 0, y: 0 };
  let boardHeight = BOARD.height;

  // The listeners sit on the container and find the button with `closest`, so rebuilt buttons need
  // no listeners of their own. A click from the keyboard has a `detail` of 0 and gets through; a
  // pointer's secondary buttons are above 0 and don't.
  const press = (event: Event) => {
    const button = (event.target as Element).closest<HTMLElement>(".rail-switch");
    const isByTouch = event.type === "pointerdown";
    // Ignore clicks that follow a pointer down: their `detail` is above 0.
    if (
      !button ||
      (isByTouch ? (event as PointerEvent).button > 0 : (event as MouseEvent).detail > 0)
    ) {
      return;
    }
    flip(button.dataset.switch!, button);
  };
  table.listen(element, "pointerdown", press);
  table.listen(element, "click", press);

  function build(level: RailLevel): void {
    nodes = level.nodes.filter(({ kind }) => kind === "switch");
    buttons = nodes.map(({ id }, index) =>
      buildElement(page, "button", {
        className: "rail-switch",
        attrs: { type: "button", "data-switch": id },
        children: [
          buildElement(page, "span", {
            className: "rail-switch-number",
            attrs: { "aria-hidden": "true", "data-corner": freeCorner(level, nodes[index]!) },
            text: table.fmt()(index + 1),
          }),
        ],
      }),
    );
    element.replaceChildren(...buttons);
    // New buttons have no position yet, and the next fit may be a long time away.
    place();
  }

  function place(): void {
    for (const [index, { at }] of nodes.entries()) {
      const { style } = buttons[index]!;
      // Percentages keep the buttons on their nodes when the board is resized by CSS. On a board
      // 1000 wide, x = 200 with scale 2 and offset 100 gives 500, so 50%.
      style.left = `${(100 * (fit.x + at[0] * fit.scale)) / BOARD.width}%`;
      style.top = `${(100 * (fit.y + at[1] * fit.scale)) / boardHeight}%`;
    }
  }

  /**
   * Says where the switch leads, whether there is a badge on the way, and whether a train blocks
   * it.
   */
  function labelOf(state: RailState, level: RailLevel, index: number): string {
    const { id } = nodes[index]!;
    const setting = state.switches[id] ?? 0;
    // The setting is an index into the outgoing roads: setting 1 takes the second road and is read
    // out as route 2.
    const road = outgoingRoads(level, id)[setting]!;
    const number = table.fmt();
    const badge = !state.tutorial && level.markers.find(({ edge }) => edge === road.id);
    const path = !badge ? "clear" : state.markers.includes(badge.id) ? "collected" : "marker";
    // Trains latched to this switch are what locks it. Without any, `names` is empty and the label
    // says that the switch is open.
    const crossing = state.trains.filter(({ latch }) => latch?.switch === id);
    const names = destinationNames(table, level, crossing);
    return table.text("ui.switchLabel", {
      number: number(index + 1),
      route: number(setting + 1),
      target: stopName(table, level, road),
      path: table.text(`ui.${path}Route`),
      state: names ? table.text("ui.lockedFor", { destinations: names }) : table.text("ui.open"),
    });
  }

  return {
    element,
    paint(state) {
      const level = railLevel(state.level);
      if (state.level !== shown) {
        shown = state.level;
        build(level);
      }
      for (const [index, button] of buttons.entries()) {
        const id = nodes[index]!.id;
        const isHinted = state.tutorial && !state.tutorialToggled && state.phase === "running";
        const isLocked = switchLocked(state, id);
        // During the briefing, a press highlights the start button instead.
        const isEarly = state.phase === "briefing";
        // Stays enabled during the briefing, since a disabled button would not react to the press
        // that points to the start button. A locked switch also stays enabled, so that its press
        // can be refused visibly.
        button.disabled = state.phase !== "running" && !isEarly;
        button.setAttribute("aria-disabled", `${isLocked || isEarly || button.disabled}`);
        button.dataset.locked = `${isLocked}`;
        button.dataset.hint = `${isHinted}`;
        button.setAttribute("aria-pressed", `${state.switches[id] === 1}`);
        button.setAttribute("aria-label", labelOf(state, level, index));
      }
    },
    place(next, height) {
      fit = next;
      boardHeight = height;
      place();
    },
    focus() {
      // Relies on `data-locked` from the last `paint`. If every switch is locked, the first one
      // gets the focus; without buttons nothing happens.
      const free = buttons.find(({ dataset }) => dataset.locked !== "true") ?? buttons[0];
      free?.focus({ preventScroll: true });
    },
  };
}

/**
 * Directions from the switch, with y pointing down. All four have the same length, so their
 * crowding values can be compared, and their order decides ties.
 */
const CORNERS = {
  "up-right": [1, -1],
  "up-left": [-1, -1],
  "down-right": [1, 1],
  "down-left": [-1, 1],
};

/** Picks the corner where the number covers neither tracks nor trains. */
function freeCorner(level: RailLevel, { id, at }: RailNode): string {
  const roads = level.edges.filter(({ from, to }) => from === id || to === id);
  // Vectors from the switch to a point on each road, `BESIDE` away from it. A road that ends here
  // is measured back from its end.
  const ways = roads.map((road) => {
    const { x, y } = pointAlong(road, road.from === id ? BESIDE : road.length - BESIDE);
    return [x - at[0], y - at[1]] as const;
  });
  // The dot product with each road's unit vector tells how far a corner leans toward that road,
  // and the worst road counts. With roads going right and down, up-left scores -1 and the other
  // corners score 1, so up-left wins.
  const crowding = ([x, y]: readonly number[]) =>
    Math.max(...ways.map(([wayX, wayY]) => (x! * wayX + y! * wayY) / Math.hypot(wayX, wayY)));
  const [[best]] = Object.entries(CORNERS).sort(
    ([, one], [, other]) => crowding(one) - crowding(other),
  ) as [[string, number[]]];
  return best;
}

import { clamp } from "@/core/numbers";
import type { Spot } from "@/runtime/grid/spots";
import {
  FLEET_LENGTHS,
  type FleetShip,
  type Heading,
  layShip,
  overlaps,
  placementsFor,
  SIZE,
  shipAt,
} from "../board";

/** A fleet that is being placed on this device. The referee doesn't know it yet. */
export interface Staging {
  /** The placed ships. The one that was moved last is at the end. */
  staged: readonly FleetShip[];
  /** The ship that a press on open water places, and that the turn button turns. */
  active: number | null;
  heading: Heading;
  held: HeldShip | null;
  /** The cell under the mouse while no button is pressed. */
  hover: Spot | null;
}

interface HeldShip {
  id: number;
  /** The index of the cell by which it is held, counted from the bow. */
  offset: number;
  /** Its previous position, or null if it comes from the tray. */
  from: FleetShip | null;
}

type Fleet = readonly FleetShip[];

/** An empty layout. The first ship that the referee doesn't have is next. */
export function emptyStaging(deployed: Fleet = []): Staging {
  const staging = { staged: [], active: null, held: null, hover: null, heading: "h" } as const;
  return { ...staging, active: nextUnplaced(staging, deployed) };
}

export function nextUnplaced({ staged }: Pick<Staging, "staged">, deployed: Fleet): number | null {
  const isLaid = (id: number) => [...deployed, ...staged].some((ship) => ship.id === id);
  const next = FLEET_LENGTHS.findIndex((_, id) => !isLaid(id));
  return next < 0 ? null : next;
}

export function conflictsOf({ staged }: Staging, deployed: Fleet): ReadonlySet<number> {
  const all = [...deployed, ...staged];
  const clashing = staged.filter((ship) => overlaps(ship, all.filter(isOther(ship))));
  return new Set(clashing.map(({ id }) => id));
}

/** Whether all ships are placed without overlaps, and none is being dragged. */
export function isComplete(staging: Staging, deployed: Fleet): boolean {
  return (
    !staging.held &&
    nextUnplaced(staging, deployed) === null &&
    conflictsOf(staging, deployed).size === 0
  );
}

/** Picks up the ship at this cell, or places the active one there. */
export function pressCell(staging: Staging, deployed: Fleet, { row, col }: Spot): Staging {
  const idle = { ...staging, hover: null };
  const ship = shipAt(staging.staged, row, col);
  if (ship) {
    const offset = ship.cells.findIndex(([r, c]) => r === row && c === col);
    const held = { id: ship.id, offset, from: ship };
    return { ...idle, active: ship.id, heading: ship.dir, held };
  }
  const active = staging.active ?? nextUnplaced(staging, deployed);
  if (active === null || shipAt(deployed, row, col)) return idle;
  const from = staging.staged.find(({ id }) => id === active) ?? null;
  return dragTo({ ...idle, active, held: { id: active, offset: 0, from } }, { row, col });
}

/** Moves the held ship, even over other ships. */
export function dragTo(staging: Staging, spot: Spot): Staging {
  const { held, heading } = staging;
  return held ? laid(staging, held.id, bowAt(held.id, held.offset, spot, heading)) : staging;
}

/** Drops the held ship. If it overlaps another one, it returns to its previous place. */
export function release(
  staging: Staging,
  deployed: Fleet,
  isCancelled: boolean,
): { staging: Staging; outcome: "laid" | "refused" | "cancelled" } {
  const { held, staged } = staging;
  if (!held) return { staging, outcome: "cancelled" };
  const free = { ...staging, held: null };
  if (!isCancelled && !conflictsOf(staging, deployed).has(held.id)) {
    const active = nextUnplaced(staging, deployed) ?? held.id;
    return { staging: { ...free, active }, outcome: "laid" };
  }
  const others = staged.filter(({ id }) => id !== held.id);
  const back = { ...free, staged: held.from ? [...others, held.from] : others };
  return { staging: back, outcome: isCancelled ? "cancelled" : "refused" };
}

/** Turns the active ship, and sets the direction for the next ones. */
export function turnShip(staging: Staging): Staging {
  const heading: Heading = staging.heading === "h" ? "v" : "h";
  const turned = { ...staging, heading };
  const ship = activeShip(staging);
  return ship ? laid(turned, ship.id, bowAt(ship.id, 0, ship, heading)) : turned;
}

export function pickShip(staging: Staging, id: number): Staging {
  const picked = { ...staging, active: id };
  return { ...picked, heading: activeShip(picked)?.dir ?? staging.heading };
}

/** Places all ships at random that the referee doesn't have. */
export function scatter(staging: Staging, deployed: Fleet, random: () => number): Staging {
  const staged: FleetShip[] = [];
  for (let id = deployed.length; id < FLEET_LENGTHS.length; id++) {
    const places = placementsFor([...deployed, ...staged], id);
    const place = places[Math.floor(random() * places.length)];
    if (place) staged.push(layShip(place)!);
  }
  const last = staged.at(-1);
  const heading = last?.dir ?? staging.heading;
  return { staged, active: last?.id ?? null, heading, held: null, hover: null };
}

/**
 * Removes the ships that the referee has taken. Of two ships that overlap, the later one is removed
 * too.
 */
export function keepStaged(staging: Staging, deployed: Fleet): Staging {
  const staged: FleetShip[] = [];
  for (const ship of staging.staged) {
    const isTaken = deployed.some(({ id }) => id === ship.id);
    if (!isTaken && !overlaps(ship, [...deployed, ...staged])) staged.push(ship);
  }
  const isOpen = (id: number | null) => id !== null && !deployed.some((ship) => ship.id === id);
  const kept = { ...staging, staged };
  return {
    ...kept,
    active: isOpen(staging.active) ? staging.active : nextUnplaced(kept, deployed),
  };
}

/** The ship being dragged, or the one that a press would place at the mouse's position. */
export function ghostOf(staging: Staging, deployed: Fleet): FleetShip | null {
  const { staged, held, hover, active, heading } = staging;
  if (held) return staged.find(({ id }) => id === held.id) ?? null;
  if (!hover || active === null || activeShip(staging)) return null;
  if (shipAt([...deployed, ...staged], hover.row, hover.col)) return null;
  return layShip({ ship: active, ...bowAt(active, 0, hover, heading), dir: heading });
}

export function activeShip({ staged, active }: Staging): FleetShip | null {
  return staged.find(({ id }) => id === active) ?? null;
}

const isOther =
  (ship: FleetShip) =>
  ({ id }: FleetShip): boolean =>
    id !== ship.id;

function laid(staging: Staging, ship: number, bow: Spot): Staging {
  const others = staging.staged.filter(({ id }) => id !== ship);
  return { ...staging, staged: [...others, layShip({ ship, ...bow, dir: staging.heading })!] };
}

/**
 * The position of the bow if the ship is held at its cell `offset`. The ship always stays in the
 * sea.
 */
function bowAt(ship: number, offset: number, { row, col }: Spot, heading: Heading): Spot {
  const last = SIZE - FLEET_LENGTHS[ship]!;
  return heading === "h"
    ? { row, col: clamp(col - offset, 0, last) }
    : { row: clamp(row - offset, 0, last), col };
}

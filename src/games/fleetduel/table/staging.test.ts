/*
 * Checks the placing of ships as a chain of staging values, where each step takes the result of
 * the one before. Most layouts are built through `lay`, which runs press, drag and release like a
 * real gesture, and are compared through `berths`, which reduces each ship to text such as "24h"
 * for row 2, column 4, horizontal.
 */
import { expect, it } from "vitest";
import { type FleetShip, type Heading, layShip } from "../board";
import {
  conflictsOf,
  dragTo,
  emptyStaging,
  isComplete,
  keepStaged,
  pickShip,
  pressCell,
  release,
  type Staging,
  scatter,
  turnShip,
} from "./staging";

const ship = (id: number, row: number, col: number, dir: Heading = "h") =>
  layShip({ ship: id, row, col, dir })!;
const berths = ({ staged }: Staging) =>
  Object.fromEntries(staged.map(({ id, row, col, dir }) => [id, `${row}${col}${dir}`]));

/** Presses a cell, optionally drags to another one, and releases. */
function lay(staging: Staging, from: string, to = from, deployed: FleetShip[] = []) {
  // Reads one digit each for row and column, so "27" is row 2, column 7.
  const spot = ([row, col]: string) => ({ row: Number(row), col: Number(col) });
  return release(dragTo(pressCell(staging, deployed, spot(from)), spot(to)), deployed, false);
}

it("places ships where the player taps, but never beyond the edge", () => {
  const first = lay(emptyStaging(), "27").staging;
  // The tap in column 7 leaves too little room, so the ship moves back to start in column 4.
  expect(berths(first)).toEqual({ 0: "24h" });
  expect(first.active).toBe(1);
  const second = lay(turnShip(first), "60").staging;
  expect(berths(second)).toEqual({ 0: "24h", 1: "50v" });
});

it("drags a ship by the touched cell, and puts it back if it would cover another one", () => {
  const two = lay(lay(emptyStaging(), "00").staging, "40").staging;
  // The ship is held by its third cell, so dropping that cell on column 3 makes it start in column
  // 1.
  expect(berths(lay(two, "02", "33").staging)).toEqual({ 0: "31h", 1: "40h" });
  const refused = lay(two, "02", "42");
  expect(refused.outcome).toBe("refused");
  expect(berths(refused.staging)).toEqual(berths(two));
  // A new ship returns to the tray, and is still the next one.
  const fresh = lay(two, "70", "00");
  expect(fresh).toMatchObject({ outcome: "refused", staging: { active: 2 } });
  expect(berths(fresh.staging)).toEqual(berths(two));
});

it("turns the selected ship, even onto another one, which must then be corrected", () => {
  const two = lay(lay(emptyStaging(), "00").staging, "14").staging;
  const turned = turnShip(pickShip(lay(two, "60").staging, 0));
  expect(berths(turned)[0]).toBe("00v");
  expect(conflictsOf(turned, []).size).toBe(0);
  // Ship 1 lies along row 1 from column 0, so ship 0 runs into it when turned down that column.
  // Both ids are reported, not just the turned one.
  const clashing = turnShip(pickShip(lay(lay(emptyStaging(), "00").staging, "10").staging, 0));
  expect([...conflictsOf(clashing, [])].sort()).toEqual([0, 1]);
  expect(isComplete(clashing, [])).toBe(false);
});

it("shuffles the ships that weren't sent yet, without overlaps", () => {
  const deployed = [ship(0, 0, 0), ship(1, 1, 0)];
  for (let seed = 0; seed < 40; seed++) {
    // The random source returns the same number throughout a round, from 0 up to 0.975, so even a
    // constant source must lead to a valid layout.
    const { staged, ...rest } = scatter(emptyStaging(deployed), deployed, () => seed / 40);
    expect(staged.map(({ id }) => id)).toEqual([2, 3, 4]);
    expect(isComplete({ ...rest, staged }, deployed)).toBe(true);
  }
});

it("drops ships that the server has accepted, and the later one of two that overlap", () => {
  // Ship 0 has been accepted, and ship 3 starts on a cell of ship 2, so only 2 and 4 remain.
  const staged = [ship(0, 0, 0), ship(2, 4, 0), ship(3, 4, 2), ship(4, 7, 0)];
  const kept = keepStaged({ ...emptyStaging(), staged, active: 0 }, [ship(0, 0, 0)]);
  expect(berths(kept)).toEqual({ 2: "40h", 4: "70h" });
  // The selected ship is gone, so the selection moves to the first one that is neither sent nor
  // staged.
  expect(kept.active).toBe(1);
});

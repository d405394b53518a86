import { cellKey, type Spot } from "@/runtime/grid/spots";
import type { BoardTarget } from "@/runtime/scene/boardTargets";
import { cellTargets } from "@/runtime/scene/cellTargets";
import { type FleetShip, openCells, overlaps, type ShotGrid, shipAt } from "../board";
import { type FleetState, fleetOf } from "../rules";
import { GRID } from "./layout";
import type { SeaSide } from "./painting";
import { activeShip, conflictsOf, ghostOf } from "./staging";
import { cellName, type FleetTable, isArranging, ownFleet, rivalOf, viewerOf } from "./view";

/** One of the two seas, with everything that this player may know about it. */
export interface SeaPicture {
  side: SeaSide;
  ships: readonly FleetShip[];
  wrecks: readonly FleetShip[];
  grid: ShotGrid;
  /** The position of the last shot, if it was at this sea. */
  lastShot: Spot | null;
  /** The `cellKey` of each cell that can be shot at now. */
  targets: ReadonlySet<string>;
  /** Only while a fleet is being placed. */
  staging: StagingPicture | null;
}

export interface StagingPicture {
  staged: readonly FleetShip[];
  conflicts: ReadonlySet<number>;
  active: FleetShip | null;
  /** The ship being dragged, or the one that a press would place. */
  ghost: FleetShip | null;
  /** Whether the ghost doesn't overlap other ships. */
  isClear: boolean;
}

/** By default, the sea that is on the board. */
export function pictureSea(
  table: FleetTable,
  state: FleetState,
  side: SeaSide = table.sea,
): SeaPicture {
  const owner = side === "mine" ? viewerOf(table, state) : rivalOf(table, state);
  const grid = state.grid[owner]!;
  const mayFire = state.phase === "fire" && side === "enemy" && table.mayAct(state);
  return {
    side,
    grid,
    ships: fleetOf(state, owner),
    wrecks: state.wrecks[owner]!,
    lastShot: state.lastShot?.target === owner ? state.lastShot : null,
    targets: new Set(mayFire ? openCells(grid).map(cellKey) : []),
    staging: isArranging(table, state) ? pictureStaging(table, state) : null,
  };
}

function pictureStaging(table: FleetTable, state: FleetState): StagingPicture {
  const { staging, isSending } = table;
  const deployed = ownFleet(table, state);
  const ghost = ghostOf(staging, deployed);
  const others = [...deployed, ...staging.staged].filter(({ id }) => id !== ghost?.id);
  return {
    staged: staging.staged,
    conflicts: conflictsOf(staging, deployed),
    ghost,
    active: isSending ? null : activeShip(staging),
    isClear: ghost !== null && !overlaps(ghost, others),
  };
}

/** The same sea as a grid of buttons, for keyboards and screen readers. */
export function cellsOf(
  table: FleetTable,
  { grid, ships, wrecks, targets, staging }: SeaPicture,
): BoardTarget[] {
  const known = [...ships, ...(staging?.staged ?? [])];
  const contentOf = ({ row, col }: Spot) => {
    if (shipAt(wrecks, row, col)) return "sunk";
    const mark = grid[row]![col];
    if (mark) return mark;
    if (shipAt(known, row, col)) return "ship";
    return targets.has(cellKey({ row, col })) ? "fireHere" : "water";
  };
  return cellTargets(GRID, (spot) => ({
    label: cellName(table, spot, table.text(`ui.a11y.${contentOf(spot)}`)),
    available: targets.has(cellKey(spot)) || staging !== null,
  }));
}

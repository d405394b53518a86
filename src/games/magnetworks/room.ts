import { type Direction, STEPS } from "@/runtime/grid/directions";

/** The initial layout. Cells are numbered row by row from the top left. */
export interface WorkshopRoom {
  /** 0 is the tutorial, 1 to 36 are the rooms. */
  id: number;
  chapter: 0 | 1 | 2;
  width: number;
  height: number;
  walls: readonly number[];
  crates: readonly number[];
  docks: readonly number[];
  parts: readonly number[];
  robot: number;
  /** Moves that win three stars. Capital letters walk or push, small letters pull. */
  solution: string;
}

export const PARTS = 3;
const MAX_CRATES = 5;
const CHAPTER_ROOMS = 12;

/**
 * Parses rows of `#` wall, `@` robot, `$` crate, `.` dock, `*` crate on a dock and `o` part, for
 * example parseWorkshopRoom(1, ["#####", "#@o #", …], "RLDDD…").
 */
export function parseWorkshopRoom(
  id: number,
  rows: readonly string[],
  solution: string,
): WorkshopRoom {
  const width = rows[0]?.length ?? 0;
  const found: Record<string, number[]> = { "#": [], "@": [], $: [], ".": [], o: [], " ": [] };
  for (const [y, row] of rows.entries()) {
    if (row.length !== width) throw new Error(`Unequal workshop row ${id}`);
    for (const [x, tile] of [...row].entries()) {
      for (const part of tile === "*" ? ["$", "."] : [tile]) {
        const cells = Object.hasOwn(found, part) ? found[part] : undefined;
        if (!cells) throw new Error(`Unknown workshop tile ${id}`);
        cells.push(y * width + x);
      }
    }
  }
  const {
    "#": walls,
    "@": robots,
    $: crates,
    ".": docks,
    o: parts,
  } = found as Record<"#" | "@" | "$" | "." | "o", number[]>;
  const isValid =
    robots.length === 1 &&
    crates.length >= 1 &&
    crates.length <= MAX_CRATES &&
    docks.length === crates.length &&
    parts.length === PARTS;
  if (!isValid) throw new Error(`Invalid authored workshop ${id}`);
  const chapter = Math.min(2, Math.max(0, Math.ceil(id / CHAPTER_ROOMS) - 1)) as 0 | 1 | 2;
  const [robot] = robots as [number];
  return { id, chapter, width, height: rows.length, walls, crates, docks, parts, robot, solution };
}

/** Null off the grid. */
export function neighbourCell(
  { width, height }: WorkshopRoom,
  cell: number,
  direction: Direction,
): number | null {
  const step = STEPS[direction];
  const x = (cell % width) + step.x;
  const y = Math.floor(cell / width) + step.y;
  return x < 0 || x >= width || y < 0 || y >= height ? null : y * width + x;
}

/** Whether the cell is on the grid and not a wall. Crates are ignored. */
export function isOpenCell({ width, height, walls }: WorkshopRoom, cell: unknown): cell is number {
  return (
    Number.isInteger(cell) &&
    (cell as number) >= 0 &&
    (cell as number) < width * height &&
    !walls.includes(cell as number)
  );
}

/** Number of steps between two cells, ignoring walls and crates. */
export function cellDistance({ width }: WorkshopRoom, one: number, other: number): number {
  const across = Math.abs((one % width) - (other % width));
  return across + Math.abs(Math.floor(one / width) - Math.floor(other / width));
}

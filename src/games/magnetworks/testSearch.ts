import { DIRECTIONS } from "@/runtime/grid/directions";
import { isOpenCell, neighbourCell, type WorkshopRoom } from "./room";

/**
 * For tests and level design: the fewest moves that solve the room, or null if it can't be solved.
 * `parts` requires all three parts, `magnet` allows pulling. This searches all positions, so five
 * crates take seconds.
 */
export function fewestMoves(
  room: WorkshopRoom,
  { parts, magnet }: { parts: boolean; magnet: boolean },
): number | null {
  const all = Array.from({ length: room.width * room.height }, (_, cell) => cell);
  const cells = all.filter((cell) => isOpenCell(room, cell));
  const next = DIRECTIONS.map((direction) =>
    cells.map((cell) => cells.indexOf(neighbourCell(room, cell, direction) ?? -1)),
  );
  const bits = (list: readonly number[]) =>
    list.reduce((sum, cell) => sum | (1 << cells.indexOf(cell)), 0);
  const partAt = cells.map((cell) => {
    const part = room.parts.indexOf(cell);
    return part < 0 ? 0 : 1 << part;
  });
  const wanted = parts ? 7 : 0;
  const docks = bits(room.docks);
  const rank = ranking(cells.length, room.crates.length);
  const seen = new Uint8Array(Math.ceil((rank.count * cells.length * 8) / 8));

  /** Three numbers per position: robot, crates, parts. */
  let ring = [cells.indexOf(room.robot), bits(room.crates), 0];
  for (let moves = 1; ring.length > 0; moves++) {
    const further: number[] = [];
    for (let at = 0; at < ring.length; at += 3) {
      const [robot, crates, collected] = [ring[at]!, ring[at + 1]!, ring[at + 2]!];
      for (let way = 0; way < 4; way++) {
        const to = next[way]![robot]!;
        if (to < 0) continue;
        const got = collected | (parts ? partAt[to]! : 0);
        for (const pull of magnet ? [false, true] : [false]) {
          const after = pull
            ? pulled(crates, next[(way + 2) % 4]![robot]!, robot, to)
            : pushed(crates, to, next[way]![to]!);
          if (after < 0) continue;
          if ((after & docks) === docks) {
            // The room ends with the last crate, even if parts are missing.
            if (got === wanted) return moves;
            continue;
          }
          const place = rank.of(after) * cells.length + to;
          if (seen[place]! & (1 << got)) continue;
          seen[place]! |= 1 << got;
          further.push(to, after, got);
        }
      }
    }
    ring = further;
  }
  return null;
}

function pushed(crates: number, to: number, beyond: number): number {
  if (!(crates & (1 << to))) return crates;
  if (beyond < 0 || crates & (1 << beyond)) return -1;
  return (crates ^ (1 << to)) | (1 << beyond);
}

function pulled(crates: number, behind: number, robot: number, to: number): number {
  if (behind < 0 || !(crates & (1 << behind)) || crates & (1 << to)) return -1;
  return (crates ^ (1 << behind)) | (1 << robot);
}

/** Maps each combination of crate cells to a consecutive index. */
function ranking(cells: number, crates: number) {
  const choose = Array.from({ length: cells + 1 }, () => Array<number>(crates + 2).fill(0));
  for (let n = 0; n <= cells; n++) {
    choose[n]![0] = 1;
    for (let k = 1; k <= crates; k++) {
      choose[n]![k] = n === 0 ? 0 : choose[n - 1]![k - 1]! + choose[n - 1]![k]!;
    }
  }
  return {
    count: choose[cells]![crates]!,
    of(bits: number): number {
      let [sum, nth] = [0, 0];
      for (let left = bits; left !== 0; left &= left - 1) {
        nth += 1;
        sum += choose[31 - Math.clz32(left & -left)]![nth]!;
      }
      return sum;
    },
  };
}

import { SEAT_PALETTE } from "@/runtime/tokens";
import { colOf, rowOf } from "../board";

const OWN = 49;
const RIVAL = 40;
const UNIT = 18;

/** `targets` are the cells the pawn can jump to; `walled` puts a wall behind the rival. */
const LESSONS = {
  straight: { walled: false, targets: [31] },
  side: { walled: true, targets: [39, 41] },
} satisfies Record<string, { walled: boolean; targets: readonly number[] }>;

/** Coordinates in the figure, which shows only the cells around the pawns. */
function centreOf(cell: number): readonly [x: number, y: number] {
  return [UNIT * (colOf(cell) - 1.5), UNIT * (rowOf(cell) - 1.5)];
}

/** Draws a jump over the rival's pawn, as an example for the rules. */
export function lessonFigure(name: keyof typeof LESSONS): string {
  const { walled, targets } = LESSONS[name];
  const cells = Array.from({ length: 25 }, (_, index) => {
    const [x, y] = [UNIT * (index % 5) + 1, UNIT * Math.floor(index / 5) + 1];
    return `<rect x="${x}" y="${y}" width="16" height="16" rx="2.5" fill="var(--qeb-text-hi)" opacity=".14"/>`;
  });
  const wall = walled
    ? '<path d="M36 36h36" stroke="var(--qeb-brass)" stroke-width="4" stroke-linecap="round"/>'
    : "";
  const pawns = [OWN, RIVAL].map((cell, seat) => {
    const [x, y] = centreOf(cell);
    return `<circle cx="${x}" cy="${y}" r="6" fill="${SEAT_PALETTE[seat]!.color}" stroke="#0008"/>`;
  });
  const [fromX, fromY] = centreOf(OWN);
  const jumps = targets.map((cell) => {
    const [x, y] = centreOf(cell);
    const [bendX, bendY] = x === fromX ? [10, 0] : [0, -10];
    const middle = `${(x + fromX) / 2 + bendX} ${(y + fromY) / 2 + bendY}`;
    return (
      `<path d="M${fromX} ${fromY}Q${middle} ${x} ${y}" stroke-dasharray="3 2.5"/>` +
      `<circle cx="${x}" cy="${y}" r="5.5"/>`
    );
  });
  const color = SEAT_PALETTE[0].soft;
  return (
    `<svg class="qr-lesson" viewBox="0 0 90 90" aria-hidden="true">${cells.join("")}${wall}` +
    `<g fill="none" stroke="${color}" stroke-width="1.6">${jumps.join("")}</g>${pawns.join("")}</svg>`
  );
}

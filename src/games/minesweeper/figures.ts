/**
 * Draws a three-by-three example board as an SVG string, one square for each character of the
 * rows. Three cells of 26 units give the 78 of the view box, so a new cell size or row count must
 * change that too.
 */
const CELL = 26;

/** F is a flag, # a covered cell. */
const ROWS = ["F##", "#2F", "###"];

/** A clue whose flags stand: whatever else it touches is safe. */
export function lessonFigure(number: (value: number) => string): string {
  const cells = ROWS.flatMap((row, y) =>
    [...row].map((cell, x) => {
      const [left, top] = [x * CELL + 1, y * CELL + 1];
      const box = `<rect x="${left}" y="${top}" width="${CELL - 2}" height="${CELL - 2}" rx="4" fill="currentColor"`;
      if (cell === "2") {
        return (
          `${box} fill-opacity=".08" stroke="var(--qeb-brass)" stroke-width="1.5"/>` +
          `<text x="${left + 12}" y="${top + 18}" text-anchor="middle" font-size="17" font-weight="700" fill="#9ee58d">${number(2)}</text>`
        );
      }
      const flag = `<path d="M${left + 8} ${top + 20}V4" stroke="var(--qeb-brass)" stroke-width="2"/>`;
      const pennant = `<path d="M${left + 9} ${top + 4}l10 4-10 5z" fill="#f5606c"/>`;
      // `V` takes an absolute height, so the pole's end must move down with its row.
      const pole = flag.replace("V4", `V${top + 4}`);
      return `${box} fill-opacity=".3"/>${cell === "F" ? pole + pennant : ""}`;
    }),
  );
  return `<svg class="ms-lesson" viewBox="0 0 78 78" aria-hidden="true">${cells.join("")}</svg>`;
}

const CELL = 26;

/** F is a flag, # a covered cell. */
const ROWS = ["F##", "#2F", "###"];

const COVERED = '<rect width="24" height="24" rx="4" fill="currentColor" fill-opacity=".3"/>';
const FLAG =
  `${COVERED}<path d="M8 4v16" stroke="var(--qeb-brass)" stroke-width="2"/>` +
  '<path d="M9 4l10 4-10 5z" fill="#f5606c"/>';

/** An example for the rules: both mines of a 2 are flagged, so its other neighbours are safe. */
export function lessonFigure(number: (value: number) => string): string {
  const clue =
    '<rect width="24" height="24" rx="4" fill="currentColor" fill-opacity=".08" stroke="var(--qeb-brass)" stroke-width="1.5"/>' +
    `<text x="12" y="18" text-anchor="middle" font-size="17" font-weight="700" fill="#9ee58d">${number(2)}</text>`;
  const drawings: Record<string, string> = { F: FLAG, "#": COVERED, 2: clue };
  const cells = ROWS.flatMap((row, y) =>
    [...row].map(
      (cell, x) =>
        `<g transform="translate(${x * CELL + 1} ${y * CELL + 1})">${drawings[cell]}</g>`,
    ),
  );
  return `<svg class="ms-lesson" viewBox="0 0 78 78" aria-hidden="true">${cells.join("")}</svg>`;
}

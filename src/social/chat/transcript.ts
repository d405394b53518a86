/** One line of a conversation; `seq` is the server's, and rises with time. */
export interface TranscriptLine {
  id: string | number;
  seq: number;
}

export interface MergedTranscript<Line> {
  /** The very list that was given when nothing changed. */
  lines: readonly Line[];
  /** What was new, in the order in which it came. */
  added: readonly Line[];
  /** How many old lines had to go. */
  trimmed: number;
}

const FOLLOWING_CAP = 250;
const READING_BACK_CAP = 500;

/** How many lines are kept: more for someone who reads old ones. */
export function transcriptCap(following: boolean): number {
  return following ? FOLLOWING_CAP : READING_BACK_CAP;
}

/**
 * Brings lines from the history and from the live channel into one order, whichever comes first.
 * `update` answers the line to keep where one comes again; the held one when nothing is new.
 */
export function mergeTranscript<Line extends TranscriptLine>(
  lines: readonly Line[],
  incoming: readonly Line[],
  cap = Number.POSITIVE_INFINITY,
  update?: (current: Line, incoming: Line) => Line,
): MergedTranscript<Line> {
  const held = update ? updateHeld(lines, incoming, update) : lines;
  const known = new Set(held.map(({ id }) => id));
  const added = incoming.filter(({ id }) => {
    const isNew = !known.has(id);
    known.add(id);
    return isNew;
  });
  if (added.length === 0 && held.length <= cap) return { lines: held, added, trimmed: 0 };

  const merged = [...held];
  for (const line of added) merged.splice(placeOf(merged, line), 0, line);
  const trimmed = Math.max(0, merged.length - cap);
  return { lines: merged.slice(trimmed), added, trimmed };
}

function updateHeld<Line extends TranscriptLine>(
  lines: readonly Line[],
  incoming: readonly Line[],
  update: (current: Line, incoming: Line) => Line,
): readonly Line[] {
  const again = new Map(incoming.map((line) => [line.id, line]));
  let changed = false;
  const updated = lines.map((line) => {
    const next = again.get(line.id);
    const kept = next ? update(line, next) : line;
    changed ||= kept !== line;
    return kept;
  });
  return changed ? updated : lines;
}

/** After every line that is not later; nearly always that is the end. */
function placeOf(lines: readonly TranscriptLine[], { seq }: TranscriptLine): number {
  const last = lines.at(-1);
  if (!last || seqOf(last) < seq) return lines.length;
  let [from, to] = [0, lines.length];
  while (from < to) {
    const middle = (from + to) >> 1;
    if (seqOf(lines[middle]!) <= seq) from = middle + 1;
    else to = middle;
  }
  return from;
}

const seqOf = ({ seq }: Partial<TranscriptLine>) => seq ?? Number.POSITIVE_INFINITY;

const MARKS = [1, 2, 3];

/** One to three lit marks. Decorative: the level's name is next to them. */
export function StrengthMarks({ count }: { count: number }) {
  return (
    <span className="ds-bot-strength inline-flex gap-0.5" data-filled={count} aria-hidden="true">
      {MARKS.map((mark) => (
        <span
          key={mark}
          data-lit={mark <= count || undefined}
          className="h-3 w-1.5 rounded-full bg-ds-line data-lit:bg-ds-gold"
        />
      ))}
    </span>
  );
}

/*
 * Imitates a conversation while messages load.
 */
import { countTo } from "../foundations/countTo";
import { joinClasses } from "../foundations/joinClasses";
import { Skeleton } from "./Skeleton";

export function ChatSkeleton({ rows = 4 }: { rows?: number }) {
  // The remainders vary the rows: row 2 is mirrored with a 2/5 bubble, row 3 isn't and has 3/5,
  // row 5 is mirrored with 3/5.
  return (
    <div aria-busy="true" className="flex flex-col gap-ds-row">
      {countTo(rows).map((row) => (
        <div
          key={row}
          className={joinClasses("flex items-end gap-2", row % 3 === 2 && "flex-row-reverse")}
        >
          <Skeleton className="size-9 shrink-0 rounded-full" />
          <Skeleton
            className={joinClasses("h-14 rounded-ds-card", row % 2 === 1 ? "w-3/5" : "w-2/5")}
          />
        </div>
      ))}
    </div>
  );
}

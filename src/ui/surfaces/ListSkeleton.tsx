/*
 * Draws grey rows in the shape of a list while the real one loads. Each row has a leading block,
 * two lines of text and a pill at the end.
 */
import { countTo } from "../foundations/countTo";
import { joinClasses } from "../foundations/joinClasses";
import { Skeleton } from "./Skeleton";

interface ListSkeletonProps {
  rows?: number;
  /** Classes of the first block of each row. */
  media?: string;
  /** Rows on one card instead of separate panels. */
  joined?: boolean;
}

export function ListSkeleton({
  rows = 2,
  media = "size-12 rounded-ds-card",
  joined = false,
}: ListSkeletonProps) {
  // The container marks itself as busy for screen readers, since the blocks are hidden from them.
  // Joined rows get dividing lines and no background of their own; separate rows get a gap and a
  // panel each.
  return (
    <div
      aria-busy="true"
      className={joined ? "divide-y divide-ds-line" : "flex flex-col gap-ds-row"}
    >
      {countTo(rows).map((row) => (
        <div
          key={row}
          className={joinClasses(
            "flex items-center gap-3 p-ds-row",
            !joined && "rounded-ds-panel bg-ds-surface",
          )}
        >
          <Skeleton className={joinClasses("shrink-0", media)} />
          <span className="flex flex-1 flex-col gap-2">
            <Skeleton className="h-3.5 w-1/2" />
            <Skeleton className="h-3 w-3/4" />
          </span>
          <Skeleton className="h-8 w-14 shrink-0 rounded-ds-pill" />
        </div>
      ))}
    </div>
  );
}

/*
 * Stands in for a ranking while it loads, with five rows by default.
 */
import { countTo } from "../foundations/countTo";
import { Skeleton } from "./Skeleton";

export function RankSkeleton({ rows = 5 }: { rows?: number }) {
  // Each row has a small circle, a larger block, two lines of text and two short lines aligned to
  // the end. The row's number can serve as key because rows have no state and never change order.
  return (
    <div aria-busy="true" className="flex flex-col gap-2">
      {countTo(rows).map((row) => (
        <div key={row} className="flex items-center gap-3 rounded-ds-card bg-ds-surface p-ds-row">
          <Skeleton className="size-7 shrink-0 rounded-full" />
          <Skeleton className="size-10 shrink-0 rounded-ds-chip" />
          <span className="flex flex-1 flex-col gap-2">
            <Skeleton className="h-3.5 w-2/5" />
            <Skeleton className="h-3 w-1/4" />
          </span>
          <span className="flex flex-col items-end gap-2">
            <Skeleton className="h-3.5 w-12" />
            <Skeleton className="h-3 w-8" />
          </span>
        </div>
      ))}
    </div>
  );
}

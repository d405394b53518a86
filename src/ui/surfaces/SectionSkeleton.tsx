/*
 * Stands in for a page of titled groups while it loads. Every section has a short heading line and
 * a card without padding, so that the lines between its rows reach the edges.
 */
import { countTo } from "../foundations/countTo";
import { Card } from "./Card";
import { Skeleton } from "./Skeleton";

interface SectionSkeletonProps {
  sections?: number;
  /**
   * Rows in each section, not in total: the defaults of 2 sections and 3 rows draw 6 rows.
   */
  rows?: number;
}

export function SectionSkeleton({ sections = 2, rows = 3 }: SectionSkeletonProps) {
  return (
    <div aria-busy="true" className="flex flex-col gap-ds-stack">
      {countTo(sections).map((section) => (
        <div key={section} className="flex flex-col gap-ds-row">
          <Skeleton className="h-4 w-1/3" />
          <Card pad="none" className="divide-y divide-ds-line">
            {countTo(rows).map((row) => (
              <div key={row} className="flex items-center gap-3 p-ds-row">
                <Skeleton className="size-9 shrink-0 rounded-ds-chip" />
                <span className="flex flex-1 flex-col gap-2">
                  <Skeleton className="h-3.5 w-1/2" />
                  <Skeleton className="h-3 w-2/3" />
                </span>
                <Skeleton className="h-7 w-12 shrink-0 rounded-ds-pill" />
              </div>
            ))}
          </Card>
        </div>
      ))}
    </div>
  );
}

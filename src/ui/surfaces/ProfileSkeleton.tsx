/*
 * Stands in for a profile while it loads: a panel with a portrait, three lines, a thin bar and a
 * control, then a wide block and a short list.
 */
import { ListSkeleton } from "./ListSkeleton";
import { Skeleton } from "./Skeleton";

export function ProfileSkeleton() {
  // The list brings its own aria-busy, nested in this one. It uses the default of two separate
  // rows.
  return (
    <div aria-busy="true" className="flex flex-col gap-ds-stack">
      <div className="flex flex-col gap-ds-row rounded-ds-panel bg-ds-surface p-ds-panel">
        <div className="flex items-center gap-4">
          <Skeleton className="size-24 shrink-0 rounded-(--ds-radius-portrait)" />
          <span className="flex flex-1 flex-col gap-2.5">
            <Skeleton className="h-5 w-3/5" />
            <Skeleton className="h-3.5 w-2/5" />
            <Skeleton className="h-3.5 w-1/3" />
          </span>
        </div>
        <Skeleton className="h-3 w-full" />
        <Skeleton className="h-(--ds-control-md) w-full rounded-ds-control" />
      </div>
      <Skeleton className="h-16 w-full rounded-ds-panel" />
      <ListSkeleton />
    </div>
  );
}

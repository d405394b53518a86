import { type ReactNode, useRef } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "../buttons/Button";
import { useFocusWhileBusy } from "../overlays/useFocusWhileBusy";
import { ListSkeleton } from "./ListSkeleton";
import { RetryState } from "./RetryState";

interface ListStatesProps {
  /** Number of rows; null until they have loaded. */
  count: number | null;
  /** The list itself. */
  children: ReactNode;
  /** Shown while loading. */
  skeleton?: ReactNode;
  /** Shown instead of an empty list. */
  empty: ReactNode;
  /** Set if the last request failed. Existing rows stay visible. */
  failure?: Failure | false;
  /** Set if there are more rows to load. */
  more?: MoreRowsProps | false;
}

interface Failure {
  message: string;
  onRetry: () => void;
}

/** Shows a list in all its states: loading, failed, empty, complete or with more rows to load. */
export function ListStates({
  count,
  children,
  skeleton = <ListSkeleton rows={4} />,
  empty,
  failure,
  more,
}: ListStatesProps) {
  if (!count && failure) return <RetryState {...failure} />;
  if (count === null) return skeleton;
  if (count === 0 && !more) return empty;
  return (
    <>
      {children}
      {more && <MoreRows {...more} />}
    </>
  );
}

interface MoreRowsProps {
  label: string;
  onLoad: () => void;
  busy?: boolean;
  /** Error message if the next rows failed to load; the existing ones stay. */
  failed?: string | false;
}

function MoreRows({ label, onLoad, busy = false, failed }: MoreRowsProps) {
  const { t } = useTranslation();
  const place = useRef<HTMLDivElement>(null);
  useFocusWhileBusy(busy, place);
  return (
    <div ref={place} tabIndex={-1} className="flex flex-col gap-2 text-center outline-none">
      {failed && (
        <p role="alert" className="text-ds-sm text-ds-muted">
          {failed}
        </p>
      )}
      <Button variant={failed ? "neutral" : "ghost"} block busy={busy} onClick={onLoad}>
        {failed ? t("common.retry") : label}
      </Button>
    </div>
  );
}

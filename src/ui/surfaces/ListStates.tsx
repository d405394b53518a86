import { type ReactNode, useRef } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "../buttons/Button";
import { useFocusWhileBusy } from "../overlays/useFocusWhileBusy";
import { ListSkeleton } from "./ListSkeleton";
import { RetryState } from "./RetryState";

interface ListStatesProps {
  /** How many rows there are; null until they have been read. */
  count: number | null;
  /** The list itself. */
  children: ReactNode;
  /** Takes the place of rows that are on their way. */
  skeleton?: ReactNode;
  /** Takes the place of a list without rows. */
  empty: ReactNode;
  /** The last read did not succeed. Rows that are there stay. */
  failure?: Failure | false;
  /** The list goes on; absent at its end. */
  more?: MoreRowsProps | false;
}

interface Failure {
  message: string;
  onRetry: () => void;
}

/** A list in whatever state it is: on its way, failed, empty, or there with more to come. */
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
  /** Says that the next rows did not come; what is there stays. */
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

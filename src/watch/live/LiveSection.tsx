/*
 * Renders one group of live matches as a labelled list of cards. It keeps no state of its own: the
 * time, the callbacks and the rule for featured cards come from the caller, and each card gets its
 * part of them by its position.
 */
import { useId } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import type { LiveMatch } from "@/social/watching/liveMatch";
import { Icon } from "@/ui/icons/Icon";
import { GroupHeading } from "@/ui/navigation/GroupHeading";
import { LiveTableCard } from "./LiveTableCard";

interface LiveSectionProps {
  kind: "friends" | "public";
  tables: readonly LiveMatch[];
  nowMs: number;
  featured: "all" | "first" | "none";
  headed: boolean;
  /** More matches are loading. */
  busy: boolean;
  /** Number of cards before this section. */
  firstSlot?: number;
  refOf: (matchId: string, slot: number) => (element: Element | null) => void;
  onWatch: (table: LiveMatch) => void;
}

export function LiveSection(props: LiveSectionProps) {
  // `firstSlot` continues the count of the section before. After 3 cards of friends, the public
  // cards get slots 3, 4 and so on, so that no two cards share a slot.
  const { kind, tables, nowMs, featured, headed, busy, firstSlot = 0, refOf, onWatch } = props;
  const { t } = useTranslation();
  // Names the list through the visible heading. Without a heading this id isn't on the page, so
  // the list carries the label itself.
  const headingId = useId();
  const label = t(`live.sections.${kind}`);
  const isFeatured = (at: number) => featured === "all" || (featured === "first" && at === 0);
  return (
    <section className="flex flex-col gap-ds-row">
      {headed && (
        <GroupHeading
          id={headingId}
          icon={<Icon name={kind === "friends" ? "friends" : "language"} size="sm" />}
        >
          {label}
        </GroupHeading>
      )}
      <ul
        aria-label={headed ? undefined : label}
        aria-labelledby={headed ? headingId : undefined}
        aria-busy={busy}
        className="ds-live-list"
      >
        {tables.map((table, at) => (
          <li key={table.matchId}>
            <LiveTableCard
              table={table}
              nowMs={nowMs}
              layout="list"
              featured={isFeatured(at)}
              seenRef={refOf(table.matchId, firstSlot + at)}
              onWatch={() => onWatch(table)}
            />
          </li>
        ))}
      </ul>
    </section>
  );
}

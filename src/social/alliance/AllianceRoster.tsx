/*
 * Lists an alliance's members in a fixed order, with a search by name or username. Members are
 * sorted first and filtered afterwards, so results keep the order of the full list. The caller
 * decides what opening a profile does and what stands at the end of a row.
 */
import { type ReactNode, useId, useMemo, useState } from "react";
import { matchesSearch } from "@/catalog/searchText";
import { collator } from "@/core/format";
import { ALLIANCE_ROLES, type AllianceMember, type AllianceSummary } from "@/domain/alliances";
import { useTranslation } from "@/i18n/useTranslation";
import { AllianceCapacity } from "@/ui/alliances/AllianceFacts";
import { AllianceMemberRow } from "@/ui/alliances/AllianceMemberRow";
import { SearchField } from "@/ui/controls/SearchField";
import { Icon } from "@/ui/icons/Icon";
import { CardList } from "@/ui/surfaces/CardList";
import { EmptyState } from "@/ui/surfaces/EmptyState";

/** Shorter lists have no search field. */
const ROSTER_SEARCH_MIN = 10;

interface AllianceRosterProps {
  /**
   * Used for the count in the heading only; the rows come from `members`.
   */
  alliance: Pick<AllianceSummary, "memberCount" | "memberCapacity">;
  members: readonly AllianceMember[];
  /** The player's own public id. */
  me: string | null;
  /** Visible heading. Without it, the list only has an accessible name. */
  title?: string;
  onOpenProfile: (publicId: string) => void;
  /** Content at the end of a member's row. */
  more?: (member: AllianceMember) => ReactNode;
}

/** The members, leader first. */
export function AllianceRoster({
  alliance,
  members,
  me,
  title,
  onOpenProfile,
  more,
}: AllianceRosterProps) {
  const { t, language } = useTranslation();
  const headingId = useId();
  // The search field stays while this isn't empty, even if the list shrinks from 11 members to 10.
  // Otherwise a filter would remain that the player couldn't clear.
  const [query, setQuery] = useState("");
  // Doesn't depend on the query, so typing filters the sorted list without sorting it again.
  const sorted = useMemo(() => sortRoster(members, language), [members, language]);
  if (members.length === 0) {
    return <EmptyState icon="friends" tone="info" title={t("alliance.membersEmpty")} />;
  }
  const wanted = query.trim().replace(/^@/, "");
  const found = sorted.filter(({ name, username }) =>
    matchesSearch(wanted, [name, username ?? ""]),
  );
  return (
    <section aria-labelledby={headingId} className="flex flex-col gap-ds-row">
      <div className="flex items-center justify-between gap-2">
        <h2 id={headingId} className={title ? "font-extrabold text-ds-lg" : "sr-only"}>
          {title ?? t("alliance.members")}
        </h2>
        <span className="ms-auto flex items-center gap-1 text-ds-muted text-ds-sm">
          <Icon name="friends" size="sm" />
          <AllianceCapacity alliance={alliance} />
        </span>
      </div>
      {(members.length > ROSTER_SEARCH_MIN || query !== "") && (
        <SearchField label={t("alliance.roster.search")} value={query} onChange={setQuery} />
      )}
      {found.length === 0 ? (
        <EmptyState
          icon="search"
          artwork={false}
          tone="info"
          title={t("alliance.roster.noMatch", { query: query.trim() })}
        />
      ) : (
        <CardList>
          <ul className="divide-y divide-ds-line">
            {found.map((member) => (
              <AllianceMemberRow
                key={member.publicId}
                member={member}
                current={member.publicId === me}
                onOpen={onOpenProfile}
                more={more?.(member)}
              />
            ))}
          </ul>
        </CardList>
      )}
    </section>
  );
}

/** Sorts by role, then by date of joining, then by name. */
export function sortRoster(
  members: readonly AllianceMember[],
  language: string,
): readonly AllianceMember[] {
  const names = collator(language);
  // Sorts a copy, because `sort` changes its array and this one belongs to the caller. A
  // difference of 0 is falsy and passes on to the next criterion. Roles rank by their position in
  // `ALLIANCE_ROLES`. A missing date counts as 0, so within a role such members come before those
  // with a date.
  return [...members].sort(
    (one, other) =>
      ALLIANCE_ROLES.indexOf(one.role) - ALLIANCE_ROLES.indexOf(other.role) ||
      (one.joinedAt ?? 0) - (other.joinedAt ?? 0) ||
      names.compare(one.name, other.name),
  );
}

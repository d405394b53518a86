import { readName } from "@/core/safeTexts";
import type { Alliance, JoinPolicy } from "@/domain/alliances";
import type { AllianceChange } from "../allianceApi";

type Profile = Pick<Alliance, "name" | "description" | "joinPolicy" | "tag">;

/** What somebody is changing about an alliance. */
export interface EditorDraft {
  /** The alliance as it was when they began; what they leave alone goes on changing. */
  opened: Profile;
  name: string;
  description: string;
  joinPolicy: JoinPolicy;
  tag: string;
  changesTag: boolean;
}

export function draftOf(alliance: Profile): EditorDraft {
  const { name, description, joinPolicy, tag } = alliance;
  return {
    opened: alliance,
    name,
    description: description ?? "",
    joinPolicy,
    tag,
    changesTag: false,
  };
}

/** What others change meanwhile shows where nothing was changed here. */
export function followNews(draft: EditorDraft, now: Profile): EditorDraft {
  const before = draftOf(draft.opened);
  const news = draftOf(now);
  const fresh = EDITED.filter(
    (field) => draft[field] === before[field] && news[field] !== before[field],
  );
  if (fresh.length === 0) return draft;
  const take = <Record extends object>(from: Record) =>
    Object.fromEntries(fresh.map((field) => [field, from[field as keyof Record]]));
  return { ...draft, ...take(news), opened: { ...draft.opened, ...take(now) } };
}

const EDITED = ["name", "description", "joinPolicy", "tag"] as const;

/**
 * What is to be saved: whatever was changed here and isn't so by now. What somebody else has changed
 * meanwhile stays as they wanted it.
 */
export function changeOf(
  draft: EditorDraft,
  now: Profile & Partial<Pick<Alliance, "tagChangeableAt">>,
): AllianceChange {
  const wanted = {
    name: readName(draft.name),
    description: draft.description.trim(),
    joinPolicy: draft.joinPolicy,
    // Nobody can change it again so soon, and its field has gone.
    tag: draft.changesTag && !now.tagChangeableAt ? draft.tag : now.tag,
  };
  const changed = Object.entries(wanted).filter(([field, value]) =>
    [draft.opened, now].every((alliance) => (alliance[field as keyof Profile] ?? "") !== value),
  );
  return Object.fromEntries(changed);
}

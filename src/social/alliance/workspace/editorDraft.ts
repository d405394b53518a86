import { readName } from "@/core/safeTexts";
import type { Alliance, JoinPolicy } from "@/domain/alliances";
import type { AllianceChange } from "../allianceApi";

type Profile = Pick<Alliance, "name" | "description" | "joinPolicy" | "tag">;

/** Unsaved changes of an alliance's profile. */
export interface EditorDraft {
  /** The alliance when the editor was opened. Unchanged fields follow later changes of others. */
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

/** Applies changes of others to fields that weren't edited here. */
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

/** Returns the fields to save: those edited here whose current value differs. */
export function changeOf(
  draft: EditorDraft,
  now: Profile & Partial<Pick<Alliance, "tagChangeableAt">>,
): AllianceChange {
  const wanted = {
    name: readName(draft.name),
    description: draft.description.trim(),
    joinPolicy: draft.joinPolicy,
    // If somebody else has changed the tag, it can't be changed again so soon.
    tag: draft.changesTag && !now.tagChangeableAt ? draft.tag : now.tag,
  };
  const changed = Object.entries(wanted).filter(([field, value]) =>
    [draft.opened, now].every((alliance) => (alliance[field as keyof Profile] ?? "") !== value),
  );
  return Object.fromEntries(changed);
}

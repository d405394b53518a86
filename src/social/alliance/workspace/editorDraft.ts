import type { Alliance, JoinPolicy } from "@/core/alliances";
import { readName } from "@/core/safeTexts";
import type { AllianceChange } from "../allianceApi";

type Profile = Pick<Alliance, "name" | "description" | "joinPolicy" | "tag">;

/** What somebody is changing about an alliance. */
export interface EditorDraft {
  /** The alliance as it was when they began. */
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

/**
 * What is to be saved: whatever was changed here and isn't so by now. What somebody else has changed
 * meanwhile stays as they wanted it.
 */
export function changeOf(draft: EditorDraft, now: Profile): AllianceChange {
  const wanted = {
    name: readName(draft.name),
    description: draft.description.trim(),
    joinPolicy: draft.joinPolicy,
    tag: draft.changesTag ? draft.tag : now.tag,
  };
  const changed = Object.entries(wanted).filter(([field, value]) =>
    [draft.opened, now].every((alliance) => (alliance[field as keyof Profile] ?? "") !== value),
  );
  return Object.fromEntries(changed);
}

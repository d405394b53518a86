/*
 * Decides which settings sections exist for a player and how each group is named and drawn.
 * `settingsSections` merges the server's schema with the sections that must exist anyway, so both
 * the links and the section page rely on it. `groupName` and `groupLook` accept any id and have a
 * fallback, because the ids come from the schema.
 */
import { splitQuickSettings } from "@/account/settings/settingsSchema";
import { accessClassOf } from "@/catalog/accessClass";
import { paths } from "@/catalog/paths";
import type { SettingsSchema, SettingsSchemaGroup } from "@/domain/settingsTypes";
import { hasText, type Translate } from "@/i18n/translation";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import type { Tone } from "@/ui/foundations/tones";
import type { IconName } from "@/ui/icons/iconRegistry";

/** A subpage of the settings. */
export interface SettingsSection {
  id: string;
  /** Undefined for sections without plain settings. */
  group?: SettingsSchemaGroup;
}

/** Sections that members always have, whatever the server's schema contains. */
const ACCOUNT_SECTIONS = ["notifications", "privacy", "account"];
/**
 * Kept apart from the others because it is added last for members and visitors alike.
 */
const HELP_SECTION = "help";

/** Returns the sections in display order. */
export function settingsSections(schema: SettingsSchema, isMember: boolean): SettingsSection[] {
  // Members see a group if something is left after its quick settings, or if it is a fixed
  // section, which may have panels without plain settings. For visitors the access class of the
  // section's own path decides, so a link never leads to a page closed to guests.
  const isShown = (group: SettingsSchemaGroup) =>
    isMember
      ? splitQuickSettings(group).section.length > 0 || ACCOUNT_SECTIONS.includes(group.group)
      : accessClassOf(paths.settingsSection(group.group)) === "guest";
  const offered = schema
    .filter((group) => group.group !== HELP_SECTION && isShown(group))
    .map((group) => ({ id: group.group, group }));
  // Fixed sections that the schema doesn't contain. They get no group, so only their panels are
  // shown. Visitors get none of them.
  const missing = ACCOUNT_SECTIONS.filter(
    (id) => isMember && !offered.some((section) => section.id === id),
  );
  const help = schema.find(({ group }) => group === HELP_SECTION);
  // For a member and a schema with only a "play" group that has more than quick settings, the
  // result is play, notifications, privacy, account, help. A fixed section that the schema does
  // contain keeps its place in the schema's order instead.
  return [...offered, ...missing.map((id) => ({ id })), { id: HELP_SECTION, group: help }];
}

interface GroupLook {
  icon: IconName;
  tone: Tone;
  /**
   * Optional, so callers need the icon as a fallback.
   */
  artwork?: ArtworkKey;
}

const LOOKS: Readonly<Record<string, GroupLook>> = {
  appearance: { icon: "language", tone: "special", artwork: "language" },
  audio: { icon: "volume", tone: "info", artwork: "audio" },
  notifications: { icon: "bell", tone: "primary", artwork: "notifications" },
  privacy: { icon: "shieldPlus", tone: "neutral", artwork: "privacy" },
  account: { icon: "lock", tone: "neutral", artwork: "account" },
  help: { icon: "info", tone: "info", artwork: "support" },
};

/** The server can have groups that this version doesn't know. */
export function groupName(group: string, t: Translate): string {
  const key = `settings.groups.${group}`;
  return hasText(key) ? t(key) : group;
}

export function groupLook(group: string): GroupLook {
  // Also covers groups that were added on the server only.
  return LOOKS[group] ?? { icon: "settings", tone: "neutral" };
}

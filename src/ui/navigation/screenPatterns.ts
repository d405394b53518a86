/*
 * Lists the icons that the background pattern draws for each kind of screen. The position in a
 * list decides the place on the tile, so reordering icons moves them. An icon may occur only once
 * in a list, because its name is also the React key. The type check covers the icon names but not
 * the length: a seventh icon would have no place and be drawn in the tile's corner.
 */
import type { IconName } from "@/ui/icons/iconRegistry";

/** Six icons for each kind of screen, in the order of their positions. */
export const screenPatterns = {
  chat: ["dice", "trophy", "sparkles", "games", "cards", "gem"],
  home: ["home", "dice", "friends", "trophy", "games", "sparkles"],
  library: ["dice", "games", "sparkles", "board", "cards", "bot"],
  hub: ["dice", "bot", "sparkles", "trophy", "friends", "cards"],
  friends: ["chat", "friends", "sparkles", "emoji", "mail", "party"],
  missions: ["target", "medal", "gem", "flag", "missions", "sparkles"],
  history: ["replay", "trophy", "timer", "games", "medal", "dice"],
  live: ["broadcast", "play", "eye", "timer", "games", "trophy"],
  party: ["party", "dice", "crownHost", "mailPlus", "friends", "cards"],
  profile: ["profile", "medal", "camera", "sparkles", "palette", "games"],
  notifications: ["bell", "mail", "sparkles", "megaphone", "checkAll", "calendar"],
  messages: ["chat", "send", "emoji", "friends", "mail", "reply"],
  shop: ["shop", "bag", "sparkles", "gem", "palette", "frameAdd"],
  inventory: ["bag", "frameAdd", "palette", "unlock", "emoji", "gem"],
  events: ["calendar", "megaphone", "sparkles", "flag", "gem", "timer"],
  rankings: ["mountain", "flag", "trophy", "target", "medal", "sparkles"],
  honors: ["trophy", "medal", "sparkles", "crownHost", "flag", "mountain"],
} as const satisfies Record<string, readonly IconName[]>;

/**
 * Derived from the keys, so a new entry above extends the type by itself.
 */
export type ScreenPatternKind = keyof typeof screenPatterns;

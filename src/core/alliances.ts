import type { PlayerCard } from "./people";
import {
  type AlliancePermission,
  type AllianceRole,
  FLAG_COLORS,
  FLAG_PATTERNS,
  FLAG_SHAPES,
  FLAG_SYMBOLS,
  type FlagColor,
  type FlagPattern,
  type FlagShape,
  type FlagSymbol,
  type JoinPolicy,
} from "./vocabulary";

/* Lasting groups of players, as the server tells of them. Times are epoch seconds. */

/** What headers, rows and invitations show of an alliance. */
export interface AllianceSummary {
  id: string;
  name: string;
  /** Four to ten lower-case Latin letters and digits; shown in capitals. */
  tag: string;
  /** Null where none was chosen. */
  flag: AllianceFlagDesign | null;
  description: string | null;
  memberCount: number;
  memberCapacity: number;
  joinPolicy: JoinPolicy;
  createdAt: number | null;
}

export interface Alliance extends AllianceSummary {
  status: "active" | "disbanded" | (string & {});
  /** Null while the tag may be changed; else when it may be again. */
  tagChangeableAt: number | null;
  /** The signed-in player's place in it; null for everybody else. */
  viewer: AllianceViewer | null;
}

export interface AllianceViewer {
  role: AllianceRole;
  isLeader: boolean;
  permissions: readonly AlliancePermission[];
}

export interface AllianceMember extends PlayerCard {
  role: AllianceRole;
  joinedAt: number | null;
}

/** A flag: a field with a pattern, a symbol on it and a border, each in a colour of its own. */
export interface AllianceFlagDesign {
  shape: FlagShape;
  pattern: FlagPattern;
  symbol: FlagSymbol;
  /** Of the field. */
  primary: FlagColor;
  /** Of the pattern. */
  secondary: FlagColor;
  /** Of the symbol. */
  ink: FlagColor;
  /** Of the border. */
  rim: FlagColor;
}

/** What each part of a flag can be, in the order in which players see it. */
export const FLAG_PARTS = {
  shape: FLAG_SHAPES,
  pattern: FLAG_PATTERNS,
  symbol: FLAG_SYMBOLS,
  primary: FLAG_COLORS,
  secondary: FLAG_COLORS,
  ink: FLAG_COLORS,
  rim: FLAG_COLORS,
} as const satisfies { [Part in keyof AllianceFlagDesign]: readonly AllianceFlagDesign[Part][] };

/** Whether this client can draw a flag: a newer one may have designed it. */
export function isKnownFlag(design: unknown): design is AllianceFlagDesign {
  const parts = Object.entries<readonly string[]>(FLAG_PARTS);
  return parts.every(([part, values]) =>
    values.includes((design as Record<string, string> | null)?.[part] ?? ""),
  );
}

export function isAllianceFull({
  memberCount,
  memberCapacity,
}: Pick<AllianceSummary, "memberCount" | "memberCapacity">): boolean {
  return memberCount >= memberCapacity;
}

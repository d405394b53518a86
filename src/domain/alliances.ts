import { type Check, fields, isFlag, isNumber, isText, oneOf } from "@/core/checks";
import { itemsOf, or, recordReader } from "@/core/reading";
import { PLAYER_FIELDS, type PlayerCard } from "./people";

/* Alliances are permanent groups of players. All times are epoch seconds. */

export const FLAG_SHAPES = ["shield", "banner", "pennant", "crest"] as const;
export type FlagShape = (typeof FLAG_SHAPES)[number];

export const FLAG_PATTERNS = [
  "solid",
  "split",
  "chevron",
  "stripe",
  "quartered",
  "horizontal",
  "cross",
  "rays",
] as const;
export type FlagPattern = (typeof FLAG_PATTERNS)[number];

export const FLAG_SYMBOLS = [
  "pawns",
  "star",
  "rook",
  "bolt",
  "crown",
  "mountain",
  "dice",
  "gem",
  "heart",
  "flame",
  "compass",
  "laurel",
] as const;
export type FlagSymbol = (typeof FLAG_SYMBOLS)[number];

export const FLAG_COLORS = [
  "violet",
  "blue",
  "teal",
  "green",
  "red",
  "gold",
  "ivory",
  "ink",
  "orange",
  "rose",
  "cyan",
  "silver",
] as const;
export type FlagColor = (typeof FLAG_COLORS)[number];

export const JOIN_POLICIES = ["open", "approval_required", "invite_only"] as const;
export type JoinPolicy = (typeof JOIN_POLICIES)[number];

/** Highest first. */
export const ALLIANCE_ROLES = ["leader", "co_leader", "elder", "member"] as const;
export type AllianceRole = (typeof ALLIANCE_ROLES)[number];

/** The server decides which role has which permissions. */
export const ALLIANCE_PERMISSIONS = [
  "review_requests",
  "assign_roles",
  "remove_members",
  "view_admin",
  "edit_profile",
  "invite_members",
] as const;
export type AlliancePermission = (typeof ALLIANCE_PERMISSIONS)[number];

export interface AllianceSummary {
  id: string;
  name: string;
  /** Four to ten lower-case Latin letters and digits. Shown in capitals. */
  tag: string;
  flag: AllianceFlagDesign | null;
  description: string | null;
  memberCount: number;
  memberCapacity: number;
  joinPolicy: JoinPolicy;
  createdAt: number | null;
}

export interface Alliance extends AllianceSummary {
  status: "active" | "disbanded" | (string & {});
  /** When the tag may be changed again. Null if it can be changed now. */
  tagChangeableAt: number | null;
  /** The signed-in player's membership, or null if they aren't a member. */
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

/** A field with a pattern, a symbol and a border, each with its own colour. */
export interface AllianceFlagDesign {
  shape: FlagShape;
  pattern: FlagPattern;
  symbol: FlagSymbol;
  /** The field's colour. */
  primary: FlagColor;
  /** The pattern's colour. */
  secondary: FlagColor;
  /** The symbol's colour. */
  ink: FlagColor;
  /** The border's colour. */
  rim: FlagColor;
}

/** The choices for each part, in the order in which players see them. */
export const FLAG_PARTS = {
  shape: FLAG_SHAPES,
  pattern: FLAG_PATTERNS,
  symbol: FLAG_SYMBOLS,
  primary: FLAG_COLORS,
  secondary: FLAG_COLORS,
  ink: FLAG_COLORS,
  rim: FLAG_COLORS,
} as const satisfies { [Part in keyof AllianceFlagDesign]: readonly AllianceFlagDesign[Part][] };

const isColor = oneOf(...FLAG_COLORS);

/** False for designs from a newer client that this one can't draw. */
export const isKnownFlag: Check<AllianceFlagDesign> = fields({
  shape: oneOf(...FLAG_SHAPES),
  pattern: oneOf(...FLAG_PATTERNS),
  symbol: oneOf(...FLAG_SYMBOLS),
  primary: isColor,
  secondary: isColor,
  ink: isColor,
  rim: isColor,
});

export function isAllianceFull({
  memberCount,
  memberCapacity,
}: Pick<AllianceSummary, "memberCount" | "memberCapacity">): boolean {
  return memberCount >= memberCapacity;
}

export const SUMMARY_FIELDS = {
  id: or(isText, ""),
  name: or(isText, ""),
  tag: or(isText, ""),
  flag: or(isKnownFlag, null),
  description: or(isText, null),
  memberCount: or(isNumber, 0),
  memberCapacity: or(isNumber, Number.POSITIVE_INFINITY),
  joinPolicy: or(oneOf(...JOIN_POLICIES), "invite_only"),
  createdAt: or(isNumber, null),
};

export const readAllianceSummary = recordReader<AllianceSummary>(SUMMARY_FIELDS);

const readRole = or(oneOf(...ALLIANCE_ROLES), "member");

export const readAlliance = recordReader<Alliance>({
  ...SUMMARY_FIELDS,
  status: or(isText, "active"),
  tagChangeableAt: or(isNumber, null),
  viewer: recordReader({
    role: readRole,
    isLeader: or(isFlag, false),
    permissions: itemsOf(or(oneOf(...ALLIANCE_PERMISSIONS), null)),
  }),
});

export const readAllianceMember = recordReader<AllianceMember>({
  ...PLAYER_FIELDS,
  role: readRole,
  joinedAt: or(isNumber, null),
});

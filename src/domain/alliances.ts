import { type Check, fields, isFlag, isNumber, isText, oneOf } from "@/core/checks";
import { itemsOf, or, recordReader } from "@/core/reading";
import { PLAYER_FIELDS, type PlayerCard } from "./people";

/* Lasting groups of players, as the server tells of them. Times are epoch seconds. */

/** The outlines, patterns and symbols an alliance composes its flag from. */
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

/** Who may come into an alliance. */
export const JOIN_POLICIES = ["open", "approval_required", "invite_only"] as const;
export type JoinPolicy = (typeof JOIN_POLICIES)[number];

/** Highest first. */
export const ALLIANCE_ROLES = ["leader", "co_leader", "elder", "member"] as const;
export type AllianceRole = (typeof ALLIANCE_ROLES)[number];

/** What a role may allow; the server decides which role has which. */
export const ALLIANCE_PERMISSIONS = [
  "review_requests",
  "assign_roles",
  "remove_members",
  "view_admin",
  "edit_profile",
  "invite_members",
] as const;
export type AlliancePermission = (typeof ALLIANCE_PERMISSIONS)[number];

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

const isColor = oneOf(...FLAG_COLORS);

/** Whether this client can draw a flag: a newer one may have designed it. */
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

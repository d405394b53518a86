/*
 * Maps game values such as camp numbers, tiers and podium places to keys of the artwork table,
 * which `useArtwork` turns into URLs. `as const` keeps the literal keys, while `satisfies` rejects
 * a value that isn't an `ArtworkKey`.
 */
import type { RankTier } from "@/domain/vocabulary";
import type { ArtworkKey } from "./artworkTable";

export const campArtwork = {
  1: "camp1",
  2: "camp2",
  3: "camp3",
  4: "camp4",
  5: "camp5",
} as const satisfies Record<number, ArtworkKey>;

/** Small versions, shown on portraits. */
export const campEmblemArtwork = {
  1: "campEmblem1",
  2: "campEmblem2",
  3: "campEmblem3",
  4: "campEmblem4",
  5: "campEmblem5",
} as const satisfies Record<number, ArtworkKey>;

export const honorArtwork = {
  arash: "honorArash",
  archer: "honorArcher",
  summiteer: "honorSummiteer",
} as const satisfies Record<string, ArtworkKey>;

/**
 * Keyed by `RankTier`, so a tier without a picture doesn't compile. The maps keyed by plain
 * numbers or strings have no such check: a missing entry there shows up only where it is looked
 * up.
 */
export const tierArtwork = {
  bronze: "tierBronze",
  silver: "tierSilver",
  gold: "tierGold",
  diamond: "tierDiamond",
  master: "tierMaster",
  legend: "tierLegend",
} as const satisfies Record<RankTier, ArtworkKey>;

export const podiumArtwork = {
  1: "podiumGold",
  2: "podiumSilver",
  3: "podiumBronze",
} as const satisfies Record<number, ArtworkKey>;

export const allianceArtwork = {
  benefitAscent: "allianceBenefitAscent",
  benefitChat: "allianceBenefitChat",
  benefitIdentity: "allianceBenefitIdentity",
  roleLeader: "allianceRoleLeader",
  roleCoLeader: "allianceRoleCoLeader",
  roleElder: "allianceRoleElder",
  roleMember: "allianceRoleMember",
} as const satisfies Record<string, ArtworkKey>;

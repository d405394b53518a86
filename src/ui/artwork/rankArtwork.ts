import type { RankTier } from "@/domain/vocabulary";
import type { ArtworkKey } from "./artworkTable";

/** Scenes of the mountain's camps. */
export const campArtwork = {
  1: "camp1",
  2: "camp2",
  3: "camp3",
  4: "camp4",
  5: "camp5",
} as const satisfies Record<number, ArtworkKey>;

/** The camps as small signs, to be pinned to a portrait. */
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

/** What an alliance offers, and who is who in it. */
export const allianceArtwork = {
  benefitAscent: "allianceBenefitAscent",
  benefitChat: "allianceBenefitChat",
  benefitIdentity: "allianceBenefitIdentity",
  roleLeader: "allianceRoleLeader",
  roleCoLeader: "allianceRoleCoLeader",
  roleElder: "allianceRoleElder",
  roleMember: "allianceRoleMember",
} as const satisfies Record<string, ArtworkKey>;

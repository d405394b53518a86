/*
 * Pairs each banner id with its picture's URL, or with an empty string if there is none.
 */
import pictures from "virtual:pictures/banners";
import { PROFILE_BANNERS, type ProfileBannerId } from "@/domain/appearance";

export const BANNER_PICTURES = Object.fromEntries(
  PROFILE_BANNERS.map((banner) => [banner, pictures[banner] ?? ""]),
) as Readonly<Record<ProfileBannerId, string>>;

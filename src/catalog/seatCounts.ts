import { DEVICE_PROFILES, type DeviceProfile } from "@/device/profiles";

/** Table sizes by game id, including the player. Games without such tables have no entry. */
export type SeatCounts = Readonly<Record<string, readonly number[]>>;

export const BOT_SEAT_COUNTS = countsOf("botSeatCounts");
export const LOCAL_SEAT_COUNTS = countsOf("localSeatCounts");

function countsOf(list: "botSeatCounts" | "localSeatCounts"): SeatCounts {
  const offered = Object.values<DeviceProfile>(DEVICE_PROFILES).filter(
    (profile) => profile[list].length > 0,
  );
  return Object.fromEntries(offered.map((profile) => [profile.id, profile[list]]));
}

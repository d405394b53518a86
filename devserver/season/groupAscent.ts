/*
 * Ranks alliances by an average over their best climbers of the current season. Both methods pass
 * the season's sorted climbers through `counted`, which keeps members of sufficient tenure, and
 * `heightOf`, which turns them into one height. Nothing is stored, so each call reflects the
 * present members, standings and clock.
 */
import type { AllianceAscent, AllianceEntry } from "../../src/season/seasonRecords";
import type { Account } from "../accounts";
import { createAlliances, type KeptAlliance, summaryOf } from "../alliances/alliances";
import { nowSeconds } from "../clock";
import type { Platform } from "../routeGroup";
import { GUIDE } from "./mountain";
import { createSeasons, type Ranked } from "./seasons";
import { type Climb, stageOf } from "./standing";

/** The ranking of alliances by the heights of their best climbers. */
export interface GroupAscent {
  /** Alliances with at least one climber, the highest first. */
  ranking(): AllianceEntry[];
  /**
   * An alliance outside the ranking has a null `rank`; `own` is null for viewers who aren't
   * members.
   */
  of(alliance: KeptAlliance, viewer: Account | undefined): Omit<AllianceAscent, "season">;
}

const HOUR_S = 3600;

export function createGroupAscent(platform: Platform): GroupAscent {
  const alliances = platform.part(createAlliances);
  const seasons = platform.part(createSeasons);
  const { top, tenureHours } = GUIDE.alliance;

  function countsFrom({ members }: KeptAlliance, publicId: string): number {
    // Joining at time t counts from t + 259,200 seconds (72 hours). For non-members the sum stays
    // infinite, so no clock reaches it.
    return (members.get(publicId)?.joinedAt ?? Number.POSITIVE_INFINITY) + tenureHours * HOUR_S;
  }

  function counted(alliance: KeptAlliance, climbers: readonly Ranked<Climb>[]) {
    // The climbers arrive highest first, so the cut keeps the best ones.
    return climbers
      .filter(({ publicId }) => countsFrom(alliance, publicId) <= nowSeconds())
      .slice(0, top);
  }

  /** Always divided by `top`, even with fewer climbers. */
  const heightOf = (members: readonly Ranked<Climb>[]) =>
    Math.floor(members.reduce((sum, { record }) => sum + record.altitudeCm, 0) / top);

  function ranking(): AllianceEntry[] {
    const climbers = seasons.climbers();
    // Equal heights get consecutive ranks in the order of `byId`, because the sort is stable.
    return [...alliances.byId.values()]
      .filter(({ disbanded }) => !disbanded)
      .map((alliance) => ({ alliance, altitudeCm: heightOf(counted(alliance, climbers)) }))
      .filter(({ altitudeCm }) => altitudeCm > 0)
      .sort((one, other) => other.altitudeCm - one.altitudeCm)
      .map(({ alliance, altitudeCm }, index) => {
        return { alliance: summaryOf(alliance), rank: index + 1, altitudeCm };
      });
  }

  return {
    ranking,
    of(alliance, viewer) {
      const climbers = seasons.climbers();
      const members = counted(alliance, climbers);
      const mine = climbers.find(({ publicId }) => publicId === viewer?.publicId);
      // Undefined without a viewer and infinite for non-members; both lead to a null `own` below.
      const from = viewer && countsFrom(alliance, viewer.publicId);
      return {
        top,
        altitudeCm: heightOf(members),
        rank: ranking().find((entry) => entry.alliance.id === alliance.id)?.rank ?? null,
        members: members.map(({ card, record }) => {
          return { player: card, altitudeCm: record.altitudeCm, ...stageOf(record) };
        }),
        own:
          from !== undefined && Number.isFinite(from)
            ? {
                counted: members.some(({ publicId }) => publicId === viewer?.publicId),
                countsFrom: from > nowSeconds() ? from : null,
                altitudeCm: mine?.record.altitudeCm ?? 0,
              }
            : null,
      };
    },
  };
}

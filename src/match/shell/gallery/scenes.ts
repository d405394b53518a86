/*
 * Describes table states as data: each scene names just what differs from the defaults, which
 * `FixtureTable` fills in while rendering. Seats in `turns` and `absent` count from 0, but the ids
 * in `me` and in rankings count from 1.
 */
import type { SeatPresentation, TableOutcome, TableStatus } from "@/runtime/contract";
import type { ResultMode } from "../result/resultSlots";

/** The state of a table. By default, two players and the viewer's turn. */
export interface Scene {
  seats?: number;
  /** 0-based. */
  turns?: number[];
  /**
   * A user id. Null is a viewer without a seat; left out, it means player 1.
   */
  me?: number | null;
  seating?: "corners" | "around";
  teams?: boolean;
  race?: boolean;
  thinking?: boolean;
  status?: TableStatus;
  /**
   * Counted from the loading of the page. Zero or nothing means no deadline.
   */
  secondsLeft?: number;
  absent?: number[];
  degraded?: boolean;
  missed?: number;
  outcome?: TableOutcome;
  mode?: ResultMode;
  /**
   * Applied to all seats alike.
   */
  seat?: Partial<SeatPresentation>;
}

const METRIC = { value: 3, label: "امتیاز", target: 5 };

/**
 * `tiers` tells how many players share each place, in ranking order. In `team`, [2, 2] puts
 * players 1 and 3 first and players 2 and 4 second, which matches the teams by seat.
 */
export const SCENES: Record<string, Scene> = {
  mine: {},
  theirs: { turns: [1], thinking: true },
  alert: { status: { text: "شاهت کیش شده است", tone: "alert" }, secondsLeft: 4 },
  clock: { turns: [1], secondsLeft: 22, seat: { metric: METRIC }, missed: 1 },
  away: { turns: [1], absent: [1], mode: "ranked", secondsLeft: 12 },
  four: {
    seats: 4,
    seating: "around",
    turns: [2],
    secondsLeft: 17,
    seat: { metric: { value: 120, label: "امتیاز" } },
  },
  corners: { seats: 4, seating: "corners", turns: [3], thinking: true },
  teams: { seats: 4, seating: "around", teams: true, turns: [0], secondsLeft: 9 },
  race: { turns: [0, 1], race: true, seat: { metric: METRIC } },
  win: { outcome: { ranking: [1, 2] } },
  lose: { outcome: { ranking: [2, 1], subtitle: "وقتت تمام شد" } },
  draw: { outcome: { ranking: [1, 2], draw: true } },
  third: {
    seats: 4,
    outcome: { ranking: [3, 4, 1, 2], tiers: [1, 1, 1, 1] },
    seat: { metric: { value: 45, label: "امتیاز" } },
  },
  team: { seats: 4, teams: true, outcome: { ranking: [1, 3, 2, 4], tiers: [2, 2] } },
  shared: { me: null, mode: "local", outcome: { ranking: [2, 1] } },
};

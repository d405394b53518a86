import type { FootballBall, FootballPlayer } from "./field";

export const RIVAL_PROFILES = ["balanced", "defensive", "attacking"] as const;
export type RivalProfile = (typeof RIVAL_PROFILES)[number];

export const RIVAL_REACTIONS: Readonly<Record<RivalProfile, number>> = {
  balanced: 0.24,
  defensive: 0.26,
  attacking: 0.22,
};

export const RIVAL_TACTICS = ["attack", "defend", "intercept", "retreat", "recover"] as const;
export type RivalTactic = (typeof RIVAL_TACTICS)[number];

export type SeenPlayer = Pick<FootballPlayer, "x" | "y" | "vx" | "vy" | "facing">;

/** A snapshot of what the rival saw. */
export interface FieldObservation {
  at: number;
  ball: FootballBall;
  players: [SeenPlayer, SeenPlayer];
}

/** The rival's memory and current plan. All times are game times. */
export interface RivalBrain {
  /** State of its random number generator. */
  rng: number;
  /** Earliest time of the next decision. */
  next: number;
  /** Time at which it releases a held kick; 0 if it holds none. */
  release: number;
  pressedAt: number;
  /** The direction in which it assumes it is facing. */
  facing: number;
  reaction: number;
  tactic: RivalTactic;
  target: number;
  observations: FieldObservation[];
  observedAt: number;
  decisions: number;
  /** End of the current plan. */
  commitUntil: number;
  moving: number;
}

export function createRivalBrain(rng: number, profile: RivalProfile): RivalBrain {
  return {
    rng: rng || 1,
    next: 0,
    release: 0,
    pressedAt: 0,
    facing: -1,
    reaction: RIVAL_REACTIONS[profile],
    tactic: "intercept",
    target: 260,
    observations: [],
    observedAt: 0,
    decisions: 0,
    commitUntil: 0,
    moving: 0,
  };
}

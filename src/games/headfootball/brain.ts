import type { FootballBall, FootballPlayer } from "./field";

/** How the rival plays. */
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

/** What the rival saw at one moment. */
export interface FieldObservation {
  at: number;
  ball: FootballBall;
  players: [SeenPlayer, SeenPlayer];
}

/** What goes on in the rival's head. Times are those of the game. */
export interface RivalBrain {
  /** All of its chance comes from this number. */
  rng: number;
  /** No decision before. */
  next: number;
  /** A held kick is let go then; 0 without one. */
  release: number;
  pressedAt: number;
  /** Where it believes that it looks. */
  facing: number;
  reaction: number;
  tactic: RivalTactic;
  target: number;
  observations: FieldObservation[];
  observedAt: number;
  decisions: number;
  /** The plan runs until then. */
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

/*
 * Describes a whole game as one plain object, which can be cloned and saved, and creates its
 * initial value. The constant lists serve twice: the types are derived from them, and the check of
 * saved games takes its allowed values from them. Renaming or removing an entry therefore makes
 * saves that contain it unreadable.
 */
import { createRivalBrain, type RivalBrain, type RivalProfile } from "./brain";
import {
  FOOTBALL_CUES,
  type FootballBall,
  type FootballCue,
  type FootballPlayer,
  kickoffPlayers,
  restingBall,
} from "./field";

export const FOOTBALL_PHASES = [
  "ready",
  "tutorial",
  "practice",
  "kickoff",
  "playing",
  "goal",
  "result",
] as const;
export type FootballPhase = (typeof FOOTBALL_PHASES)[number];

export const FOOTBALL_DRILLS = ["header", "volley", "comeback"] as const;
export type FootballDrill = (typeof FOOTBALL_DRILLS)[number];

export const FOOTBALL_ARENAS = ["court", "roof", "stadium"] as const;
export const FOOTBALL_CHARACTERS = ["cat", "fox", "bear"] as const;
export const KICKOFF_REASONS = ["start", "goal", "pin"] as const;
/**
 * The first side to reach this wins, so it is also the largest possible margin.
 */
export const WINNING_GOALS = 5;

/** Only counts finished matches. */
export interface FootballRecords {
  matches: number;
  wins: number;
  /**
   * Wins in a row; a defeat sets it back to 0.
   */
  streak: number;
  bestStreak: number;
  /**
   * Largest lead in a won match: 5:2 counts as 3.
   */
  bestMargin: number;
}

/** In pairs, the player comes first and the rival second. */
export interface FootballState {
  schema: 1;
  phase: FootballPhase;
  kickoffReason: (typeof KICKOFF_REASONS)[number];
  /** Reference position, to detect a stuck ball. */
  pinX: number;
  pinY: number;
  character: (typeof FOOTBALL_CHARACTERS)[number];
  /**
   * Also the index of the rival's profile when a mode begins.
   */
  arena: number;
  profile: RivalProfile;
  seed: number;
  time: number;
  phaseTime: number;
  players: [FootballPlayer, FootballPlayer];
  ball: FootballBall;
  scoreline: [number, number];
  scorer: 0 | 1 | null;
  /** The result was added to the records. */
  resultCommitted: boolean;
  records: FootballRecords;
  tutorialDone: boolean;
  tutorialStep: number;
  tutorialOrigin: number;
  brain: RivalBrain;
  cues: Record<FootballCue, number>;
  /** Game time until which further contacts don't count. */
  contactUntil: number;
  stuck: number;
  recoveries: number;
  kicks: [number, number];
  /**
   * Kicks that hit nothing. They are included in `kicks`, so they can't exceed them.
   */
  misses: [number, number];
  drill: FootballDrill | null;
}

/**
 * New games share this seed unless another is given, so their rivals start from the same random
 * numbers.
 */
export const FIRST_SEED = 739177;

export function createFootballState(seed = FIRST_SEED): FootballState {
  // Created first because `tutorialOrigin` needs the player's position.
  const players = kickoffPlayers();
  return {
    schema: 1,
    phase: "ready",
    kickoffReason: "start",
    pinX: 180,
    pinY: 224,
    character: "cat",
    arena: 0,
    profile: "balanced",
    seed,
    time: 0,
    phaseTime: 0,
    players,
    ball: restingBall(),
    scoreline: [0, 0],
    scorer: null,
    resultCommitted: false,
    records: { matches: 0, wins: 0, streak: 0, bestStreak: 0, bestMargin: 0 },
    tutorialDone: false,
    tutorialStep: 0,
    tutorialOrigin: players[0].x,
    brain: createRivalBrain(seed, "balanced"),
    cues: Object.fromEntries(FOOTBALL_CUES.map((cue) => [cue, 0])) as Record<FootballCue, number>,
    contactUntil: 0,
    stuck: 0,
    recoveries: 0,
    kicks: [0, 0],
    misses: [0, 0],
    drill: null,
  };
}

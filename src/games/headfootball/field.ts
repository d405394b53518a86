/** Field units: 360 × 350, x to the right, y down to the floor. Speeds are in units per second. */
export const FOOTBALL_FIELD = {
  width: 360,
  height: 350,
  floor: 316,
  goalLeft: 24,
  goalRight: 336,
  goalTop: 198,
  ballRadius: 11,
} as const;

export const FOOTBALL_TUNING = {
  speed: 180,
  acceleration: 1600,
  braking: 1800,
  gravity: 1000,
  jump: 400,
  /** Fraction of the acceleration available in the air. */
  airControl: 0.56,
  /** A jump still counts this many seconds after leaving the ground, or before landing. */
  forgiveness: 0.1,
  charge: 0.5,
  cooldown: 0.36,
  swing: 0.2,
  ballSpeed: 620,
  substeps: 4,
} as const;

/** Smallest distance of the feet from the sides. */
export const PLAYER_EDGE = 46;
/** Fraction of a full charge; above it, a shot counts as strong. */
export const STRONG_CHARGE = 0.7;

export interface FootballInput {
  left: boolean;
  right: boolean;
  jump: boolean;
  kick: boolean;
}

export type FootballControl = keyof FootballInput;

export interface FootballPlayer {
  /** Position of the feet. */
  x: number;
  y: number;
  vx: number;
  vy: number;
  facing: number;
  /** Seconds left in which a jump can start. */
  ground: number;
  /** Seconds left in which an early jump input still counts. */
  buffer: number;
  charge: number;
  cooldown: number;
  swing: number;
  charging: boolean;
  input: FootballInput;
}

export interface FootballBall {
  x: number;
  y: number;
  vx: number;
  vy: number;
  spin: number;
}

/** Events with a sound. */
export const FOOTBALL_CUES = [
  "jump",
  "land",
  "kick",
  "charged",
  "whiff",
  "contact",
  "post",
  "goal",
  "win",
  "lose",
  "start",
  "recover",
] as const;

export type FootballCue = (typeof FOOTBALL_CUES)[number];

export const newInput = (): FootballInput => ({
  left: false,
  right: false,
  jump: false,
  kick: false,
});

export function createFootballPlayer(x: number, facing: number): FootballPlayer {
  const { floor: y } = FOOTBALL_FIELD;
  const { forgiveness: ground } = FOOTBALL_TUNING;
  const kick = { charge: 0, cooldown: 0, swing: 0, charging: false };
  return { x, y, vx: 0, vy: 0, facing, ground, buffer: 0, ...kick, input: newInput() };
}

/** The player is on the left, the rival on the right. */
export const kickoffPlayers = (): [FootballPlayer, FootballPlayer] => [
  createFootballPlayer(106, 1),
  createFootballPlayer(254, -1),
];

export const restingBall = (x = 180, y = 224): FootballBall => ({ x, y, vx: 0, vy: 0, spin: 0 });

/** Places in a field of 360 × 350, x to the right and y down to the floor; speeds in units a second. */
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
  /** The share of the acceleration that is left in the air. */
  airControl: 0.56,
  /** So long after the ground was left, or before it is reached, a jump still counts. */
  forgiveness: 0.1,
  charge: 0.5,
  cooldown: 0.36,
  swing: 0.2,
  ballSpeed: 620,
  substeps: 4,
} as const;

/** How far the feet may go to either side. */
export const PLAYER_EDGE = 46;
/** Of a full charge: more than this is a strong shot. */
export const STRONG_CHARGE = 0.7;

export interface FootballInput {
  left: boolean;
  right: boolean;
  jump: boolean;
  kick: boolean;
}

export type FootballControl = keyof FootballInput;

export interface FootballPlayer {
  /** Of the feet. */
  x: number;
  y: number;
  vx: number;
  vy: number;
  facing: number;
  /** Seconds left in which a jump may begin. */
  ground: number;
  /** Seconds left of a jump that was pressed too early. */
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

/** What can be heard. */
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

/** The player on the left, who is the person, and the rival. */
export const kickoffPlayers = (): [FootballPlayer, FootballPlayer] => [
  createFootballPlayer(106, 1),
  createFootballPlayer(254, -1),
];

export const restingBall = (x = 180, y = 224): FootballBall => ({ x, y, vx: 0, vy: 0, spin: 0 });

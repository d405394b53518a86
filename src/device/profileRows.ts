/** The phases in which a board shows one action. */
export interface ActionTiming {
  revealDelayMs: number;
  revealDurationMs: number;
  actionAnimationMs: number;
  settleMs: number;
  turnTransitionMs: number;
}

/** A game's settings for tables on this device, where they differ from the defaults. */
export interface ProfileRow {
  /** Default: two seats. */
  botSeatCounts?: readonly number[];
  /**
   * Default: the same as `botSeatCounts`. Empty if the game can't be played by several people on
   * one device.
   */
  localSeatCounts?: readonly number[];
  teamSizes?: readonly number[];
  /** All players choose at the same time, and their choices are revealed together. */
  simultaneous?: boolean;
  multiActionTurns?: boolean;
  turnsCanReturnToSameSeat?: boolean;
  hiddenInformation?: boolean;
  /**
   * Default: the same as `hiddenInformation`. False if the hidden information is hidden from all
   * players.
   */
  requiresPrivacyHandoff?: boolean;
  /** Default: 30. */
  turnSeconds?: number;
  /** Default: 0 for each phase. */
  timing?: Partial<ActionTiming>;
}

export const PROFILE_ROWS: Readonly<Record<string, ProfileRow>> = {
  backgammon: {
    multiActionTurns: true,
    timing: { revealDelayMs: 700 },
  },
  balloon: {
    simultaneous: true,
    hiddenInformation: true,
    turnSeconds: 20,
    timing: { revealDurationMs: 480, settleMs: 2220 },
  },
  buttonfootball: {
    turnsCanReturnToSameSeat: true,
    timing: { actionAnimationMs: 3200, settleMs: 1300 },
  },
  chaharbarg: {
    botSeatCounts: [2, 4],
    teamSizes: [2, 2],
    turnsCanReturnToSameSeat: true,
    hiddenInformation: true,
    timing: { actionAnimationMs: 250, settleMs: 100, turnTransitionMs: 200 },
  },
  checkers: {
    timing: { turnTransitionMs: 250 },
  },
  chess: {
    turnSeconds: 60,
  },
  corners: {
    botSeatCounts: [2, 3, 4],
    turnsCanReturnToSameSeat: true,
    turnSeconds: 45,
    timing: { actionAnimationMs: 320, settleMs: 80, turnTransitionMs: 200 },
  },
  dicescore: {
    multiActionTurns: true,
    turnSeconds: 45,
    timing: { revealDelayMs: 450, revealDurationMs: 350, settleMs: 180, turnTransitionMs: 220 },
  },
  dominoes: {
    botSeatCounts: [2, 3, 4],
    multiActionTurns: true,
    turnsCanReturnToSameSeat: true,
    hiddenInformation: true,
    timing: { actionAnimationMs: 400, settleMs: 150, turnTransitionMs: 250 },
  },
  dotsboxes: {
    multiActionTurns: true,
    timing: { actionAnimationMs: 150 },
  },
  duel2048: {
    localSeatCounts: [],
    simultaneous: true,
    hiddenInformation: true,
    turnSeconds: 20,
    timing: { actionAnimationMs: 190, settleMs: 70 },
  },
  fleetduel: {
    localSeatCounts: [],
    multiActionTurns: true,
    hiddenInformation: true,
    timing: { actionAnimationMs: 320, settleMs: 200, turnTransitionMs: 240 },
  },
  fourinarow: {
    timing: { actionAnimationMs: 370 },
  },
  haftkhabis: {
    botSeatCounts: [2, 3, 4],
    multiActionTurns: true,
    turnsCanReturnToSameSeat: true,
    hiddenInformation: true,
    turnSeconds: 25,
    timing: { actionAnimationMs: 250, settleMs: 100, turnTransitionMs: 200 },
  },
  hex: {
    timing: { actionAnimationMs: 260, turnTransitionMs: 180 },
  },
  hokm: {
    botSeatCounts: [4],
    localSeatCounts: [],
    teamSizes: [2, 2],
    turnsCanReturnToSameSeat: true,
    hiddenInformation: true,
    turnSeconds: 25,
    timing: {
      revealDelayMs: 700,
      revealDurationMs: 350,
      actionAnimationMs: 300,
      settleMs: 150,
      turnTransitionMs: 250,
    },
  },
  ludo: {
    botSeatCounts: [2, 3, 4],
    multiActionTurns: true,
    timing: {
      revealDelayMs: 800,
      revealDurationMs: 350,
      actionAnimationMs: 550,
      settleMs: 150,
      turnTransitionMs: 250,
    },
  },
  match3: {
    timing: { actionAnimationMs: 300, turnTransitionMs: 2900 },
  },
  math24: {
    localSeatCounts: [],
    simultaneous: true,
    hiddenInformation: true,
    turnSeconds: 45,
    timing: { revealDurationMs: 320, settleMs: 1600 },
  },
  memorymatch: {
    multiActionTurns: true,
    turnsCanReturnToSameSeat: true,
    hiddenInformation: true,
    requiresPrivacyHandoff: false,
    timing: { actionAnimationMs: 320, turnTransitionMs: 900 },
  },
  minesweeper: {
    localSeatCounts: [],
    simultaneous: true,
    hiddenInformation: true,
    timing: { actionAnimationMs: 420, settleMs: 120 },
  },
  zedad: {
    turnSeconds: 35,
    timing: { actionAnimationMs: 600, turnTransitionMs: 180 },
  },
  monopoly: {
    botSeatCounts: [2, 3, 4],
    multiActionTurns: true,
    hiddenInformation: true,
    turnSeconds: 45,
    timing: { revealDurationMs: 380, actionAnimationMs: 760, settleMs: 140, turnTransitionMs: 160 },
  },
  morris: {
    multiActionTurns: true,
    timing: { actionAnimationMs: 240, settleMs: 250, turnTransitionMs: 200 },
  },
  othello: {
    turnsCanReturnToSameSeat: true,
    timing: { actionAnimationMs: 620, turnTransitionMs: 300 },
  },
  pool: {
    multiActionTurns: true,
    turnsCanReturnToSameSeat: true,
    turnSeconds: 45,
    timing: { actionAnimationMs: 3600 },
  },
  quoridor: {
    timing: { actionAnimationMs: 260, turnTransitionMs: 180 },
  },
  rps: {
    simultaneous: true,
    hiddenInformation: true,
    turnSeconds: 20,
    timing: { revealDelayMs: 1140, revealDurationMs: 500, settleMs: 1000 },
  },
  snakesladders: {
    botSeatCounts: [2, 3, 4],
    multiActionTurns: true,
    turnSeconds: 20,
    timing: {
      revealDelayMs: 450,
      revealDurationMs: 350,
      actionAnimationMs: 1100,
      settleMs: 180,
      turnTransitionMs: 220,
    },
  },
  snooker: {
    multiActionTurns: true,
    turnsCanReturnToSameSeat: true,
    turnSeconds: 45,
    timing: { actionAnimationMs: 3600 },
  },
  sudoku: {
    turnSeconds: 45,
    timing: { actionAnimationMs: 240, settleMs: 200 },
  },
  tictactoe: {},
  tilepairs: {
    localSeatCounts: [],
    simultaneous: true,
    hiddenInformation: true,
    turnSeconds: 120,
    timing: { actionAnimationMs: 160, settleMs: 40 },
  },
  towers: {
    timing: { actionAnimationMs: 600, turnTransitionMs: 160 },
  },
  wobblytower: {
    turnSeconds: 15,
    timing: { actionAnimationMs: 700, settleMs: 400 },
  },
};

/** The five moments in which a board presents one action, in milliseconds. */
export interface ActionTiming {
  /**
   * How long the board waits before it reveals anything. The rows that set it are Backgammon, Dice
   * Score, Hokm, Ludo, Rock Paper Scissors and Snakes & Ladders, with values from 450 to 1140.
   */
  revealDelayMs: number;
  /**
   * Length of the reveal itself, apart from the wait before it. A row may set one without the
   * other: backgammon has only the delay, while math24 has only a duration, of 320.
   */
  revealDurationMs: number;
  /**
   * Time for showing the action on the board. It varies more by game than by device: a box line
   * takes 150, while pool and snooker allow 3600 for a shot.
   */
  actionAnimationMs: number;
  /**
   * Rest after the action, before play goes on. Rows without an animation can still need it:
   * balloon has no `actionAnimationMs` but settles for 2220 after a reveal of 480.
   */
  settleMs: number;
  /**
   * Time for handing the turn on. No row marked `simultaneous` sets it, since nobody there waits
   * for another seat's turn. The longest is match3 with 2900, far more than its animation of 300.
   */
  turnTransitionMs: number;
}

/** What one game's device tables need, without everything that goes without saying. */
export interface ProfileRow {
  /**
   * Both languages are required, so a row with only one name does not compile. These are texts for
   * people; code finds a game by its key in `PROFILE_ROWS`, which stays the same when a name
   * changes.
   */
  names: { fa: string; en: string };
  /** Two seats unless said otherwise. */
  botSeatCounts?: readonly number[];
  /** The same as against bots unless said otherwise; none for a game that cannot share a device. */
  localSeatCounts?: readonly number[];
  /**
   * Seats per team, one entry for each team; without it there are no teams. `[2, 2]` makes two
   * pairs and adds up to 4 seats. The sum need not fit every table: chaharbarg has these teams but
   * also allows 2 seats, so don't derive the seat count from it.
   */
  teamSizes?: readonly number[];
  /** Everyone chooses in the same phase, on their own, and the choices are shown together. */
  simultaneous?: boolean;
  /**
   * One turn may consist of several actions, so a finished action does not by itself end the turn.
   * Leaving it out means false. No `simultaneous` row sets it.
   */
  multiActionTurns?: boolean;
  /**
   * The next turn may belong to the seat that has just played, so a new turn cannot be recognised
   * by a change of seat. This is independent of `multiActionTurns`: othello sets only this one,
   * backgammon only the other, and pool sets both.
   */
  turnsCanReturnToSameSeat?: boolean;
  /**
   * Some of the state must not be shown to everyone. Setting it also turns on the privacy handoff,
   * unless the row says otherwise as memorymatch does, where the hidden cards are unknown to both
   * players alike. Every `simultaneous` row sets it, because an early choice must stay covered
   * until the others have chosen.
   */
  hiddenInformation?: boolean;
  /** Follows `hiddenInformation` unless nothing is hidden from one player only. */
  requiresPrivacyHandoff?: boolean;
  /**
   * In whole seconds, unlike the milliseconds in `timing`: 30 here equals 30000 there. It has no
   * default, so each row must state it. The values run from 15 for wobblytower to 120 for
   * tilepairs.
   */
  turnSeconds: number;
  /**
   * Must be written out, because it cannot be derived from the row's key: chess has `chsHub` and
   * memorymatch has `memoryHub`. No two rows share one, and a new row should keep it that way.
   */
  hubKey: string;
  /** The moments that take any time. */
  timing: Partial<ActionTiming>;
}

/**
 * The rows hold only what differs from the defaults, and nothing here fills those in, so code that
 * reads a row directly must expect missing fields. For example, corners lists 2, 3 and 4 seats
 * against bots and leaves out `localSeatCounts`, so the same three apply on a shared device. In
 * hokm the empty list means something else: no shared device at all. A new game needs names,
 * `turnSeconds`, `hubKey` and `timing`, even if that is `{}` as for chess. A key without a row
 * gives undefined.
 */
export const PROFILE_ROWS: Readonly<Record<string, ProfileRow>> = {
  backgammon: {
    names: { fa: "تخته نرد", en: "Backgammon" },
    multiActionTurns: true,
    turnSeconds: 30,
    hubKey: "bgHub",
    timing: { revealDelayMs: 700 },
  },
  balloon: {
    names: { fa: "vi riv!", en: "Red'a Vodizev Ezo!" },
    simultaneous: true,
    hiddenInformation: true,
    turnSeconds: 20,
    hubKey: "balloonHub",
    timing: { revealDurationMs: 480, settleMs: 2220 },
  },
  buttonfootball: {
    names: { fa: "فوتبال مهره‌ای", en: "Button Football" },
    turnsCanReturnToSameSeat: true,
    turnSeconds: 30,
    hubKey: "buttonfootballHub",
    timing: { actionAnimationMs: 3200, settleMs: 1300 },
  },
  chaharbarg: {
    names: { fa: "چهاربرگ", en: "Chahar Barg" },
    botSeatCounts: [2, 4],
    teamSizes: [2, 2],
    turnsCanReturnToSameSeat: true,
    hiddenInformation: true,
    turnSeconds: 30,
    hubKey: "chaharBargHub",
    timing: { actionAnimationMs: 250, settleMs: 100, turnTransitionMs: 200 },
  },
  checkers: {
    names: { fa: "چکرز", en: "Checkers" },
    turnSeconds: 30,
    hubKey: "ckrHub",
    timing: { turnTransitionMs: 250 },
  },
  chess: {
    names: { fa: "شطرنج", en: "Chess" },
    turnSeconds: 60,
    hubKey: "chsHub",
    timing: {},
  },
  corners: {
    names: { fa: "گوشه به گوشه", en: "Corners" },
    botSeatCounts: [2, 3, 4],
    turnsCanReturnToSameSeat: true,
    turnSeconds: 45,
    hubKey: "cornersHub",
    timing: { actionAnimationMs: 320, settleMs: 80, turnTransitionMs: 200 },
  },
  dicescore: {
    names: { fa: "تاس و امتیاز", en: "Dice Score" },
    multiActionTurns: true,
    turnSeconds: 45,
    hubKey: "dicescoreHub",
    timing: { revealDelayMs: 450, revealDurationMs: 350, settleMs: 180, turnTransitionMs: 220 },
  },
  dominoes: {
    names: { fa: "دومینو", en: "Dominoes" },
    botSeatCounts: [2, 3, 4],
    multiActionTurns: true,
    turnsCanReturnToSameSeat: true,
    hiddenInformation: true,
    turnSeconds: 30,
    hubKey: "dominoesHub",
    timing: { actionAnimationMs: 400, settleMs: 150, turnTransitionMs: 250 },
  },
  dotsboxes: {
    names: { fa: "نقطه‌بازی", en: "Dots & Boxes" },
    multiActionTurns: true,
    turnSeconds: 30,
    hubKey: "dbxHub",
    timing: { actionAnimationMs: 150 },
  },
  duel2048: {
    names: { fa: "دوئل ۲۰۴۸", en: "2048 Duel" },
    localSeatCounts: [],
    simultaneous: true,
    hiddenInformation: true,
    turnSeconds: 20,
    hubKey: "duel2048Hub",
    timing: { actionAnimationMs: 190, settleMs: 70 },
  },
  fleetduel: {
    names: { fa: "نبرد ناوگان", en: "Fleet Duel" },
    localSeatCounts: [],
    multiActionTurns: true,
    hiddenInformation: true,
    turnSeconds: 30,
    hubKey: "fltHub",
    timing: { actionAnimationMs: 320, settleMs: 200, turnTransitionMs: 240 },
  },
  fourinarow: {
    names: { fa: "چهار در خط", en: "Four in a Row" },
    turnSeconds: 30,
    hubKey: "fourHub",
    timing: { actionAnimationMs: 370 },
  },
  haftkhabis: {
    names: { fa: "هفت خبیث", en: "Haft Khabis" },
    botSeatCounts: [2, 3, 4],
    multiActionTurns: true,
    turnsCanReturnToSameSeat: true,
    hiddenInformation: true,
    turnSeconds: 25,
    hubKey: "haftKhabisHub",
    timing: { actionAnimationMs: 250, settleMs: 100, turnTransitionMs: 200 },
  },
  hex: {
    names: { fa: "هکس", en: "Hex" },
    turnSeconds: 30,
    hubKey: "hexHub",
    timing: { actionAnimationMs: 260, turnTransitionMs: 180 },
  },
  hokm: {
    names: { fa: "حکم", en: "Hokm" },
    botSeatCounts: [4],
    localSeatCounts: [],
    teamSizes: [2, 2],
    turnsCanReturnToSameSeat: true,
    hiddenInformation: true,
    turnSeconds: 25,
    hubKey: "hokmHub",
    timing: {
      revealDelayMs: 700,
      revealDurationMs: 350,
      actionAnimationMs: 300,
      settleMs: 150,
      turnTransitionMs: 250,
    },
  },
  ludo: {
    names: { fa: "منچ ایرانی", en: "Iranian Ludo" },
    botSeatCounts: [2, 3, 4],
    multiActionTurns: true,
    turnSeconds: 30,
    hubKey: "ludoHub",
    timing: {
      revealDelayMs: 800,
      revealDurationMs: 350,
      actionAnimationMs: 550,
      settleMs: 150,
      turnTransitionMs: 250,
    },
  },
  match3: {
    names: { fa: "نبرد سه‌تایی", en: "Match-3 Duel" },
    turnSeconds: 30,
    hubKey: "match3Hub",
    timing: { actionAnimationMs: 300, turnTransitionMs: 2900 },
  },
  math24: {
    names: { fa: "دوئل ۲۴", en: "Math 24 Duel" },
    localSeatCounts: [],
    simultaneous: true,
    hiddenInformation: true,
    turnSeconds: 45,
    hubKey: "math24Hub",
    timing: { revealDurationMs: 320, settleMs: 1600 },
  },
  memorymatch: {
    names: { fa: "جفت‌یابی حافظه‌ای", en: "Memory Match" },
    multiActionTurns: true,
    turnsCanReturnToSameSeat: true,
    hiddenInformation: true,
    requiresPrivacyHandoff: false,
    turnSeconds: 30,
    hubKey: "memoryHub",
    timing: { actionAnimationMs: 320, turnTransitionMs: 900 },
  },
  minesweeper: {
    names: { fa: "مین‌روب", en: "Minesweeper" },
    localSeatCounts: [],
    simultaneous: true,
    hiddenInformation: true,
    turnSeconds: 30,
    hubKey: "minHub",
    timing: { actionAnimationMs: 420, settleMs: 120 },
  },
  zedad: {
    names: { fa: "rarir", en: "Zedad" },
    turnSeconds: 35,
    hubKey: "zedadHub",
    timing: { actionAnimationMs: 600, turnTransitionMs: 180 },
  },
  monopoly: {
    names: { fa: "vazud uzera", en: "Rivura Rerevuz" },
    botSeatCounts: [2, 3, 4],
    multiActionTurns: true,
    hiddenInformation: true,
    turnSeconds: 45,
    hubKey: "monopolyHub",
    timing: { revealDurationMs: 380, actionAnimationMs: 760, settleMs: 140, turnTransitionMs: 160 },
  },
  morris: {
    names: { fa: "دوز آسیاب", en: "Nine Men's Morris" },
    multiActionTurns: true,
    turnSeconds: 30,
    hubKey: "mrsHub",
    timing: { actionAnimationMs: 240, settleMs: 250, turnTransitionMs: 200 },
  },
  othello: {
    names: { fa: "اتللو", en: "Othello" },
    turnsCanReturnToSameSeat: true,
    turnSeconds: 30,
    hubKey: "othHub",
    timing: { actionAnimationMs: 620, turnTransitionMs: 300 },
  },
  pool: {
    names: { fa: "بیلیارد هشت‌توپ", en: "8-Ball Pool" },
    multiActionTurns: true,
    turnsCanReturnToSameSeat: true,
    turnSeconds: 45,
    hubKey: "poolHub",
    timing: { actionAnimationMs: 3600 },
  },
  quoridor: {
    names: { fa: "کوریدور", en: "Quoridor" },
    turnSeconds: 30,
    hubKey: "quoridorHub",
    timing: { actionAnimationMs: 260, turnTransitionMs: 180 },
  },
  rps: {
    names: { fa: "سنگ کاغذ قیچی", en: "Rock Paper Scissors" },
    simultaneous: true,
    hiddenInformation: true,
    turnSeconds: 20,
    hubKey: "rpsHub",
    timing: { revealDelayMs: 1140, revealDurationMs: 500, settleMs: 1000 },
  },
  snakesladders: {
    names: { fa: "مار و پله", en: "Snakes & Ladders" },
    botSeatCounts: [2, 3, 4],
    multiActionTurns: true,
    turnSeconds: 20,
    hubKey: "snakesHub",
    timing: {
      revealDelayMs: 450,
      revealDurationMs: 350,
      actionAnimationMs: 1100,
      settleMs: 180,
      turnTransitionMs: 220,
    },
  },
  snooker: {
    names: { fa: "اسنوکر شش‌قرمز", en: "Six-Red Snooker" },
    multiActionTurns: true,
    turnsCanReturnToSameSeat: true,
    turnSeconds: 45,
    hubKey: "snookerHub",
    timing: { actionAnimationMs: 3600 },
  },
  sudoku: {
    names: { fa: "سودوکو", en: "Sudoku" },
    turnSeconds: 45,
    hubKey: "sudHub",
    timing: { actionAnimationMs: 240, settleMs: 200 },
  },
  tictactoe: {
    names: { fa: "دوز پیشرفته", en: "Advanced Tic-Tac-Toe" },
    turnSeconds: 30,
    hubKey: "tttHub",
    timing: {},
  },
  tilepairs: {
    names: { fa: "جفت‌کاشی", en: "Tile Pairs" },
    localSeatCounts: [],
    simultaneous: true,
    hiddenInformation: true,
    turnSeconds: 120,
    hubKey: "tilepairsHub",
    timing: { actionAnimationMs: 160, settleMs: 40 },
  },
  towers: {
    names: { fa: "برج‌ها", en: "Towers" },
    turnSeconds: 30,
    hubKey: "towersHub",
    timing: { actionAnimationMs: 600, turnTransitionMs: 160 },
  },
  wobblytower: {
    names: { fa: "برج لق", en: "Wobbly Tower" },
    turnSeconds: 15,
    hubKey: "wobblytowerHub",
    timing: { actionAnimationMs: 700, settleMs: 400 },
  },
};

import type { SoundName } from "./palette/palette";

/** The result of a game and the warning that time runs out. These are the same in all games. */
export const results = { win: "win", lose: "lose", tie: "tie", urgent: "urgent" } as const;
const { tie: _, ...decided } = results;

const cueTable = {
  strike: "cue",
  break: "breakShot",
  pocket: "pocket",
  click: "click",
  clack: "clack",
  cushion: "cushion",
  ...results,
} as const;

/**
 * The sounds of each game: its own name for a sound, and the sound in the palette. `move` becomes
 * `/game-assets/chess/sfx-move.wav`; a name with an extension gets that format instead.
 */
export const gameSounds: Record<string, Readonly<Record<string, SoundName>>> = {
  tictactoe: { place: "place", ...results },
  fourinarow: { drop: "drop", ...results },
  othello: { place: "tile", flip: "flip", pass: "pass", ...results },
  dotsboxes: { line: "line", box: "box", chain: "chain", ...results },
  corners: { place: "place", out: "out", ...results },

  backgammon: { move: "slide", hit: "hit", dice: "dice", off: "bearOff", ...decided },
  ludo: { dice: "dice", move: "move", capture: "capture", "win.mp3": "win" },
  snakesladders: { roll: "dice", step: "step", ladder: "ladder", snake: "snake", ...results },
  dicescore: { roll: "dice", hold: "hold", score: "score", bonus: "bonus", ...results },

  hokm: { deal: "deal", play: "card", trick: "gather", trump: "trump", ...decided },
  chaharbarg: { play: "card", capture: "gather", sur: "strongCard", ...results },
  haftkhabis: { play: "card", draw: "drawCard", special: "strongCard", ...results },
  dominoes: { place: "tile", draw: "drawTile", ...results },

  chess: {
    move: "move",
    capture: "capture",
    check: "check",
    castle: "castle",
    promote: "promote",
    ...results,
  },
  checkers: { move: "move", capture: "capture", king: "crown", ...results },
  morris: { place: "place", move: "move", mill: "mill", remove: "remove", ...results },

  pool: cueTable,
  snooker: cueTable,

  sudoku: { place: "peg", error: "refuse", unit: "unit", ...results },
  match3: { swap: "swap", match: "match", chain: "chain", ...results },
  memorymatch: { flip: "flipCard", pair: "pair", ...results },

  minesweeper: { reveal: "dig", deny: "explosion", flag: "flag", ...results },
  duel2048: { slide: "shift", merge: "merge", ...results },
  tilepairs: { select: "hold", pair: "pair", hint: "hint", blocked: "refuse", ...results },
  rps: {
    lock: "latch",
    reveal: "reveal",
    "round-win": "roundWin",
    "round-lose": "roundLose",
    draw: "roundTie",
    ...results,
  },
  math24: { combine: "merge", lock: "latch", round: "round", ...results },
  fleetduel: {
    deploy: "deploy",
    fire: "gun",
    miss: "splash",
    hit: "shipHit",
    sunk: "shipSunk",
    ready: "ready",
    ping: "ping",
    deny: "refuse",
    ...decided,
  },

  hex: { place: "place", ...results },
  quoridor: { step: "step", wall: "wall", ...results },
  towers: { place: "place", build: "build", capture: "capture", ...results },
  zedad: { place: "tile", garden: "garden", ...results },

  buttonfootball: {
    flick: "flick",
    clack: "discs",
    kick: "kick",
    board: "boards",
    post: "post",
    net: "net",
    goal: "goal",
    ...results,
  },
  wobblytower: {
    release: "release",
    land: "land",
    creak: "creak",
    collapse: "collapse",
    ...results,
  },
  balloon: { air: "air", beat: "heart", stop: "pin", pop: "burst", point: "point", ...results },
  monopoly: { roll: "dice", deed: "deed", ...results },

  railkeeper: {
    switch: "switch",
    departure: "departure",
    delivery: "delivery",
    pickup: "pickup",
    failure: "wreck",
    end: "finish",
  },
  magnetworks: { walk: "robotStep", push: "push", pull: "pull", pickup: "pickup", end: "finish" },
  snake: { start: "ready", food: "bite", speed: "speed", end: "over", best: "best", win: "win" },
  codepegs: { peg: "peg", read: "read", win: "win", lose: "lose" },

  hillbike: {
    engine: "bikeEngine",
    brake: "brake",
    start: "ready",
    land: "wheelsDown",
    heavy: "heavyLanding",
    clean: "score",
    air: "takeOff",
    crash: "crash",
    pass: "overtake",
    finish: "finish",
    win: "win",
    music: "hills",
    light: "lamp",
    boost: "boost",
    pop: "balloon",
    star: "star",
    flip: "turn",
  },
  drift: {
    engine: "carEngine",
    skid: "skid",
    impact: "bump",
    drift: "link",
    start: "ready",
    end: "over",
    music: "road",
    win: "win",
    finish: "finish",
    boost: "boost",
    pass: "overtake",
  },
  kiteflight: { wind: "wind", marker: "pickup", gate: "gate", crash: "torn", end: "finish" },
  headfootball: {
    jump: "jump",
    land: "grass",
    kick: "kick",
    charged: "hardKick",
    whiff: "whiff",
    contact: "touch",
    post: "post",
    goal: "goal",
    win: "win",
    lose: "lose",
    start: "whistle",
    recover: "takeOff",
    end: "longWhistle",
    music: "stands",
  },
};

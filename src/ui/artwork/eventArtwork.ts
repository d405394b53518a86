/*
 * Finds the picture URL for an event name in two steps, from the name to an artwork key and from
 * the key to `artworkTable`. Unknown events and missing pictures both give undefined, so callers
 * have one case to handle.
 */
import { type ArtworkKey, artworkTable } from "./artworkTable";

/** Pictures of game events, keyed by the name that a game passes with its notice. */
export const toastArtworkForEvent = {
  blocked: "toastBlocked",
  bounce: "toastBounce",
  boxes: "toastBoxes",
  capture: "toastCapture",
  diceScore: "toastDiceScore",
  finish: "toastFinish",
  flag: "toastFlag",
  flight: "toastFlight",
  gridCheck: "toastGridCheck",
  gridCross: "toastGridCross",
  hand: "toastHand",
  hint: "toastHint",
  king: "toastKing",
  ladder: "toastLadder",
  math: "toastMath",
  mill: "toastMill",
  mine: "toastMine",
  move: "toastMove",
  network: "toastNetwork",
  notes: "toastNotes",
  playerOut: "toastPlayerOut",
  restore: "toastRestore",
  ship: "toastShip",
  skip: "toastSkip",
  snake: "toastSnake",
  tiles: "toastTiles",
  turn: "toastTurn",
  watch: "toastWatch",
} as const satisfies Record<string, ArtworkKey>;

/**
 * Adds a few names to the events above. The events are spread last, so they would win if a name
 * appeared in both.
 */
export const feedbackArtworkKeys = {
  home: "navHome",
  dice: "navDice",
  score: "navTrophy",
  cards: "categoryCards",
  ...toastArtworkForEvent,
} as const satisfies Record<string, ArtworkKey>;

export function eventArtworkSrc(event: string): string | undefined {
  // Events are plain strings, and a simple lookup would also find inherited names such as
  // `toString`.
  if (!Object.hasOwn(feedbackArtworkKeys, event)) return undefined;
  // `||` and not `??`, because a missing picture is an empty string in the table.
  return artworkTable[feedbackArtworkKeys[event as keyof typeof feedbackArtworkKeys]] || undefined;
}

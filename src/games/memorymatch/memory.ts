import { rollChance } from "@/runtime/bots/plausible";
import type { PlayerId } from "@/runtime/rules/state";
import type { MemoryMatchState } from "./board";

/** What a bot's memory takes in. */
type Position = Pick<MemoryMatchState, "cards" | "matched" | "open" | "first" | "moveSeq">;

/** How well a bot remembers. */
export interface Recall {
  /** So many faces at most. */
  capacity: number;
  /** The chance to forget each of them before a turn. */
  forget: number;
}

/** The faces that a bot has seen and still knows, by card, the oldest first. */
type Faces = Map<number, number>;

interface BotMemory {
  faces: Faces;
  /** Where the game stood when the bot last looked. */
  seq: number;
  matched: number;
  midTurn: boolean;
}

/** Kept for as long as the worker runs: a bot is asked for one card at a time. */
const memories = new Map<PlayerId, BotMemory>();

/** Takes in what lies open, forgets what this player would, and answers what is left. */
export function recallCards(
  player: PlayerId,
  state: Position,
  random: () => number,
  { capacity, forget }: Recall,
): ReadonlyMap<number, number> {
  const { cards, open, first, matched, moveSeq } = state;
  const visible = new Set(first === null ? open : [...open, first]);
  const before = memories.get(player);
  const isWrong = (index: number) =>
    before!.faces.has(index) && before!.faces.get(index) !== cards[index];
  const goesOn = before && follows(before, state) && ![...visible].some(isWrong);
  const faces: Faces = goesOn ? before.faces : new Map();

  for (const index of matched) faces.delete(index);
  if (first === null) {
    for (const index of [...faces.keys()].sort((one, other) => one - other)) {
      if (!visible.has(index) && rollChance(random, forget)) faces.delete(index);
    }
  }
  for (const index of visible) {
    const face = cards[index] ?? null;
    if (face === null) continue;
    faces.delete(index);
    faces.set(index, face);
  }
  for (const index of faces.keys()) {
    if (faces.size > capacity && !visible.has(index)) faces.delete(index);
  }
  memories.set(player, {
    faces,
    seq: moveSeq,
    matched: matched.length,
    midTurn: first !== null,
  });
  return faces;
}

/**
 * Whether the position can have come from the one that the bot last saw. It is asked before each of its
 * own cards, so that between two looks lie its own second card and whole turns of the other player.
 */
function follows({ seq, matched, midTurn }: BotMemory, state: Position): boolean {
  const flips = state.moveSeq - seq;
  const found = state.matched.length - matched;
  const isMidTurn = state.first !== null;
  if (flips === 0) return found === 0 && isMidTurn === midTurn;
  if (isMidTurn) return !midTurn && flips === 1 && found === 0;
  if (!midTurn) return false;
  return (flips === 1 && found === 2) || (flips >= 3 && flips - 3 === found);
}

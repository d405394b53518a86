import { rollChance } from "@/runtime/bots/plausible";
import type { PlayerId } from "@/runtime/rules/state";
import type { MemoryMatchState } from "./board";

type Position = Pick<MemoryMatchState, "cards" | "matched" | "open" | "first" | "moveSeq">;

export interface Recall {
  /** The maximum number of faces. */
  capacity: number;
  /** The chance to forget each face before a turn. */
  forget: number;
}

/** Remembered faces by card index, oldest first. */
type Faces = Map<number, number>;

interface BotMemory {
  faces: Faces;
  /** The state's values when the bot last looked, see `follows`. */
  seq: number;
  matched: number;
  midTurn: boolean;
}

/** Module state, because the bot is called once per card. It is lost when the worker restarts. */
const memories = new Map<PlayerId, BotMemory>();

/**
 * Updates the player's memory with the visible cards, forgets some others, and returns the
 * remembered faces.
 */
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
 * Checks that the state can follow the one last seen; otherwise it belongs to another game. The bot
 * looks before each of its own cards, so only its second card and the rival's turns can lie in
 * between.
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

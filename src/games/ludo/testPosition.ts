import { makeRulesRandom } from "@/runtime/random";
import rules, { type LudoState } from "./rules";

/** A random source that rolls these numbers in order. */
export const rolling = (...rolls: number[]) => makeRulesRandom(() => rolls.shift()! - 1);

/**
 * The first player is on turn. `pieces` lists positions by player; missing pieces are in the yard.
 */
export function position(pieces: number[][], fields: Partial<LudoState> = {}): LudoState {
  const players = pieces.map((_, seat) => seat + 1);
  const start = rules.initialState(players, {}, rolling(1));
  const all = pieces.map((own, seat) => [seat + 1, [...own, -1, -1, -1, -1].slice(0, 4)]);
  const state = rules.readState({ ...start, pieces: Object.fromEntries(all), ...fields });
  if (!state) throw new Error("No such position");
  return state;
}

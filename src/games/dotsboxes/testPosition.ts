import { openRandomStream } from "@/runtime/random";
import { type Drawing, drawEdge, type Line } from "./board";
import rules, { type DotsBoxesState } from "./rules";

/** `h12` goes right from dot (1, 2), `v12` goes down from it. */
export function lineOf(name: string): Line {
  return { orientation: name[0] as "h" | "v", row: Number(name[1]), col: Number(name[2]) };
}

/** Player 1 has drawn these lines and is on turn by default. */
export function position(lines: string, changes: Partial<DotsBoxesState> = {}): DotsBoxesState {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const fresh = { ...rules.initialState([1, 2], {}, random), openingSeat: 0 as const, turn: 1 };
  let drawing: Drawing = fresh;
  for (const name of lines.split(" ").filter(Boolean)) drawing = drawEdge(drawing, lineOf(name), 1);
  const { hEdges, vEdges, boxes } = drawing;
  return rules.readState({ ...fresh, hEdges, vEdges, boxes, ...changes })!;
}

/*
 * Draws a plaque and a number for each of the two seats. The objects are created once, and each
 * call of `show` redraws the marks and replaces the texts.
 */
import type { Engine } from "@/runtime/engine/engine";
import { createStamps } from "@/runtime/scene/stamps";
import { GAME_FONT_FAMILY } from "@/runtime/tokens";
import { PITCH_COLORS } from "./look";
import { type Marks, paintMarks, putMark } from "./marks";
import { BAND_HEIGHT } from "./painting";

/** The score above the pitch. The first seat is on the left in both languages. */
export interface ScoreBand {
  /**
   * With `mover` null, neither seat gets the turn mark.
   */
  show(scores: readonly string[], mover: number | null): void;
}

const MIDDLES = [240, 412] as const;
const HEIGHT = BAND_HEIGHT / 2;

export function createScoreBand(scene: Engine.Scene, depth: number): ScoreBand {
  const plaques: Marks = createStamps(scene, paintMarks(scene), depth);
  // The numbers sit 22 pixels inward from the plaque's middle, at 262 and 390.
  const scores = MIDDLES.map((middle, seat) =>
    scene.add
      .text(middle + (seat === 0 ? 22 : -22), HEIGHT, "", {
        fontFamily: GAME_FONT_FAMILY,
        fontSize: "46px",
        fontStyle: "bold",
        color: PITCH_COLORS.text,
      })
      .setOrigin(0.5)
      .setDepth(depth + 1),
  );

  return {
    show(shown, mover) {
      // Starting the marks afresh also removes the turn mark of the previous call.
      plaques.begin();
      for (const seat of [0, 1] as const) {
        putMark(plaques, `plaque${seat}`, MIDDLES[seat], HEIGHT);
        if (seat === mover) putMark(plaques, "turn", MIDDLES[seat], HEIGHT);
        scores[seat]!.setText(shown[seat] ?? "");
      }
      plaques.end();
    },
  };
}

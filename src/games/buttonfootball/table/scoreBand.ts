import type { Engine } from "@/runtime/engine/engine";
import { GAME_FONT_FAMILY } from "@/runtime/tokens";
import { INKS, PITCH_COLORS, TEAM_INKS } from "./look";
import { BAND_HEIGHT, paintEmblem } from "./painting";
import { BOARD } from "./view";

/** The score over the pitch: the first seat on the left, in both languages. */
export interface ScoreBand {
  show(scores: readonly string[], mover: number | null): void;
}

const PLAQUE = { width: 148, height: 49, top: 7, radius: 12 };
const MIDDLES = [240, 412] as const;
const HEIGHT = BAND_HEIGHT / 2;

export function createScoreBand(scene: Engine.Scene, depth: number): ScoreBand {
  const plaques = scene.add.graphics().setDepth(depth);
  const text = (x: number, y: number, words: string) =>
    scene.add
      .text(x, y, words, {
        fontFamily: GAME_FONT_FAMILY,
        fontSize: "46px",
        fontStyle: "bold",
        color: PITCH_COLORS.text,
      })
      .setOrigin(0.5)
      .setDepth(depth + 1);
  const scores = MIDDLES.map((middle, seat) => {
    const outwards = seat === 0 ? -1 : 1;
    scene.add
      .image(middle + 42 * outwards, HEIGHT, paintEmblem(scene, seat as 0 | 1))
      .setDepth(depth + 1);
    return text(middle - 22 * outwards, HEIGHT, "");
  });
  text(BOARD.width / 2, HEIGHT - 4, "–");

  return {
    show(shown, mover) {
      plaques.clear();
      for (const [seat, middle] of MIDDLES.entries()) {
        const { dark, soft } = TEAM_INKS[seat]!;
        const { width, height, top, radius } = PLAQUE;
        const left = middle - width / 2;
        plaques.fillStyle(dark, 1).fillRoundedRect(left, top, width, height, radius);
        if (seat === mover) plaques.lineStyle(4, INKS.brass, 1);
        else plaques.lineStyle(2, soft, 0.64);
        plaques.strokeRoundedRect(left, top, width, height, radius);
        scores[seat]!.setText(shown[seat] ?? "");
      }
    },
  };
}

/*
 * Shows up to three lines above the player after a stunt, and a single word where a balloon
 * popped. `tell` and `tellPop` only note the time, the words and, for a balloon, the place;
 * `paint` has to run on each frame to write, place and fade them. Ages are measured on view.clock.
 * If view.still is set, the words neither rise nor grow.
 */
import type { Engine } from "@/runtime/engine/engine";
import { GAME_COLORS, GAME_FONT_FAMILY } from "@/runtime/tokens";
import type { HillBike } from "../../bike";
import { clamp, toX, toY, VIEW_WIDTH, type View } from "./view";

/* Words that rise from the player after a stunt, and from a popped balloon. */

/** One line of a callout, in its colour. */
export interface CalloutLine {
  text: string;
  color: keyof typeof GAME_COLORS;
}

export interface Callouts {
  /** What a stunt has brought. */
  tell(lines: readonly CalloutLine[], view: View): void;
  tellPop(text: string, at: { x: number; y: number }, view: View): void;
  /** `isPlayed`: afterwards nothing more is told of it. */
  paint(view: View, player: HillBike, isPlayed: boolean): void;
}

const SECONDS = 1.4;
const POP_SECONDS = 1.12;
const SIZES = [24, 18, 15];

export function createCallouts(scene: Engine.Scene, isRtl: boolean): Callouts {
  const word = (size: number) =>
    scene.add
      .text(0, 0, "", {
        fontFamily: GAME_FONT_FAMILY,
        fontStyle: "900",
        fontSize: size,
        stroke: GAME_COLORS.frameShadow,
        strokeThickness: 5,
        align: "center",
        rtl: isRtl,
      })
      .setOrigin(0.5)
      .setDepth(10)
      .setVisible(false);
  const words = SIZES.map(word);
  const pop = word(16);
  /** One line is written a frame: each takes as long as all else in it. */
  let waiting: { text: Engine.GameObjects.Text; line: CalloutLine | undefined }[] = [];
  // Infinitely long ago, so nothing is visible before the first call of `tell`.
  let toldAt = -Infinity;
  let poppedAt = -Infinity;
  let popPlace = { x: 0, y: 0 };
  let [x, y] = [0, 0];

  function writeNext(): void {
    const next = waiting.shift();
    if (!next) return;
    const { text, line } = next;
    if (line) text.style.color = GAME_COLORS[line.color];
    // The same words may come in another colour.
    if (line && text.text === line.text) text.updateText();
    else text.setText(line?.text ?? "");
  }

  return {
    tell(lines, view) {
      toldAt = view.clock;
      // 0 means "not placed yet". With view.still, `paint` sets the place once and then keeps it;
      // the margin in `half` ensures that a set x isn't 0.
      x = 0;
      // Replaces lines of an earlier stunt that are still waiting. Entries without a line are
      // emptied.
      waiting = words.map((text, index) => ({ text, line: lines[index] }));
    },
    tellPop(text, place, view) {
      poppedAt = view.clock;
      popPlace = place;
      pop.setText(text);
    },
    paint(view, player, isPlayed) {
      writeNext();
      const age = view.clock - toldAt;
      const isOn = isPlayed && age >= 0 && age <= SECONDS;
      if (isOn && (!view.still || x === 0)) {
        const half = Math.max(...words.map((text) => text.width)) / 2 + 8;
        x = clamp(toX(view, player.x), half, VIEW_WIDTH - half);
        y = clamp(toY(view, player.y) - 2.6 * view.zoom, view.top + 24, view.bottom - 70);
      }
      const fadeIn = view.still ? age / 0.15 : 1;
      // Opaque until 1.05 seconds, then fading: at 1.225 seconds, 0.175 / 0.35 gives half the
      // opacity.
      const alpha = clamp(Math.min((SECONDS - age) / 0.35, fadeIn), 0, 1);
      const scale = view.still ? 1 : Math.min(1, 0.7 + (0.3 * age) / 0.12);
      let lineY = y - (view.still ? 0 : 28 * age);
      for (const text of words) {
        // A text that is still waiting contains the words of the previous stunt, so it stays
        // hidden.
        text.visible = isOn && text.text !== "" && !waiting.some((next) => next.text === text);
        if (!text.visible) continue;
        text.setPosition(x, lineY).setAlpha(alpha).setScale(scale);
        // Reached only by visible lines, so an empty one leaves no gap.
        lineY += text === words[0] ? 26 : 21;
      }
      const popAge = view.clock - poppedAt;
      pop.visible = isPlayed && popAge >= 0 && popAge <= POP_SECONDS;
      if (!pop.visible) return;
      const rise = 0.9 * view.zoom + (view.still ? 0 : 30 * popAge);
      // The place is fixed on the course and converted on every frame, so the word moves along
      // with the scenery, not with the player.
      pop.x = clamp(toX(view, popPlace.x), 60, 420);
      pop.y = clamp(toY(view, popPlace.y) - rise, view.top, view.bottom);
      pop.alpha = clamp((POP_SECONDS - popAge) / 0.3, 0, 1);
    },
  };
}

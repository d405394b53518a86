/*
 * Lays the felt once and plays one sound per animated play, reading all it needs from the state
 * passed in.
 */
import { BoardScene } from "@/runtime/scene/boardScene";
import { GAME_COLORS } from "@/runtime/tokens";
import { layFelt } from "../../cards/felt";
import type { ChaharBargState } from "../rules";

export const FELT = { width: 720, height: 760 };
const VOLUME = 0.5;

/** Only draws the cloth and plays the sounds; the cards are DOM buttons above it. */
export class ChaharBargScene extends BoardScene<ChaharBargState> {
  constructor() {
    super("chaharbarg-table");
  }

  protected createBoard(): void {
    layFelt(this, { ...FELT, color: GAME_COLORS.surface, step: 52 });
  }

  protected renderState({ lastMove }: ChaharBargState, animate: boolean): void {
    // Before the first play there is no move to sound, and updates without animation stay silent.
    if (!animate || !lastMove) return;
    const taken = lastMove.capture.length > 0 ? "capture" : "play";
    // A sur that only cancels one sounds like a capture.
    this.playSfx(`sfx-${lastMove.sur === "earned" ? "sur" : taken}`, VOLUME);
  }
}

import { BoardScene } from "@/runtime/scene/boardScene";
import { GAME_COLORS } from "@/runtime/tokens";
import { layFelt } from "../../cards/felt";
import { rankOf } from "../../cards/identity";
import { isSpecial } from "../actions";
import type { HaftKhabisState } from "../rules";

export const FELT = { width: 720, height: 680 };
const VOLUME = 0.5;

/** Only draws the cloth and plays the sounds; the cards are DOM elements above it. */
export class HaftKhabisTableScene extends BoardScene<HaftKhabisState> {
  constructor() {
    super("haftkhabis-table");
  }

  protected createBoard(): void {
    layFelt(this, { ...FELT, color: GAME_COLORS.panel, step: 48 });
  }

  protected renderState({ lastMove }: HaftKhabisState, animate: boolean): void {
    if (!animate || lastMove?.type !== "play") return;
    this.playSfx(isSpecial(rankOf(lastMove.card)) ? "sfx-special" : "sfx-play", VOLUME);
  }
}

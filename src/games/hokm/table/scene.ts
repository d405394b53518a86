import { BoardScene } from "@/runtime/scene/boardScene";
import type { HokmState } from "../rules";

/** Plays the sounds; felt and cards are elements of the page over it. */
export class HokmStage extends BoardScene<HokmState> {
  constructor() {
    super("hokm-public-stage");
  }

  protected createBoard(): void {}

  protected renderState(): void {}
}

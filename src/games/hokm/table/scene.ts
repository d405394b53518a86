import { BoardScene } from "@/runtime/scene/boardScene";
import type { HokmState } from "../rules";

/** Only plays sounds: the table itself is drawn with DOM elements. */
export class HokmStage extends BoardScene<HokmState> {
  constructor() {
    super("hokm-public-stage");
  }

  protected createBoard(): void {}

  protected renderState(): void {}
}

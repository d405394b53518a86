import { lateModule } from "@/core/defer/lateModule";
import { isOpen } from "@/runtime/scene/sceneEnd";
import { MovingScene } from "@/runtime/solo/movingScene";
import type { HillState } from "../../state";
import type { Race } from "./race";
import { createView } from "./view";

/** Loaded separately, because the garage doesn't need it. */
const raceCode = lateModule(() => import("./race"));

/** The code that draws the race loads while the player is in the garage. */
export class HillScene extends MovingScene<HillState> {
  /** The table sets the margins covered by texts and pads. */
  readonly view = createView();
  private race: Race | null = null;

  constructor() {
    super("hill-bike");
  }

  protected createBoard(): void {
    raceCode.use(({ createRace }) => {
      if (!isOpen(this)) return;
      this.race = createRace(this, this.view);
      this.flushBufferedState();
    });
  }

  protected override canRender(): boolean {
    return this.race !== null;
  }

  protected renderState(state: HillState): void {
    this.race?.paint(state, this.frame.seconds, this.frame.ahead);
  }

  protected override async showFiles(): Promise<number> {
    return (await this.race?.showFiles()) ?? 0;
  }

  stopEngines(): void {
    this.race?.stopEngines();
  }
}

import { lateModule } from "@/core/defer/lateModule";
import { isOpen } from "@/runtime/scene/sceneEnd";
import { MovingScene } from "@/runtime/solo/movingScene";
import type { HillState } from "../../state";
import type { Race } from "./race";
import { createView } from "./view";

/** The garage needs nothing of it. */
const raceCode = lateModule(() => import("./race"));

/** The board of a race, whose code comes while its player looks around in the garage. */
export class HillScene extends MovingScene<HillState> {
  /** What covers the board above and below is told by its table. */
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

import { buildElement } from "../../markup";
import { createDiceRoller } from "./diceRoller";
import { type DieOptions, dieFaceSvg, readDie } from "./dieFace";

export interface DockDieOptions extends DieOptions {
  /** The button that throws it; shakes while the die tumbles. */
  button: HTMLElement;
  /** The die while it waits to be thrown. */
  prompt: string;
  /** How long a roll takes from the throw. */
  ms?: number;
  onThrow(): void;
  /** It has been thrown, lies, or has been read. */
  onChange(): void;
}

/** The one die of a game: it is thrown, lies to be read, then asks to be thrown again. */
export interface DockDie {
  /** It tumbles: what the roll means is not known yet. */
  readonly rolling: boolean;
  /** The roll still lies there to be read, although the next one may begin. */
  readonly fresh: boolean;
  /** The player has thrown, and the answer is on its way. */
  spin(): void;
  /** The roll is known, and will be read for so long. False when something else came between. */
  land(roll: number, readingMs: number): Promise<boolean>;
  /** The roll was refused, or the table shows another state. */
  drop(): void;
  /** Shows the latest roll, or that the die can be thrown. */
  show(lastRoll: number | null, ready: boolean): void;
}

/**
 *     if (this.play({ type: "roll" }, () => this.die.spin()))
 *     // and when a state brings the roll:
 *     if (await this.die.land(state.lastRoll, 850)) this.speak(…);
 */
export function createDockDie(options: DockDieOptions): DockDie {
  const { button, prompt, ms, onThrow, onChange, ...look } = options;
  const face = buildElement(button.ownerDocument, "span", { className: "qeb-die-face" });
  button.prepend(face);
  let shown = "";
  const put = (svg: string) => {
    if (svg !== shown) face.replaceChildren(readDie(svg));
    shown = svg;
  };
  const draw = (value: number | null) => put(dieFaceSvg(value, look));
  const roller = createDiceRoller({
    element: button,
    onThrow,
    ...(ms !== undefined && { ms }),
    showFaces: ([value]) => draw(value!),
  });
  let rolling = false;
  let fresh = false;
  let reading: ReturnType<typeof setTimeout> | undefined;

  return {
    get rolling() {
      return rolling;
    },
    get fresh() {
      return fresh;
    },
    spin() {
      roller.spin();
      rolling = true;
      onChange();
    },
    async land(roll, readingMs) {
      clearTimeout(reading);
      rolling = true;
      if (!(await roller.land())) return false;
      [rolling, fresh] = [false, true];
      draw(roll);
      reading = setTimeout(() => {
        fresh = false;
        onChange();
      }, readingMs);
      onChange();
      return true;
    },
    drop() {
      clearTimeout(reading);
      [rolling, fresh] = [false, false];
      roller.stop();
    },
    show(lastRoll, ready) {
      if (rolling) return;
      if (ready && !fresh) put(prompt);
      else draw(lastRoll);
    },
  };
}

import { buildElement } from "../../markup";
import { createDiceRoller } from "./diceRoller";
import { type DieOptions, dieFaceSvg, readDie } from "./dieFace";

export interface DockDieOptions extends DieOptions {
  /** The button that throws the die. It shakes while the die tumbles. */
  button: HTMLElement;
  /** SVG of the die when it can be thrown. */
  prompt: string;
  /** Duration of a roll from the throw. */
  ms?: number;
  onThrow(): void;
  /** Called when the die was thrown, when it has landed, and when its reading time is over. */
  onChange(): void;
}

/**
 * A game's single die in the dock. It shows each roll for a while, and then the prompt to throw
 * again.
 */
export interface DockDie {
  /** The die still tumbles, so the result isn't known yet. */
  readonly rolling: boolean;
  /** The last roll is still shown for reading, but the next one may already start. */
  readonly fresh: boolean;
  /** Call this after the player's throw, while the result is awaited. */
  spin(): void;
  /**
   * Call this when the result is known; it stays visible for `readingMs`. Resolves to false if the
   * roll was interrupted.
   */
  land(roll: number, readingMs: number): Promise<boolean>;
  /** Call this if the roll was refused, or if the table shows another state. */
  drop(): void;
  /** Shows the last roll, or the prompt if the die can be thrown. */
  show(lastRoll: number | null, ready: boolean): void;
}

/**
 *     this.play({ type: "roll" }, () => this.die.spin());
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

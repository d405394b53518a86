import { prefersReducedMotionIn } from "@/core/reducedMotion";
import { MOTION_TOKENS, milliseconds } from "../../tokens";
import { reportMotion } from "../pageMotion";

export interface DiceRollerOptions {
  /** The button or tray that contains the dice. It shakes while they roll. */
  element: HTMLElement;
  /** Number of dice. */
  count?: number;
  /** Shows random faces while the dice tumble. The caller of `land` draws the result. */
  showFaces(faces: readonly number[]): void;
  /** Called once per roll, when the dice are thrown, to play the sound. */
  onThrow?(): void;
  /** Duration of a roll from the throw. */
  ms?: number;
}

export interface DiceRoller {
  /** Starts the roll after the player's throw. The dice tumble until `land` is called. */
  spin(): void;
  /**
   * Call this when the result is known. The dice slow down and land `ms` after the throw, or at
   * once if the result took longer. Resolves to true when they have landed, and to false if the
   * roll was interrupted.
   */
  land(): Promise<boolean>;
  /** Call this if the roll was refused, or if the table shows another state. */
  stop(): void;
  /** The dice still tumble, so no move can be chosen yet. */
  readonly rolling: boolean;
}

const SPIN_STEP_MS = 70;
const SLOWING = { first: 54, more: 9 };
const ROLLING = "qeb-dice-rolling";
const LANDED = "qeb-dice-landed";

/**
 * Dice in the dock. They tumble from the tap until the result is known, then slow down and land.
 *
 *     if (this.send({ type: "roll" })) this.dice.spin();
 *     // and when a state brings the roll:
 *     if (!(await this.dice.land())) return;
 *     setHtml(face, dieFaceSvg(roll));
 *     this.speak(this.text("ui.a11y.rolled", { n: number(roll) }));
 */
export function createDiceRoller(options: DiceRollerOptions): DiceRoller {
  const { element, count = 1, showFaces, onThrow } = options;
  const { ms = milliseconds(MOTION_TOKENS.diceRoll) } = options;
  const page = element.ownerDocument;
  const still = () => prefersReducedMotionIn(page);
  let thrownAt: number | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let settle: ((landed: boolean) => void) | null = null;

  function toss(): void {
    if (thrownAt !== null) return;
    thrownAt = performance.now();
    roller.rolling = true;
    element.classList.remove(LANDED, ROLLING);
    onThrow?.();
    if (still()) return;
    element.classList.add(ROLLING);
  }

  function tumble(nextPause: () => number | null, showsFaces = true): void {
    clearTimeout(timer);
    const pause = nextPause();
    if (pause === null) {
      finish(true);
      return;
    }
    if (showsFaces) {
      showFaces(Array.from({ length: count }, () => 1 + Math.floor(Math.random() * 6)));
    }
    timer = setTimeout(() => tumble(nextPause), pause);
  }

  function finish(landed: boolean): void {
    clearTimeout(timer);
    thrownAt = null;
    roller.rolling = false;
    element.classList.remove(ROLLING);
    element.classList.toggle(LANDED, landed);
    const resolve = settle;
    settle = null;
    resolve?.(landed);
  }

  const roller = {
    rolling: false,
    spin() {
      if (thrownAt !== null) return;
      toss();
      if (!still()) tumble(() => SPIN_STEP_MS);
    },
    land() {
      settle?.(false);
      // `spin` has already shown faces. On device tables, the result arrives in the same frame.
      const isTumbling = thrownAt !== null;
      toss();
      const end = still() ? 0 : thrownAt! + ms;
      let pause = SLOWING.first - SLOWING.more;
      const landing = new Promise<boolean>((resolve) => {
        settle = resolve;
        tumble(() => {
          const left = end - performance.now();
          pause += SLOWING.more;
          return left > 0 ? Math.min(pause, left) : null;
        }, !isTumbling);
      });
      reportMotion(element, landing);
      return landing;
    },
    stop() {
      if (thrownAt !== null) finish(false);
    },
  };
  return roller;
}

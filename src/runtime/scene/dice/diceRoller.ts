import { prefersReducedMotionIn } from "@/core/reducedMotion";
import { MOTION_TOKENS, milliseconds } from "../../tokens";
import { tellMotion } from "../pageMotion";

export interface DiceRollerOptions {
  /** Shakes while they roll: the button or the tray that holds the dice. */
  element: HTMLElement;
  /** How many dice are thrown. */
  count?: number;
  /** Shows these faces while the dice tumble; the roll itself is drawn by whoever called `land`. */
  showFaces(faces: readonly number[]): void;
  /** The dice leave the hand: the place for their sound, heard once a roll. */
  onThrow?(): void;
  /** How long a roll takes from the throw. */
  ms?: number;
}

export interface DiceRoller {
  /** The player has thrown; the dice tumble until the referee's answer comes. */
  spin(): void;
  /**
   * The roll is known. The dice slow down, and come to rest in the usual time from the throw, however
   * fast the answer was. True when they lie, false when something else came between.
   */
  land(): Promise<boolean>;
  /** The roll was refused, or the table shows another state. */
  stop(): void;
  /** They tumble: a move may not be chosen yet. */
  readonly rolling: boolean;
}

const SPIN_STEP_MS = 70;
const SLOWING = { first: 54, more: 9 };
const ROLLING = "qeb-dice-rolling";
const LANDED = "qeb-dice-landed";

/**
 * Dice in the dock: they tumble from the tap until the roll is known, then slow down and land.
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
    const tell = settle;
    settle = null;
    tell?.(landed);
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
      // Where this device referees, the answer comes in the frame of the throw.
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
      tellMotion(element, landing);
      return landing;
    },
    stop() {
      if (thrownAt !== null) finish(false);
    },
  };
  return roller;
}

import { AIM_COUNT } from "../../rolling/aim";
import { DEGREE_STEP, degreesOf, headingOfDegrees } from "./view";

/** A flick that is set up with sliders, for exact aims and for keyboard players. */
export interface FineAim {
  isOpen: boolean;
  /** The selected disc. It is kept while the controls are closed. */
  body: number | null;
  heading: number;
  /** 1 to 100. Stays the same in the next turn. */
  power: number;
  field: "aim" | "power";
}

const USUAL_POWER = 60;
/** The turn buttons move in smaller steps than the slider. */
const TURN_STEP = 4;

export const newFineAim = (): FineAim => ({
  isOpen: false,
  body: null,
  heading: 0,
  power: USUAL_POWER,
  field: "aim",
});

/** Resets everything but the power for the next turn. The aim points at the opponent's goal. */
export function resetFineAim(fine: FineAim, seat: number | null): void {
  fine.isOpen = false;
  fine.body = null;
  fine.heading = seat === 1 ? AIM_COUNT / 2 : 0;
}

export function turnFineAim(fine: FineAim, steps: number): void {
  fine.heading = (fine.heading + steps * TURN_STEP + AIM_COUNT) % AIM_COUNT;
}

export function setPower(fine: FineAim, power: number): void {
  fine.power = Math.min(100, Math.max(1, Math.round(power)));
}

/** `degrees` are as seen on the screen. */
export function setDegrees(fine: FineAim, isTurned: boolean, degrees: number): void {
  const rounded = Math.round(degrees / DEGREE_STEP) * DEGREE_STEP;
  fine.heading = headingOfDegrees(isTurned, rounded);
}

export const shownDegrees = (fine: FineAim, isTurned: boolean) => degreesOf(isTurned, fine.heading);

import { oneOf } from "@/core/checks";
export type Throw = "rock" | "paper" | "scissors";

/** The order of buttons, legal actions and the bot's candidates. */
export const RPS_THROWS: readonly Throw[] = ["rock", "paper", "scissors"];

/** The throw that each throw beats. */
export const BEATS: Readonly<Record<Throw, Throw>> = {
  rock: "scissors",
  scissors: "paper",
  paper: "rock",
};

export function beaterOf(choice: Throw): Throw {
  return RPS_THROWS.find((other) => BEATS[other] === choice)!;
}

export const isThrow = oneOf(...RPS_THROWS);

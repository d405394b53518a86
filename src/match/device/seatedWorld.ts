/*
 * Gathers what a seated table needs from its surroundings: page services, clock, randomness and
 * loaders. Callers can pass another `SeatedWorld` instead of this default.
 */
import { botLoaders, deviceLoaders, gameLoaders, type LoaderTable } from "@/catalog/loaders";
import { type Clock, systemClock } from "@/core/clock";
import type { BotEntry } from "@/runtime/bots/entry";
import type { GamePackage } from "@/runtime/contract";
import { newRandomState, type RandomState } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import { pageWorld, type TableWorld } from "./tableWorld";

export interface SeatedWorld extends TableWorld {
  clock: Clock;
  newRandomState(): RandomState;
  rules: LoaderTable<GameRules>;
  bots: LoaderTable<BotEntry>;
  boards: LoaderTable<GamePackage>;
}

/**
 * A function, so each call builds a fresh object. The fields after the spread win over any of the
 * same name in `pageWorld()`.
 */
export const seatedWorld = (): SeatedWorld => ({
  ...pageWorld(),
  clock: systemClock,
  newRandomState,
  rules: deviceLoaders,
  bots: botLoaders,
  boards: gameLoaders,
});

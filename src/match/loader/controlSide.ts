import { localStore } from "@/core/storage";
import type { ControlSide } from "@/runtime/contract";

const SIDES = ["left", "right"] as const;

/** The side of a game's on-screen controls, remembered for all its modes together. */
export function rememberedControlSide(gameId: string): ControlSide {
  const key = `tarnivo.controls.${gameId}.side`;
  return {
    get: () => SIDES.find((side) => side === localStore.get(key)) ?? null,
    set(side) {
      if (SIDES.includes(side)) localStore.set(key, side);
    },
  };
}

import { localStore } from "@/core/storage";
import type { ControlSide } from "@/runtime/contract";

const SIDES = ["left", "right"] as const;

/** The side of the on-screen controls, stored once per game for all its modes. */
export function rememberedControlSide(gameId: string): ControlSide {
  const key = `tarnivo.controls.${gameId}.side`;
  return {
    get: () => SIDES.find((side) => side === localStore.get(key)) ?? null,
    set(side) {
      if (SIDES.includes(side)) localStore.set(key, side);
    },
  };
}

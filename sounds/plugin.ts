import type { Plugin } from "vite";

export function soundsPlugin(): Plugin {
  return { name: "sounds" };
}

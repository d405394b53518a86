import type { Plugin } from "vite";

export function artPlugin(): Plugin {
  return { name: "art" };
}

/*
 * Defines the snooker bot, creating its worker and loading its strategy on demand.
 */
import { defineBot } from "@/runtime/bots/entry";

export default defineBot(
  "snooker",
  () => new Worker(new URL("./worker.ts", import.meta.url), { type: "module" }),
  async () => (await import("./strategy")).strategy,
);

import type { BotLevel } from "./strategy";

/** Weakest first. */
export const BOT_LEVELS: readonly BotLevel[] = ["easy", "medium", "expert"];

export const DEFAULT_BOT_LEVEL: BotLevel = "medium";

/** Probabilities that an easy bot misses a threat or its own winning move in one decision. */
export const DEFAULT_LAPSES = { threat: 1 / 3, win: 1 / 6 } as const;

export function isBotLevel(value: unknown): value is BotLevel {
  return (BOT_LEVELS as readonly unknown[]).includes(value);
}

export function levelOf(context: { readonly level?: BotLevel }): BotLevel {
  return context.level ?? DEFAULT_BOT_LEVEL;
}

export function forLevel<Table extends Readonly<Record<BotLevel, unknown>>>(
  table: Table,
  context: { readonly level?: BotLevel },
): Table[BotLevel] {
  return table[levelOf(context)];
}

import type { RankingSignal } from "../../src/catalog/online/gameProfile";

/** How much a game depends on skill, and how much its results count. */
export interface GameWeight {
  signal: RankingSignal;
  weight: number;
}

const SKILL: GameWeight = { signal: "skill", weight: 1 };
const MIXED: GameWeight = { signal: "mixed", weight: 0.8 };

/** Games with an element of chance. All others are pure skill. */
const WEIGHTS: Readonly<Record<string, GameWeight>> = {
  backgammon: MIXED,
  balloon: { signal: "chance", weight: 0.4 },
  chaharbarg: MIXED,
  dicescore: MIXED,
  dominoes: MIXED,
  haftkhabis: { signal: "mixed", weight: 0.7 },
  hokm: MIXED,
  ludo: { signal: "mixed", weight: 0.6 },
  monopoly: { signal: "mixed", weight: 0.7 },
  rps: { signal: "chance", weight: 0.3 },
  snakesladders: { signal: "chance", weight: 0.2 },
};

export function weightOf(gameId: string): GameWeight {
  return WEIGHTS[gameId] ?? SKILL;
}

import type { RankingSignal } from "../../src/catalog/online/gameProfile";

/** How much of a game is skill, and how much its results move a climber. */
export interface GameWeight {
  signal: RankingSignal;
  weight: number;
}

const SKILL: GameWeight = { signal: "skill", weight: 1 };
const MIXED: GameWeight = { signal: "mixed", weight: 0.8 };

/** Games in which chance has a say; in all others skill decides. */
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

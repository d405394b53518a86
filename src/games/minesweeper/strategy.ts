/*
 * Chooses the bot's moves from a player's own view, which shows no covered mines.
 * `sweepCandidates` rates the sensible moves, `choose` picks one of them, and the list stays in
 * `context.analysis`. The estimates of effort and thinking time look the chosen move up in this
 * list to learn its kind, so they depend on `choose` having stored it.
 */
import { entriesOf, fields, isFlag, listOf, oneOf } from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import { forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
} from "@/runtime/bots/plausible";
import type { BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE, type GameMove, type PlayerId } from "@/runtime/rules/state";
import { CELLS, type Cell, isCellView, SPOTS } from "./board";
import { inferCertain, inferWithSubsets, mineOdds } from "./inference";
import type { MinesweeperRacer, MinesweeperState, RacerStats } from "./state";

type Context = BotContext<View, Candidate[]>;

/** In milliseconds: `base` plus a random part of up to `span`. */
type Pace = readonly [base: number, span: number];

/**
 * Lists just the fields that the bot reads, and `isView` checks the same ones.
 */
type View = Pick<MinesweeperState, "players" | "phase" | "ready" | "mineCount" | "privateBoard"> & {
  myStats: Pick<RacerStats, "mistakes" | "recoveryPending" | "recoveryUntilMs">;
  racers: Record<PlayerId, Pick<MinesweeperRacer, "progress">>;
};

interface Tuning {
  /** Thinking time for a certain reveal, a flag, and a guess. */
  pace: Record<"safe" | "flag" | "guess", Pace>;
  /** The chance to overlook certain moves. */
  overlook: number;
  play: PlausibleBand;
  /** Also combines adjacent numbers, which works without placing flags first. */
  subsets: boolean;
}

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    pace: { safe: [800, 1100], flag: [650, 700], guess: [1800, 2600] },
    overlook: 0.25,
    play: { tolerance: 18, temperature: 6 },
    subsets: false,
  },
  medium: {
    pace: { safe: [650, 900], flag: [550, 600], guess: [1400, 2200] },
    overlook: 0,
    play: { tolerance: 6, temperature: 3 },
    subsets: false,
  },
  expert: {
    pace: { safe: [600, 800], flag: [550, 500], guess: [1300, 1900] },
    overlook: 0,
    play: { tolerance: 2, temperature: 1 },
    subsets: true,
  },
};

type Kind = "safe" | "mine" | "guess" | "unflag";
type Candidate = ScoredCandidate<GameMove> & { kind: Kind };

/**
 * `sweepCandidates` returns candidates of one kind at a time, so all safe cells are equally good
 * and only guesses differ in score.
 */
const SAFE_SCORE = 100;
const MINE_SCORE = 70;
/** The score of a guess is `best` minus `risk` × mine probability. */
const GUESS_SCORE = { best: 40, risk: 60 };
/** Candidates within this distance of the best score count as alternatives. */
const WEIGHED_WITHIN = 6;
/**
 * Safe reveals and flags on proven mines are missing here and get `LITTLE_EFFORT`.
 */
const EFFORT: Partial<Record<Kind, number>> = { guess: 0.7, unflag: 0.4 };
const LITTLE_EFFORT = 0.2;

const reveal = (cell: Cell): GameMove => ({ type: "reveal", ...SPOTS[cell] });
const toggleFlag = (cell: Cell): GameMove => ({ type: "toggle_flag", ...SPOTS[cell] });

export const strategy: BotStrategy<View, GameMove, Candidate[]> = {
  gameId: "minesweeper",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  // Lists the legal moves from the view alone. An empty list means that the player has nothing to
  // do, for instance while waiting for the opponent to get ready.
  actions({ state, playerId }) {
    const { phase, players, ready, myStats, privateBoard } = state;
    if (phase === FINISHED_PHASE || !players.includes(playerId)) return [];
    if (phase === "ready") return ready[playerId] ? [] : [{ type: "ready" }];
    if (myStats.recoveryPending) {
      return [{ type: "recover", serverTimeMs: myStats.recoveryUntilMs }];
    }
    return CELLS.flatMap((cell) => {
      if (privateBoard[cell] === "covered") return [reveal(cell), toggleFlag(cell)];
      return privateBoard[cell] === "flag" ? [toggleFlag(cell)] : [];
    });
  },

  choose(context, actions, budget) {
    const { overlook, play } = forLevel(levels, context);
    const candidates = sweepCandidates(context, rollChance(budget.random, overlook));
    // Must be stored: if the bot overlooked a safe cell and guessed, a newly computed list would
    // hold only safe cells, and `kindOf` wouldn't find the guess.
    context.analysis = candidates;
    return candidates.length > 0 ? pickPlausible(candidates, budget.random, play) : actions[0]!;
  },

  // For guesses, a distance of 6 points equals a difference of 0.1 in mine probability. An empty
  // list gives 0, because `Math.max` without arguments is harmless here.
  weighed(context) {
    const scores = candidatesOf(context).map(({ score }) => score);
    const best = Math.max(...scores);
    return scores.filter((score) => score >= best - WEIGHED_WITHIN).length;
  },

  // A move that isn't among the candidates, such as `ready`, is treated like a safe one.
  effort: (context, _actions, move) => EFFORT[kindOf(context, move) ?? "safe"] ?? LITTLE_EFFORT,

  thinkMs(context, _actions, move, random) {
    if (context.state.phase !== "race") return undefined;
    const { pace } = forLevel(levels, context);
    const kind = kindOf(context, move);
    const flags = kind === "mine" || kind === "unflag";
    const [base, span] = pace[flags ? "flag" : kind === "guess" ? "guess" : "safe"];
    // An expert's guess with a random value of 0.5 takes 1300 + 950 = 2250 ms.
    return base + random() * span;
  },

  assess({ state, playerId }, move) {
    const { phase, players, racers, privateBoard } = state;
    if (phase !== "race") return null;
    const rivals = players.filter((player) => player !== playerId);
    const progressOf = (player: number) => racers[player]?.progress ?? 0;
    // Compares with the best rival in percentage points: 60 against 45 gives a standing of 0.15.
    const lead = progressOf(playerId) - Math.max(...rivals.map(progressOf));
    const standing = clamp(lead / 100, -1, 1);
    const { safe, mines } = inferCertain(privateBoard);
    const isMove = (cell: Cell) => SPOTS[cell]!.row === move.row && SPOTS[cell]!.col === move.col;
    // Move types other than these two give undefined, so they never count as a gain.
    const proven = { reveal: safe, toggle_flag: mines }[move.type];
    return proven?.some(isMove) ? { standing, gain: true } : { standing };
  },
};

/**
 * The board needs one entry per cell, since other code here indexes it with every value of
 * `CELLS`.
 */
const isView = fields({
  players: listOf(isCount),
  phase: oneOf("ready", "race", FINISHED_PHASE),
  ready: entriesOf(isFlag),
  mineCount: isCount,
  privateBoard: listOf(isCellView, CELLS.length),
  myStats: fields({ mistakes: isCount, recoveryPending: isFlag, recoveryUntilMs: isCount }),
  racers: entriesOf(fields({ progress: isCount })),
});

function candidatesOf(context: Context): Candidate[] {
  // Without a stored list, the candidates are computed as if nothing were overlooked.
  const known = context.analysis ?? sweepCandidates(context, false);
  context.analysis = known;
  return known;
}

function kindOf(context: Context, move: GameMove): Kind | undefined {
  return candidatesOf(context).find(
    ({ candidate }) =>
      candidate.type === move.type && candidate.row === move.row && candidate.col === move.col,
  )?.kind;
}

/**
 * Tries certain reveals first, then flags on proven mines, then guesses, and removes a flag as the
 * last resort. Overlooking skips the first two steps.
 */
function sweepCandidates(context: Context, overlooks: boolean): Candidate[] {
  const { privateBoard, mineCount, myStats } = context.state;
  const { subsets } = forLevel(levels, context);
  const { safe, mines } = subsets ? inferWithSubsets(privateBoard) : inferCertain(privateBoard);
  const rate = (kind: Kind, score: number, candidate: GameMove) => ({ kind, score, candidate });
  if (!overlooks) {
    if (safe.length > 0) return safe.map((cell) => rate("safe", SAFE_SCORE, reveal(cell)));
    // A level with `subsets` places no flags for proven mines. It marks them as flagged on its own
    // copy of the board below, so the odds take them into account.
    if (!subsets && mines.length > 0) {
      return mines.map((cell) => rate("mine", MINE_SCORE, toggleFlag(cell)));
    }
  }

  const board = subsets
    ? privateBoard.map((view, cell) => (mines.includes(cell) ? "flag" : view))
    : privateBoard;
  const odds = mineOdds(board, mineCount, myStats.mistakes);
  // Proven mines are left out even when the bot overlooks its certain moves, so it doesn't open
  // one knowingly.
  const guesses = [...odds].filter(([cell]) => !mines.includes(cell));
  if (guesses.length > 0) {
    // A mine probability of 0.5 scores 40 - 30 = 10, and 0.25 scores 25.
    return guesses.map(([cell, chance]) =>
      rate("guess", GUESS_SCORE.best - GUESS_SCORE.risk * chance, reveal(cell)),
    );
  }
  const flag = board.indexOf("flag");
  // Without a flag the list is empty, and `choose` falls back to the first legal action.
  return flag < 0 ? [] : [rate("unflag", 0, toggleFlag(flag))];
}

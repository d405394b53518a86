import { entriesOf, fields, listOf, nullOr, oneOf } from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import { forLevel } from "@/runtime/bots/levels";
import { type PlausibleBand, pickPlausible, rollChance } from "@/runtime/bots/plausible";
import type { BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { cellAt, cellKey } from "@/runtime/grid/spots";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import {
  areShips,
  type Cell,
  covers,
  FLEET_LENGTHS,
  isShotGrid,
  openCells,
  placementsFor,
  SEA_SPOTS,
  SHIP_DIRECTIONS,
  shipCells,
} from "./board";
import type { FireMove, FleetMove, FleetState } from "./rules";

type View = Pick<FleetState, "players" | "turn" | "phase" | "secret" | "grid" | "wrecks">;

interface Tuning {
  /** The chance of a careless shot while no damaged ship is afloat. */
  casual: number;
  /** The chance to ignore a damaged ship for one shot. */
  leavesWounded: number;
  /**
   * Shares of the best cell's value: `hunt` is for finding ships, `target` for sinking a damaged
   * one.
   */
  hunt: Required<Pick<PlausibleBand, "tolerance" | "temperature">>;
  target: Required<Pick<PlausibleBand, "tolerance" | "temperature">>;
}

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    casual: 0.85,
    leavesWounded: 0.3,
    hunt: { tolerance: 0.2, temperature: 0.1 },
    target: { tolerance: 0.3, temperature: 0.1 },
  },
  medium: {
    casual: 0.5,
    leavesWounded: 0,
    hunt: { tolerance: 0.1, temperature: 0.05 },
    target: { tolerance: 0.15, temperature: 0.05 },
  },
  expert: {
    casual: 0,
    leavesWounded: 0,
    hunt: { tolerance: 0, temperature: 0.05 },
    target: { tolerance: 0, temperature: 0.05 },
  },
};

/** Careless shots still hit cells with at least this share of the best value. */
const CASUAL_SHARE = 0.4;
/** Positions that include hits count this many times more, for each hit. */
const HIT_WEIGHT = 5;
/**
 * Limits the number of positions that affects the thinking time. The real number would give away
 * where the other ships are.
 */
const BERTHS_WEIGHED = 6;

/** Places its ships at random, and shoots where most of the opponent's ships could be. */
export const strategy: BotStrategy<View, FleetMove> = {
  gameId: "fleetduel",
  levels,

  // Rejects states with more than one fleet, because the bot mustn't know the opponent's.
  readState: (raw) => (isView(raw) && Object.keys(raw.secret).length <= 1 ? raw : null),

  actions({ state, playerId }) {
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    if (state.phase === "fire") {
      const cells = openCells(state.grid[rivalOf(state, playerId)]!);
      return cells.map((cell) => ({ type: "fire", ...cell }));
    }
    const ships = state.secret?.[playerId] ?? [];
    return placementsFor(ships, ships.length).map((place) => ({ type: "deploy", ...place }));
  },

  choose(context, actions, { random }) {
    if (context.state.phase === "deploy") return pickAny(actions, random);
    return chooseShot(context, actions as readonly FireMove[], random);
  },

  weighed: ({ state }, actions) =>
    state.phase === "deploy" ? Math.min(actions.length, BERTHS_WEIGHED) : actions.length,

  effort({ state, playerId }) {
    if (state.phase === "deploy") return 0.3;
    return woundedCells(state, rivalOf(state, playerId)).length > 0 ? 0.35 : 0.55;
  },

  assess({ state, playerId }) {
    if (state.phase !== "fire") return null;
    const sunk = state.wrecks[rivalOf(state, playerId)]!.length;
    const lost = state.wrecks[playerId]!.length;
    return { standing: clamp((sunk - lost) / FLEET_LENGTHS.length, -1, 1) };
  },
};

const isView = fields({
  players: listOf(isCount, 2),
  turn: nullOr(isCount),
  phase: oneOf("deploy", "fire", FINISHED_PHASE),
  secret: entriesOf(areShips),
  grid: entriesOf(isShotGrid),
  wrecks: entriesOf(areShips),
});

function rivalOf({ players }: View, player: PlayerId): PlayerId {
  return players.find((other) => other !== player)!;
}

function chooseShot(
  context: BotContext<View>,
  shots: readonly FireMove[],
  random: () => number,
): FireMove {
  const { state, playerId } = context;
  const { casual, leavesWounded, hunt, target } = forLevel(levels, context);
  const rival = rivalOf(state, playerId);
  const wounded = woundedCells(state, rival);
  const lengths = remainingLengths(state, rival);
  const worth = worthOfCells(state, rival, wounded, lengths);
  if (wounded.length > 0) {
    if (rollChance(random, leavesWounded)) {
      return pickCasual(shots, worthOfCells(state, rival, [], lengths), random);
    }
    return pickByWorth(shots, worth, target, random);
  }
  if (rollChance(random, casual)) return pickCasual(shots, worth, random);
  // Every ship covers at least one cell of this lattice, so the other cells needn't be tried.
  const step = lengths.length > 0 ? Math.min(...lengths) : 2;
  const lattice = shots.filter(({ row, col }) => (col - row) % step === 0);
  return pickByWorth(lattice.length > 0 ? lattice : shots, worth, hunt, random);
}

function woundedCells({ grid, wrecks }: View, rival: PlayerId): Cell[] {
  return SEA_SPOTS.filter(
    ({ row, col }) =>
      grid[rival]![row]![col] === "hit" && !wrecks[rival]!.some((ship) => covers(ship, row, col)),
  ).map(({ row, col }) => [row, col]);
}

function remainingLengths({ wrecks }: View, rival: PlayerId): number[] {
  const lengths = [...FLEET_LENGTHS];
  for (const { len } of wrecks[rival]!) {
    const at = lengths.indexOf(len);
    if (at >= 0) lengths.splice(at, 1);
  }
  return lengths;
}

/**
 * For each open cell, the number of ways in which a ship could cover it. Positions that include
 * hits count more.
 */
function worthOfCells(
  { grid }: View,
  rival: PlayerId,
  wounded: readonly Cell[],
  lengths: readonly number[],
): Map<string, number> {
  const isWounded = new Set(wounded.map(([row, col]) => cellKey({ row, col })));
  const berths = lengths.flatMap((length) =>
    SHIP_DIRECTIONS.flatMap((dir) =>
      SEA_SPOTS.flatMap(({ row, col }) => {
        const cells = shipCells(length, row, col, dir)?.map(([r, c]) => ({ row: r, col: c }));
        if (!cells) return [];
        const open = cells.filter((cell) => cellAt(grid[rival]!, cell.row, cell.col) === null);
        const hits = cells.filter((cell) => isWounded.has(cellKey(cell))).length;
        return open.length + hits === length ? [{ open, hits }] : [];
      }),
    ),
  );
  // If only one ship is left, all hits belong to it. Otherwise, a position needs at least one.
  const least = lengths.length === 1 ? wounded.length : Math.min(1, wounded.length);
  const through = berths.filter(({ hits }) => hits >= least);
  const worth = new Map<string, number>();
  for (const { open, hits } of through.length > 0 ? through : berths) {
    for (const cell of open) {
      const key = cellKey(cell);
      worth.set(key, (worth.get(key) ?? 0) + (hits > 0 ? HIT_WEIGHT * hits : 1));
    }
  }
  return worth;
}

function pickCasual(
  shots: readonly FireMove[],
  worth: ReadonlyMap<string, number>,
  random: () => number,
): FireMove {
  const worthOf = (shot: FireMove) => worth.get(cellKey(shot)) ?? 0;
  const best = Math.max(...shots.map(worthOf));
  return pickAny(
    shots.filter((shot) => worthOf(shot) >= CASUAL_SHARE * best),
    random,
  );
}

function pickByWorth(
  shots: readonly FireMove[],
  worth: ReadonlyMap<string, number>,
  { tolerance, temperature }: Tuning["hunt"],
  random: () => number,
): FireMove {
  const scored = shots.map((candidate) => ({
    candidate,
    score: worth.get(cellKey(candidate)) ?? 0,
  }));
  const best = Math.max(...scored.map(({ score }) => score));
  if (best === 0) return pickAny(shots, random);
  return pickPlausible(scored, random, {
    tolerance: best * tolerance,
    temperature: best * temperature,
  });
}

function pickAny<Item>(items: readonly Item[], random: () => number): Item {
  const picked = items[Math.floor(random() * items.length)] ?? items[0];
  if (picked === undefined) throw new Error("fleet duel bot asked to act with nothing to do");
  return picked;
}

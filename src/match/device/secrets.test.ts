import { describe, expect, it } from "vitest";
import { deviceLoaders } from "@/catalog/loaders";
import { DEVICE_PROFILES } from "@/device/profiles";
import { applySeatAction } from "@/device/seatAction";
import { canonicalJson } from "@/runtime/bots/canonicalJson";
import { openRandomStream, type RulesRandom } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import { actionCount } from "@/runtime/rules/legalActions";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";
import { anyMove } from "@/runtime/rules/testMoves";
import { cloneState, publicView, viewFor } from "@/runtime/rules/views";

/*
 * Plays two games side by side that differ only in what the viewer can't see, such as the cards in
 * other hands. Until a public result tells them apart, both views must be exactly equal. This finds
 * any leak of a secret, even one hidden in a computed value.
 */

// biome-ignore lint/suspicious/noExplicitAny: each row reads the fields of its own game
type AnyState = any;

interface Secret {
  /** Returns the state with some hidden information swapped. */
  exchange?(state: AnyState, random: RulesRandom): GameState;
  /** Types of moves that are secret: the second game plays a different one. */
  choices?: readonly string[];
  /** Public results that may depend on secrets. */
  results?(view: AnyState): unknown;
  /** What only this player may know, if it isn't just their hand or `secret` entry. */
  own?(state: AnyState, player: PlayerId): unknown;
}

/** A spectator. */
const NOBODY: PlayerId = 0;

const ownSecret = ({ secret, hands, players }: AnyState, player: PlayerId): unknown =>
  secret ? secret[player] : hands?.[players.indexOf(player)];

/** Swaps two hidden cards or tiles. One that is known stays in its place. */
const cardsIn =
  (pilesOf: (state: AnyState) => unknown[][], knownIn = (_: AnyState): unknown => null) =>
  (state: AnyState, random: RulesRandom): GameState => {
    const next = cloneState(state);
    const known = canonicalJson(knownIn(state));
    const places = pilesOf(next).flatMap((pile) =>
      pile.flatMap((card, index) => (canonicalJson(card) === known ? [] : [{ pile, index }])),
    );
    const [one, other] = random.shuffled(places);
    if (!one || !other) return state;
    const card = one.pile[one.index];
    one.pile[one.index] = other.pile[other.index];
    other.pile[other.index] = card;
    return next;
  };

function swap<T>(list: T[], one: number | undefined, other: number | undefined): void {
  if (one === undefined || other === undefined) return;
  [list[one], list[other]] = [list[other]!, list[one]!];
}

const SECRETS: Record<string, Secret> = {
  balloon: { choices: ["stop"], results: ({ rounds }) => rounds },
  chaharbarg: { exchange: cardsIn(({ hands, deck }) => [...hands, deck]) },
  dominoes: {
    exchange: cardsIn(
      ({ secret, boneyard }) => [...Object.values<unknown[]>(secret), boneyard],
      ({ openingTile }) => openingTile,
    ),
    // A player who can neither play nor draw is skipped.
    results: ({ passed, turn }) => [passed, turn],
  },
  duel2048: {
    choices: ["slide"],
    results: ({ racers }) => racers,
    exchange: (state) => ({ ...state, spawnTokens: state.spawnTokens.toReversed() }),
  },
  fleetduel: { choices: ["deploy"], results: ({ lastShot }) => lastShot },
  haftkhabis: {
    exchange: cardsIn(({ secret, deck }) => [...Object.values<unknown[]>(secret), deck]),
    // A player who draws a playable card may still play it.
    results: ({ phase }) => phase,
  },
  hokm: { exchange: cardsIn(({ hands, deck }) => [...hands, deck]) },
  math24: {
    choices: ["answer", "pass"],
    results: ({ lastRound, numbers }) => [lastRound, numbers],
    exchange(state, { intBetween }) {
      const next = cloneState(state);
      if (state.round < state.deck.length) {
        swap(next.deck, intBetween(state.round, state.deck.length - 1), state.deck.length - 1);
      }
      return next;
    },
  },
  memorymatch: {
    results: ({ cards }) => cards,
    exchange(state, random) {
      const next = cloneState(state);
      const isDown = (index: number) => ![...state.matched, ...state.open].includes(index);
      const [one, other] = random.shuffled(Object.keys(state.deck).map(Number).filter(isDown));
      swap(next.deck, one, other);
      return next;
    },
  },
  minesweeper: {
    choices: ["reveal", "toggle_flag"],
    results: ({ racers }) => racers,
    // All players clear the same minefield.
    own: ({ secret, minefield }, player) => [secret[player], minefield],
    exchange(state, random) {
      const seen = Object.values<AnyState>(state.secret).flatMap((own) => [
        ...own.revealed,
        ...own.detonated,
      ]);
      const cells = Array.from({ length: state.size ** 2 }, (_, cell) => cell);
      const isFree = (cell: number) => !seen.includes(cell) && !state.minefield.includes(cell);
      const [mine] = random.shuffled(
        state.minefield.filter((cell: number) => !seen.includes(cell)),
      );
      const [free] = random.shuffled(cells.filter(isFree));
      if (mine === undefined || free === undefined) return state;
      const minefield = state.minefield.with(state.minefield.indexOf(mine), free);
      return { ...state, minefield: minefield.sort((a: number, b: number) => a - b) };
    },
  },
  monopoly: {
    // A trade is private to its two players while it's being prepared, and the order of the cards
    // is hidden.
    choices: ["tradeDeed", "tradeCard", "tradeCash", "tradeRedeem"],
    results: ({ receipts, phase }) => [receipts, phase],
    own({ trade, phase }, player) {
      const sees =
        trade?.sender === player || (phase === "tradeReply" && trade?.recipient === player);
      return sees ? trade : null;
    },
    exchange(state, random) {
      const next = cloneState(state);
      const pile = next.deck[random.oneOf(["news", "fund"])];
      swap(pile, random.below(pile.length), random.below(pile.length));
      return next;
    },
  },
  rps: { choices: ["choose"], results: ({ lastRound }) => lastRound },
  tilepairs: { choices: ["pair"], results: ({ racers }) => racers },
};

const hiding = Object.keys(deviceLoaders).filter((id) => DEVICE_PROFILES[id]?.hiddenInformation);

it("covers the secrets of every game", () => {
  expect(Object.keys(SECRETS).sort()).toEqual(hiding.sort());
});

const COMPARISONS = 150;
const MAX_STEPS = 20_000;
const MOVE_MS = 900;
const MAX_TRIES = 20;

describe.each(hiding)("%s", (gameId) => {
  const viewers = DEVICE_PROFILES[gameId]!.botSeatCounts.flatMap((seats) =>
    Array.from({ length: seats + 1 }, (_, viewer) => [seats, viewer] as const),
  );
  it.each(viewers)(
    "the view doesn't depend on hidden information, with %i seats, for player %i",
    async (seats, viewer) => {
      const { default: rules } = await deviceLoaders[gameId]!();
      let compared = 0;
      let steps = 0;
      for (let seed = 1; compared < COMPARISONS && steps < MAX_STEPS; seed++) {
        const pair = openPair(rules, SECRETS[gameId]!, seats, viewer, seed);
        while (pair.step()) {
          steps += 1;
          if (!pair.differs()) continue;
          compared += 1;
          const [view, other] = pair.views();
          if (JSON.stringify(view) === JSON.stringify(other)) continue;
          expect(other).toEqual(view);
          expect(JSON.stringify(other)).toBe(JSON.stringify(view));
        }
      }
      expect(compared).toBeGreaterThanOrEqual(COMPARISONS);
    },
  );
});

/** A random game and its double, which gets the same moves except for secret ones. */
function openPair(rules: GameRules, secret: Secret, seats: number, viewer: PlayerId, seed: number) {
  const { random } = streamOf(seed);
  const players = Array.from({ length: seats }, (_, seat): PlayerId => seat + 1);
  const { timedPhases } = rules;
  let now = Date.UTC(2025, 0, 1);
  let state = rules.initialState(players, {}, random);
  if (timedPhases) state = timedPhases.initializeClock(state, now);
  let double = renewed();

  function renewed(): GameState {
    for (let tries = 0; secret.exchange && tries < MAX_TRIES; tries++) {
      const next = secret.exchange(state, random);
      if (ownIn(next) === ownIn(state)) return next;
    }
    return state;
  }

  function ownIn(each: GameState): string {
    if (viewer === NOBODY) return "";
    return canonicalJson((secret.own ?? ownSecret)(each, viewer) ?? null);
  }

  /** Plays the move in the double. Returns null if it isn't possible there. */
  function mirrored(player: PlayerId, move: GameMove, chance: number): GameState | null {
    const { choices = [] } = secret;
    const domain = rules.legalActions(double, player);
    const another = actionCount(domain) > 0 ? anyMove(domain, random) : move;
    const isSecret = [move, another].every(({ type }) => choices.includes(type));
    const own = isSecret && player !== viewer ? another : move;
    const answer = applySeatAction(rules, double, streamOf(chance), player, own, now);
    return answer.outcome === "applied" ? answer.state : null;
  }

  function act(player: PlayerId): void {
    const move = anyMove(rules.legalActions(state, player), random);
    const chance = random.intBetween(1, 1e9);
    now = Math.max(now + MOVE_MS, rules.actionNotBeforeMs?.(state, player) ?? 0);
    const answer = applySeatAction(rules, state, streamOf(chance), player, move, now);
    if (answer.outcome !== "applied") return;
    const next = mirrored(player, move, chance);
    state = answer.state;
    double = next ?? state;
  }

  function passPhase(closesAtMs: number): void {
    const chance = random.intBetween(1, 1e9);
    now = closesAtMs;
    [state, double] = [state, double].map((each) =>
      timedPhases!.advancePhase(each, now, streamOf(chance).random),
    ) as [GameState, GameState];
  }

  const viewOf = (each: GameState) =>
    viewer === NOBODY ? publicView(rules, each) : viewFor(rules, each, viewer);
  const views = () => [viewOf(state), viewOf(double)] as const;
  const resultsOf = (view: GameState) => canonicalJson(secret.results?.(view) ?? null);
  const differs = () => canonicalJson(state) !== canonicalJson(double);

  return {
    views,
    differs,
    /** Returns false once the game is over. */
    step(): boolean {
      const free = rules
        .currentActors(state)
        .filter((player) => actionCount(rules.legalActions(state, player)) > 0);
      const closesAtMs = timedPhases?.phaseDeadline(state)?.closesAtMs;
      if (closesAtMs !== undefined && (free.length === 0 || now + MOVE_MS >= closesAtMs)) {
        passPhase(closesAtMs);
      } else act(random.oneOf(free));
      if ([state, double].some((each) => rules.checkResult(each).finished)) return false;
      const [view, other] = views();
      // Start again with a new double if a public result has told the games apart, or if they have
      // become equal.
      const areDistinguishable =
        resultsOf(view) !== resultsOf(other) || ownIn(state) !== ownIn(double);
      if (areDistinguishable || !differs()) double = renewed();
      return true;
    },
  };
}

function streamOf(seed: number) {
  return openRandomStream({ algorithm: "xoshiro128**", words: [seed, 2, 3, 4] });
}

/*
 * Turns an action in any game into the events that a match's timeline shows. `happeningsOf` finds
 * a row by game id and action type, evaluates it if it is a function, and brings the result into
 * one form, a list of happenings. The row functions never see the move itself. They read its
 * effect from what the rules leave in the position, such as `lastMove` or `lastRoll`, so the
 * position passed in must be the one right after that action. `history.ts` calls this for the deal
 * and for moves, and adds the seat, turn and time.
 */
import type { BackgammonState } from "../../src/games/backgammon/state";
import {
  type CardCode,
  rankLabel,
  rankOf,
  SUIT_SYMBOLS,
  suitOf,
} from "../../src/games/cards/identity";
import type { ChaharBargState } from "../../src/games/chaharbarg/rules";
import type { CheckersState } from "../../src/games/checkers/rules";
import type { ChessState } from "../../src/games/chess/state";
import type { CornersState } from "../../src/games/corners/rules";
import type { DiceScoreState } from "../../src/games/dicescore/state";
import type { DominoesState } from "../../src/games/dominoes/rules";
import type { DotsBoxesState } from "../../src/games/dotsboxes/rules";
import type { FleetState } from "../../src/games/fleetduel/rules";
import type { FourInARowState } from "../../src/games/fourinarow/rules";
import type { HaftKhabisState } from "../../src/games/haftkhabis/rules";
import type { HokmState } from "../../src/games/hokm/rules";
import type { LudoState } from "../../src/games/ludo/rules";
import type { Math24State } from "../../src/games/math24/rules";
import type { MemoryMatchState } from "../../src/games/memorymatch/board";
import type { ActionType, PropertyState } from "../../src/games/monopoly/state";
import type { OthelloState } from "../../src/games/othello/rules";
import type { PoolState } from "../../src/games/pool/state";
import type { RpsState } from "../../src/games/rps/rules";
import type { SnakesLaddersState } from "../../src/games/snakesladders/rules";
import type { SnookerState } from "../../src/games/snooker/state";
import type { SudokuState } from "../../src/games/sudoku/state";
import type { TicTacToeState } from "../../src/games/tictactoe/rules";
import type { TowersState } from "../../src/games/towers/rules";
import type { ZedadState } from "../../src/games/zedad/rules";
import type { GameState, PlayerId } from "../../src/runtime/rules/state";

/** An event of a match: the text `events.<name>` and the values that it needs. */
export interface Happening {
  /**
   * Becomes the event's type and, after `events.`, its presentation key. It is also what `write`
   * compares to find repeated events.
   */
  name: string;
  values?: Readonly<Record<string, unknown>>;
  /** The player who did it, if not the one who moved. */
  by?: PlayerId;
  /** Shown only to the player who did it, and once per turn. */
  own?: true;
}

/**
 * Describes a move, or with the type `deal` the start of a game. Uses only the public view of the
 * position, so the text can't reveal secrets.
 */
export function happeningsOf(gameId: string, type: string, after: GameState): Happening[] {
  // The game's own row wins, then the default for the type, then a neutral text. In `morris`,
  // `place` has its own row, `move` falls back to `MOVED`, and a type found in neither table gives
  // `PLAYED`. An empty list isn't nullish, so a row of `[]` stops the search and keeps the action
  // silent.
  const row = rows[gameId]?.[type] ?? COMMON[type] ?? PLAYED;
  const description = typeof row === "function" ? row(after) : row;
  // A single description and a list both end up as a flat list here: `"a"` gives one happening,
  // `["a", "b"]` gives two in that order, and `[]` gives none.
  return [description].flat().map((each) => (typeof each === "string" ? { name: each } : each));
}

type Description = string | Happening | readonly (string | Happening)[];
/**
 * A function is needed only where the text or its values depend on the position.
 */
type Row<State> = Description | ((position: State) => Description);

const PLAYED = "action.choice_committed";
const MOVED = "action.piece_moved";
const PLACED = "action.piece_placed";

/** Defaults for all games. */
const COMMON: Readonly<Record<string, Description>> = {
  deal: [],
  move: MOVED,
  place: PLACED,
  timeout: [],
};

/**
 * Keyed by game id, then by action type. A game that is absent here, or lacks a type, still gets
 * events through the fallbacks in `happeningsOf`.
 */
const rows: Readonly<Record<string, Readonly<Record<string, Row<GameState>>>>> = {
  backgammon: game<BackgammonState>({
    deal: ({ openingRoll: { rolls } }) => ({ name: "dice.opening", values: { rolls } }),
    // `dice` can be empty once the roll has been handled, so the last roll stands in for it.
    roll: ({ dice, lastRoll }) => ({
      name: "dice.rolledPair",
      values: { roll: { dice: dice ?? lastRoll?.dice } },
    }),
    // Bearing off is tested first because `to` is then the word "off" and not a point. A hit
    // replaces the plain text, so each move gives one event. The count is the number on the die
    // used.
    move({ lastMove }) {
      const { die, to, hit } = lastMove!.move;
      if (to === "off") return "backgammon.borne_off";
      if (hit) return "backgammon.checker_hit";
      return { name: "backgammon.checker_moved", values: { count: die } };
    },
    double: "backgammon.cube_offered",
    take: "backgammon.cube_taken",
    drop: "backgammon.cube_dropped",
  }),
  buttonfootball: { flick: MOVED },
  chaharbarg: game<ChaharBargState>({
    // An empty `capture` means that the card was only laid down, and the text names just the card.
    // Otherwise the count is the length of `capture`.
    play({ lastMove }) {
      const { card, capture } = lastMove!;
      if (capture.length === 0) return played(card);
      const values = { card: cardFace(card), count: capture.length };
      return { name: "chaharbarg.cards_taken", values };
    },
    claim: "chaharbarg.score_claimed",
  }),
  checkers: game<CheckersState>({
    move: ({ lastMove }) => {
      const count = lastMove!.captures.length;
      return count > 0 ? { name: "checkers.pieces_taken", values: { count } } : MOVED;
    },
  }),
  chess: game<ChessState>({
    move({ lastMove }) {
      const { from, to } = lastMove!;
      return { name: MOVED, values: { from, to } };
    },
  }),
  corners: game<CornersState>({
    place: ({ lastMove }) => ({
      name: "corners.piece_placed",
      values: { count: lastMove!.cells.length },
    }),
  }),
  dicescore: game<DiceScoreState>({
    roll: ({ lastRoll }) => ({
      name: "dice.rolledList",
      values: { roll: { dice: lastRoll!.dice } },
    }),
    score: "dicescore.category_scored",
  }),
  dominoes: game<DominoesState>({
    // The type check narrows `lastMove` to the variant that has a tile. For anything else the tile
    // is an empty list.
    place({ lastMove }) {
      const tile = lastMove?.type === "place" ? lastMove.tile : [];
      return { name: "dominoes.tile_placed", values: { tile } };
    },
    draw: "dominoes.tile_drawn",
  }),
  dotsboxes: game<DotsBoxesState>({
    line: ({ lastClosed: { length: count } }) =>
      count > 0 ? { name: "dotsboxes.boxes_closed", values: { count } } : "dotsboxes.line_drawn",
  }),
  duel2048: {
    deal: "duel2048.sequence_sealed",
    slide: { name: "duel2048.tiles_slid", own: true },
  },
  fleetduel: game<FleetState>({
    deploy: "fleetduel.ship_placed",
    // Sinking is tested before hitting, so a shot that sinks a ship is reported as that alone. The
    // comparison with null matters if `sunk` can be 0, which would otherwise read as false.
    fire({ lastShot }) {
      if (lastShot!.sunk !== null) return "fleetduel.ship_sunk";
      return lastShot!.hit ? "fleetduel.ship_hit" : "fleetduel.shot_missed";
    },
  }),
  fourinarow: game<FourInARowState>({
    // Columns count from 0 in the state and from 1 in the text, so column 0 is shown as 1.
    drop: ({ lastMove }) => ({
      name: "fourinarow.piece_dropped",
      values: { column: lastMove!.column + 1 },
    }),
  }),
  haftkhabis: game<HaftKhabisState>({
    play: ({ lastMove }) => (lastMove?.type === "play" ? played(lastMove.card) : PLAYED),
    draw: "haftkhabis.cards_drawn",
    pass: "haftkhabis.turn_passed",
    catch_last_card: "haftkhabis.last_card_caught",
  }),
  hokm: game<HokmState>({
    trump: "hokm.trump_selected",
    // The card just laid isn't always in `trick`: once a trick is complete it can be found in
    // `lastTrick`, and after the end of a hand in `lastHand.finalTrick`. The first of these that
    // has any plays is the current one, and its last play is the card. The order matters, because
    // an older trick may still be present while a new one is being played.
    play({ trick, lastTrick, lastHand }) {
      const laid = [trick, lastTrick, lastHand?.finalTrick].find((each) => each?.plays.length);
      return played(laid!.plays.at(-1)!.card);
    },
  }),
  ludo: game<LudoState>({ roll: ({ lastRoll }) => rolled(lastRoll) }),
  match3: { swap: "match3.gems_swapped" },
  math24: game<Math24State>({
    deal: "math24.hand_dealt",
    // While any submission is still held, the round is open and only the fact of an answer is
    // told. Once none is left, `lastRound` describes the round that just closed. If player 2 was
    // first to be correct there, a second event is credited to player 2 through `by`, even if
    // player 1 gave the final answer.
    answer({ submitted, lastRound }) {
      const given = "math24.answer_given";
      if (Object.values(submitted).some(Boolean) || !lastRound?.firstCorrect) return given;
      return [given, { name: "math24.solved_first", by: lastRound.firstCorrect }];
    },
    pass: "math24.round_passed",
  }),
  memorymatch: game<MemoryMatchState>({
    flip: ({ lastMove }) =>
      lastMove?.matched ? "memorymatch.pair_found" : "memorymatch.card_flipped",
  }),
  minesweeper: {
    deal: "minesweeper.minefield_sealed",
    ready: "minesweeper.player_ready",
    reveal: { name: "minesweeper.cell_selected", own: true },
    toggle_flag: { name: "minesweeper.flag_toggled", own: true },
    recover: "minesweeper.recovery_completed",
  },
  monopoly: game<PropertyState>({
    // The `satisfies` at the end of this table makes the compiler demand a row for every action
    // type except resigning, for which `recordAction` writes its own event.
    roll: ({ dice }) => ({ name: "dice.rolledPair", values: { roll: { dice } } }),
    draftReturn: "monopoly.draft_return",
    endTurn: "monopoly.end_turn",
    jailPay: "monopoly.jail_pay",
    jailCard: "monopoly.jail_card",
    buy: "monopoly.buy",
    decline: "monopoly.decline",
    bid: "monopoly.bid",
    pass: "monopoly.pass",
    claim: "monopoly.claim",
    skipClaim: "monopoly.skip_claim",
    build: "monopoly.build",
    sell: "monopoly.sell",
    sellGroup: "monopoly.sell_group",
    mortgage: "monopoly.mortgage",
    redeem: "monopoly.redeem",
    bankStart: "monopoly.bank_start",
    bankUndo: "monopoly.bank_undo",
    bankCancel: "monopoly.bank_cancel",
    bankCommit: "monopoly.bank_order_settled",
    payDebt: "monopoly.pay_debt",
    bankrupt: "monopoly.bankrupt",
    tradeAccept: "monopoly.trade_accept",
    // Trades stay between the two players until they are accepted.
    tradeStart: [],
    tradeDeed: [],
    tradeCard: [],
    tradeCash: [],
    tradeCashEdit: [],
    tradeRedeem: [],
    tradeSend: [],
    tradeCancel: [],
    tradeReject: [],
    tradeCounter: [],
  } satisfies Record<Exclude<ActionType, "resign">, Row<PropertyState>>),
  morris: { place: "morris.piece_placed", remove: "morris.piece_removed" },
  othello: game<OthelloState>({
    move: ({ lastFlipped }) => ({
      name: "othello.discs_flipped",
      values: { count: lastFlipped.length },
    }),
  }),
  pool: game<PoolState>({
    place: "pool.cue_placed",
    // What follows the shot outranks what was potted, so a shot that pots two balls but leads to
    // `ball_in_hand` is told only as a foul. Entries with id 0 don't count: pots with the ids 0, 3
    // and 5 give a count of 2. With the reason `break_eight`, the potted text is used whatever the
    // count is.
    shot({ lastShot }) {
      const { reason, next, pots } = lastShot!;
      const count = pots.filter(([id]) => id !== 0).length;
      if (next === "win") return "pool.eight_potted";
      if (next === "lose") return "pool.eight_lost";
      if (next === "rerack") return "pool.balls_racked";
      if (next === "ball_in_hand") return "pool.foul_made";
      if (reason === "break_eight" || count > 0)
        return { name: "pool.balls_potted", values: { count } };
      return "pool.nothing_potted";
    },
  }),
  quoridor: { wall: "quoridor.wall_placed" },
  rps: game<RpsState>({
    // While a choice is pending, the neutral text tells that somebody chose, but not what. When
    // none is pending, the round has been settled and `lastRound` holds the choices, which are
    // told as one event per player, each credited through `by`.
    choose({ players, chosen, lastRound }) {
      if (players.some((player) => chosen[player])) return PLAYED;
      return players.map((by) => ({ name: `rps.${lastRound!.choices[by]}`, by }));
    },
  }),
  snakesladders: game<SnakesLaddersState>({
    // A move along a link gives two events, first the roll and then the link, whose text is named
    // after the transition.
    roll({ lastRoll, lastMove }) {
      const link = lastMove?.transition;
      return link ? [rolled(lastRoll), `snakesladders.${link}`] : rolled(lastRoll);
    },
  }),
  snooker: game<SnookerState>({
    place: "snooker.cue_placed",
    choice: "snooker.choice_made",
    // The order decides which text a shot gets: a stalemate first, then a penalty, then points. A
    // shot with both a penalty and points is told only as a foul, with the penalty as its count.
    shot({ lastShot }) {
      const { reason, points, penalty } = lastShot!;
      if (reason === "stalemate") return "snooker.balls_set_up";
      if (penalty > 0) return { name: "snooker.foul_made", values: { count: penalty } };
      if (points > 0) return { name: "snooker.points_scored", values: { count: points } };
      return "snooker.nothing_potted";
    },
  }),
  sudoku: game<SudokuState>({
    deal: ({ emptyCount: toFill }) => ({ name: "sudoku.puzzle_dealt", values: { toFill } }),
    // The digit is part of the event whether it was correct or not; only the name differs.
    fill({ lastMove }) {
      const { digit, correct } = lastMove!;
      return { name: correct ? "sudoku.digit_placed" : "sudoku.digit_missed", values: { digit } };
    },
  }),
  tictactoe: game<TicTacToeState>({
    // Rows and columns count from 0 in the state and from 1 in the text: row 1, column 1 becomes 2
    // and 2.
    move({ lastMove }) {
      const { row, col } = lastMove!;
      return { name: "tictactoe.square_taken", values: { row: row + 1, col: col + 1 } };
    },
  }),
  tilepairs: {
    deal: "tilepairs.board_generated",
    pair: { name: "tilepairs.pair_removed", own: true },
    hint: { name: "tilepairs.hint_requested", own: true },
  },
  towers: game<TowersState>({ place: ({ lastMove }) => `towers.${lastMove!.kind}` }),
  wobblytower: { drop: PLACED },
  zedad: game<ZedadState>({
    place: ({ lastMove }) =>
      lastMove!.claimedGardens.length > 0 ? "zedad.garden_reached" : "zedad.piece_placed",
  }),
};

/** Types the rows with the state of their game. */
function game<State extends GameState>(actions: Record<string, Row<State>>) {
  // The cast has no effect at run time. It hides which state a row expects, so the type argument
  // must match the game id under which the table stands.
  return actions as Record<string, Row<GameState>>;
}

function played(card: CardCode): Happening {
  return { name: "action.card_played", values: { card: cardFace(card) } };
}

function rolled(roll: number | null): Happening {
  return { name: "dice.rolled", values: { roll } };
}

/** Rank and suit, the same in every language. */
function cardFace(card: CardCode): string {
  return rankLabel(rankOf(card)) + SUIT_SYMBOLS[suitOf(card)];
}

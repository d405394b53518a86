import type { GameHost, TableOutcome } from "../contract";
import type { GameState, PlayerId } from "../rules/state";
import type { Winner } from "./outcome";

/** What a table shows itself if there is no shell. Loaded only then. */
export interface StandaloneTable {
  /** The dock for games without one: whose turn it is, and a hint. */
  dock: string;
  frame(host: GameHost): StandaloneFrame;
  /** Returns true if the click was on the resign button. */
  resignClick(target: Element, enabled: boolean): boolean;
  /** Shows a problem with the drawing, the connection or a player. */
  renderStatus(): void;
  /** Markup of a seat's picture: its player's mark, or its number. */
  avatar(seat: number): string;
  seatCard(
    seat: number,
    playerId: PlayerId,
    active: boolean,
    withTimer: boolean,
    detail: string,
  ): HTMLElement;
  renderCards(
    players: readonly PlayerId[],
    active: PlayerId | null,
    withTimer: boolean,
    detail: (player: PlayerId) => string,
  ): void;
  /** Updates cards and dock from the game's presentation. */
  renderSurroundings(state: GameState): void;
  /**
   * Opens the results, or closes them if there is no ranking. Returns true if they have just
   * opened.
   */
  renderResults(
    ranking: readonly PlayerId[] | null | undefined,
    subtitle: string,
    options: ResultOptions,
  ): boolean;
  /** The same for a game with one winner or a draw. Closes the results if `winner` is null. */
  renderOutcome(
    winner: Winner | null,
    players: readonly PlayerId[],
    subtitle?: string,
    options?: ResultOptions,
  ): boolean;
  outcomeHeading(winner: Winner, players: readonly PlayerId[]): string;
  renderEnd(outcome: TableOutcome | null): void;
}

/** The elements around toast, board, dock and notices. */
export interface StandaloneFrame {
  top: HTMLElement;
  banner: HTMLElement;
  /** Null unless `hasBottomRow` is set. */
  bottom: HTMLElement | null;
  navigation: HTMLElement;
  results: HTMLElement;
}

export interface ResultOptions {
  heading?: string;
  draw?: boolean;
  seatOf?: (player: PlayerId) => number;
  medal?: (player: PlayerId, seat: number) => { className?: string; html?: string; text?: string };
  place?: (player: PlayerId, index: number) => string;
}

import type { GameHost, TableOutcome } from "../contract";
import type { GameState, PlayerId } from "../rules/state";
import type { Winner } from "./outcome";

/** What a table draws itself where no shell stands around it. Only such a host's table fetches it. */
export interface StandaloneTable {
  /** For games without a dock of their own: whose turn it is, and what they may do. */
  dock: string;
  frame(host: GameHost): StandaloneFrame;
  /** Resigns where the click was for that; answers whether it was. */
  resignClick(target: Element, enabled: boolean): boolean;
  /** Says what is wrong: with the picture, the connection or a player. */
  renderStatus(): void;
  /** The markup of a seat's face: the mark that its player has, or its number. */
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
  /** Fills cards and dock from the game's presentation. */
  renderSurroundings(state: GameState): void;
  /** Opens the results, or closes them when there is no ranking; answers whether they have just opened. */
  renderResults(
    ranking: readonly PlayerId[] | null | undefined,
    subtitle: string,
    options: ResultOptions,
  ): boolean;
  /** The same for a game that one player won or nobody did; closes them without a winner. */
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
  /** Only of games with more than two seats. */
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

import type { GameHost } from "../contract";
import type { GameState, PlayerId } from "../rules/state";

/** What a table draws itself where no shell stands around it. Only such a host's table fetches it. */
export interface StandaloneDress {
  /** The dock of such a table, for `dockHtml`: score, title and hint. */
  dock: string;
  frame(host: GameHost): StandaloneFrame;
  /** Says what is wrong: with the picture, the connection or a player. */
  renderStatus(): void;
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
  renderSurroundings(state: GameState, parts: StandaloneParts): void;
  resultsCard(ranking: readonly PlayerId[], subtitle: string, options: ResultOptions): HTMLElement;
}

/** The elements between which toast, board, dock and notices stand. */
export interface StandaloneFrame {
  top: HTMLElement;
  banner: HTMLElement;
  /** Only of games with more than two seats. */
  bottom: HTMLElement | null;
  navigation: HTMLElement;
  results: HTMLElement;
}

/** What a game says there beyond its presentation. */
export interface StandaloneParts {
  /** Markup of the score line. */
  score?: string;
  /** What the player on turn may do. */
  hint?: string;
  results?: ResultOptions;
}

export interface ResultOptions {
  heading?: string;
  draw?: boolean;
  seatOf?: (player: PlayerId) => number;
  medal?: (player: PlayerId, seat: number) => { className?: string; html?: string; text?: string };
  place?: (player: PlayerId, index: number) => string;
}

import "../layers/layers.css";
import "../styles/dock.css";
import "./standalone.css";
import type { StandaloneTable } from "../standaloneTable";
import type { Table } from "../table";
import { standaloneFrame } from "./frame";
import { renderStatus } from "./presenceBanner";
import { resignClick } from "./resignClick";
import { outcomeHeading, renderEnd, renderOutcome, renderResults } from "./results";
import { avatar, renderCards, seatCard } from "./seatCards";
import { renderSurroundings, STANDALONE_DOCK } from "./surroundings";

/**
 * Seats, banner, navigation and results of a table without a shell. The application itself has no
 * such table; this is for hosts that mount one with `chrome: "none"`.
 */
export function tableAlone(table: Table): StandaloneTable {
  return {
    dock: STANDALONE_DOCK,
    frame: (host) => standaloneFrame(table, host),
    resignClick: resignClick(table),
    renderStatus: () => renderStatus(table),
    avatar: (seat) => avatar(table, seat),
    seatCard: (...seat) => seatCard(table, ...seat),
    renderCards: (...cards) => renderCards(table, ...cards),
    renderSurroundings: (state) => renderSurroundings(table, state),
    renderResults: (...result) => renderResults(table, ...result),
    renderOutcome: (...outcome) => renderOutcome(table, ...outcome),
    outcomeHeading: (...outcome) => outcomeHeading(table, ...outcome),
    renderEnd: (outcome) => renderEnd(table, outcome),
  };
}

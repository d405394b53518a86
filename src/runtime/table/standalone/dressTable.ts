import type { StandaloneDress } from "../dress";
import { DOCK_STYLES } from "../styles/dockStyles";
import type { Table } from "../table";
import { standaloneFrame } from "./frame";
import { renderStatus } from "./presenceBanner";
import { resultsCard } from "./resultsCard";
import { renderCards, seatCard } from "./seatCards";
import { STANDALONE_STYLES } from "./standaloneStyles";
import { renderSurroundings, STANDALONE_DOCK } from "./surroundings";

/** Dresses a table for standing alone, with seats, banner, navigation and results of its own. */
export function dressTable(table: Table): StandaloneDress {
  return {
    styles: DOCK_STYLES + STANDALONE_STYLES,
    dock: STANDALONE_DOCK,
    frame: (host) => standaloneFrame(table, host),
    renderStatus: () => renderStatus(table),
    seatCard: (...seat) => seatCard(table, ...seat),
    renderCards: (...cards) => renderCards(table, ...cards),
    renderSurroundings: (...position) => renderSurroundings(table, ...position),
    resultsCard: (...result) => resultsCard(table, ...result),
  };
}

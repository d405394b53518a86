/*
 * Binds the functions of a standalone table to one `table`, so that callers pass just the
 * remaining arguments. The object keeps no state of its own: each call hands the same table on,
 * and the functions read its current values. Importing the module also loads the style sheets.
 */
import "../layers/layers.css";
import "../styles/dock.css";
import "./standalone.css";
import type { StandaloneDress } from "../dress";
import type { Table } from "../table";
import { standaloneFrame } from "./frame";
import { renderStatus } from "./presenceBanner";
import { resultsCard } from "./resultsCard";
import { renderCards, seatCard } from "./seatCards";
import { renderSurroundings, STANDALONE_DOCK } from "./surroundings";

/** Dresses a table for standing alone, with seats, banner, navigation and results of its own. */
export function dressTable(table: Table): StandaloneDress {
  return {
    dock: STANDALONE_DOCK,
    frame: (host) => standaloneFrame(table, host),
    renderStatus: () => renderStatus(table),
    seatCard: (...seat) => seatCard(table, ...seat),
    renderCards: (...cards) => renderCards(table, ...cards),
    renderSurroundings: (...position) => renderSurroundings(table, ...position),
    resultsCard: (...result) => resultsCard(table, ...result),
  };
}

import { openTableShots } from "../cue/tableShots";
import { snookerTable } from "./snookerTable";

/** The board and the rules must share this instance: see `TableShots`. */
export const snookerShots = openTableShots(snookerTable);

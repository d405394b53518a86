import { openTableShots } from "../cue/tableShots";
import { snookerTable } from "./snookerTable";

/** The board and the rules share it: see `TableShots`. */
export const snookerShots = openTableShots(snookerTable);

/*
 * Describes how the snooker table and its balls are drawn. The lines and spots come from the same
 * constants as the rules, so the marks on the cloth match the places where balls are put.
 */
import type { BallAppearance } from "../../cue/table/ballFace";
import type { TableLook } from "../../cue/table/look";
import { baulkLineY, colourSpots, dRadius, isRed, snookerTable } from "../snookerTable";

/**
 * Ids 1 to 6 are absent, because `snookerBall` gives reds their shared colour before it looks
 * here.
 */
const COLOURS: Readonly<Record<number, string>> = {
  0: "#f6efdd",
  7: "#f2c230",
  8: "#128a52",
  9: "#c08a58",
  10: "#2a5fd0",
  11: "#f08aa8",
  12: "#15171d",
};
const RED = "#d02a37";

/** The colours are enough to tell the balls apart, so none has a number. */
export const snookerBall = (id: number): BallAppearance => ({
  color: isRed(id) ? RED : COLOURS[id]!,
  marking: 0,
});

export const SNOOKER_LOOK: TableLook = {
  key: "snooker-table",
  table: snookerTable,
  finish: "walnut",
  cloth: "#1c8a62",
  line: baulkLineY,
  semicircle: dRadius,
  spots: Object.values(colourSpots),
  ball: snookerBall,
};

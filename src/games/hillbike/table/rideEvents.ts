import { type HillState, isRiding, LIGHT_TIMES, racePlace } from "../state";
import type { HillTable } from "./hillTable";

/*
 * Sounds, haptics and messages of a ride. The state counts events, so an event is detected by
 * comparing the counters with those of the previous frame.
 */

const PLACE_SECONDS = 1.2;
/**
 * The sound plays when this angle is still missing in a full turn, because a landing already counts
 * the turn then. In radians.
 */
const TURN_LEAD = 1.2;

interface Counts {
  takeoffs: number;
  landings: number;
  heavy: number;
  falls: number;
  passes: number;
  pops: number;
  stunts: number;
}

/** Values of the previous frame. */
export interface LastEvents {
  counts: Counts | null;
  phase: HillState["phase"] | null;
  lamps: number;
  turns: number;
  place: number;
}

export const createLastEvents = (): LastEvents => ({
  counts: null,
  phase: null,
  lamps: 0,
  turns: 0,
  // The last place, so that no message says "overtaken" when a saved race is opened.
  place: 3,
});

function countsOf({ passSeq, popSeq, bikes: [bike] }: HillState): Counts {
  return {
    takeoffs: bike.takeoffSeq,
    landings: bike.landingSeq,
    heavy: bike.heavySeq,
    falls: bike.crashes,
    passes: passSeq,
    pops: popSeq,
    stunts: bike.stuntSeq,
  };
}

export function reportEvents(table: HillTable, state: HillState, news: LastEvents): void {
  const counts = countsOf(state);
  if (news.counts) reportCounts(table, state, news.counts, counts);
  if (news.phase !== null && news.phase !== state.phase) reportPhase(table, state, news.phase);
  news.counts = counts;
  news.phase = state.phase;
  reportLamps(table, state, news);
  reportTurns(table, state, news);
  const place = racePlace(state);
  if (state.phase === "racing" && place > news.place) {
    table.say(table.text("ui.overtaken"), PLACE_SECONDS);
  }
  news.place = place;
}

function reportCounts(table: HillTable, state: HillState, before: Counts, now: Counts): void {
  const [bike] = state.bikes;
  const isNew = (name: keyof Counts) => now[name] > before[name];
  if (isNew("takeoffs") && bike.airborne > 0) table.cue("sfx-air");
  if (isNew("falls")) {
    table.cue("sfx-crash");
    table.explainFall(state);
    table.host?.haptic("medium");
  } else if (isNew("landings")) table.cue(isNew("heavy") ? "sfx-heavy" : "sfx-land");
  if (isNew("passes")) {
    table.cue("sfx-pass");
    table.say(table.text("ui.pass"), PLACE_SECONDS);
  }
  if (isNew("pops")) {
    table.cue("sfx-pop");
    table.showPop(state);
  }
  if (!isNew("stunts")) return;
  table.showStunt(state);
  const hasGained = bike.lastGain > 0;
  if (hasGained) table.cue("sfx-boost");
  if (bike.grade === 0 && (hasGained || bike.lastFlips !== 0)) {
    table.cue("sfx-clean");
    table.host?.haptic("light");
  }
}

function reportPhase(table: HillTable, state: HillState, before: HillState["phase"]): void {
  if (before === "lights" && state.phase === "racing") table.cue("sfx-start");
  if (state.phase !== "finished" || before !== "racing") return;
  const hasWon = racePlace(state) === 1;
  table.cue(hasWon ? "sfx-win" : "sfx-finish");
  table.host?.haptic(hasWon ? "success" : "medium");
}

function reportLamps(table: HillTable, { phase, clock }: HillState, news: LastEvents): void {
  const lit = phase === "lights" ? LIGHT_TIMES.filter((time) => clock >= time).length : 0;
  if (lit > news.lamps) table.cue("sfx-light");
  news.lamps = lit;
}

function reportTurns(table: HillTable, state: HillState, news: LastEvents): void {
  const [{ airborne, spin }] = state.bikes;
  const flies = isRiding(state) && airborne > 0;
  const turns = flies ? Math.floor((Math.abs(spin) + TURN_LEAD) / (2 * Math.PI)) : 0;
  if (turns > news.turns) table.cue("sfx-flip");
  news.turns = turns;
}

/*
 * Turns the differences between two states into spoken lines. The returned function keeps a copy
 * of the state from its previous call and compares it with the new one, so changes that cancel out
 * between two calls are not heard. Within a call, a new briefing comes first, then flipped
 * switches, then trains, then the latest event.
 */
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { railLevel } from "../levels";
import { outgoingRoads } from "../network";
import type { RailState } from "../state";
import {
  activeTrainsText,
  briefingWords,
  destinationNames,
  failureText,
  resultText,
  stopName,
  switchNumber,
} from "./words";

/**
 * Announces a run to screen readers: where trains go after leaving a depot or switch, and where a
 * changed switch leads.
 */
export function createVoice(table: BaseGameModule): (state: RailState) => void {
  // Null until the first call, which can speak a briefing but has nothing to compare for the rest.
  let lastState: RailState | null = null;
  const say = (key: string, values?: Record<string, string>) =>
    table.speak(table.text(`ui.${key}`, values));

  function announceSwitches({ level: id, switches }: RailState, before: RailState): void {
    const level = railLevel(id);
    for (const [each, setting] of Object.entries(switches)) {
      if (setting === before.switches[each]) continue;
      const target = stopName(table, level, outgoingRoads(level, each)[setting]!);
      say("switched", { number: switchNumber(table, level, each), target });
    }
  }

  function announceTrains({ level: id, trains }: RailState, before: RailState): void {
    const level = railLevel(id);
    for (const train of trains) {
      const road = level.edges.find((edge) => edge.id === train.edge);
      const last = before.trains.find((each) => each.id === train.id);
      // A train has passed a switch when the latch it had is gone or names another switch: "a"
      // before and none now means it passed "a".
      const passed = last?.latch?.switch;
      // Also true for a train that is still waiting. It stays silent only as long as its `edge`
      // matches no road.
      const hasLeftDepot = last?.status !== "active";
      if (!road || !(hasLeftDepot || (passed && passed !== train.latch?.switch))) continue;
      const values = {
        train: destinationNames(table, level, [train]),
        target: stopName(table, level, road),
      };
      if (hasLeftDepot) say("departed", values);
      else say("passed", { ...values, number: switchNumber(table, level, passed!) });
    }
  }

  function announceEvent(state: RailState): void {
    const { lastEvent, phase, tutorial, tutorialToggled, level: id } = state;
    const level = railLevel(id);
    if (tutorial && lastEvent === "pickup") return;
    // Switches and departures were already announced above.
    if (lastEvent !== "switch" && lastEvent !== "departure") say(`event.${lastEvent}`);
    if (tutorial && !tutorialToggled && phase === "running") say("tutorialHint");
    if (phase === "failure") table.speak(failureText(table, state, level));
    if (phase === "success" && !tutorial) table.speak(resultText(table, state));
    if (lastEvent !== "departure" && lastEvent !== "delivery") return;
    table.speak(activeTrainsText(table, state));
  }

  return (state) => {
    const before = lastState;
    // Copied, because the state object changes in place.
    lastState = structuredClone(state);
    // False on the first call, so that a briefing is spoken then too.
    const isSame = before?.phase === state.phase && before.level === state.level;
    if (state.phase === "briefing" && !isSame) {
      const { title, objective } = briefingWords(table, state);
      table.speak(title);
      table.speak(objective);
    }
    if (!before) return;
    // After a change of level or phase, differences are not moves by the player or the trains, so
    // they stay unspoken.
    if (state.phase === "running" && isSame) {
      announceSwitches(state, before);
      announceTrains(state, before);
    }
    if (state.lastEvent && state.eventSeq !== before.eventSeq) announceEvent(state);
  };
}

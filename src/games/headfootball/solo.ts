/*
 * Describes the football game to the solo runtime and creates its sessions: new, restored from a
 * save, or restarted. An unreadable save gives null instead of a new game.
 */
import type { SoloGame, SoloSession } from "@/runtime/solo/soloGame";
import client from "./package";
import { clearInputs } from "./physics";
import { readFootballState } from "./savedState";
import { FootballSession } from "./session";
import { createFootballState, FOOTBALL_ARENAS } from "./state";

function createFootballSession(saved?: unknown): SoloSession | null {
  if (saved === undefined) return FootballSession(createFootballState());
  const state = readFootballState(saved);
  if (!state) return null;
  state.character = "cat";
  // Keys held at the time of saving may no longer be held, so they are released.
  clearInputs(state, true);
  return FootballSession(state);
}

/** Keeps the records and the finished tutorial. */
function restartFootballSession(saved: unknown): SoloSession | null {
  const before = readFootballState(saved);
  if (!before) return null;
  const { seed, tutorialDone, records } = before;
  const arena = records.matches % FOOTBALL_ARENAS.length;
  const kept = { tutorialDone, records, arena };
  return FootballSession({ ...createFootballState(seed), ...kept });
}

/**
 * `begin` suits both kinds of player: "skip" ends the tutorial, and is ignored if "start" already
 * led to a match.
 */
const headFootballSolo: SoloGame = {
  gameId: "headfootball",
  layout: "immersive",
  version: 1,
  best: { order: "game" },
  client,
  createSession: createFootballSession,
  restartSession: restartFootballSession,
  begin: [{ type: "start" }, { type: "skip" }],
};

export default headFootballSolo;

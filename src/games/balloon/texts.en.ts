/*
 * Holds the English texts of the balloon game as one nested object. Code reaches a text by its
 * dotted path, such as `ui.burstAt`, and fills the placeholders in double braces with the values
 * it passes along.
 */
import { GAME_NAMES } from "@/runtime/gameNames";

/**
 * Read once when the module loads, and used both as the exported name and inside the title of the
 * rules, so the two can't differ.
 */
const name = GAME_NAMES.balloon!.en;

/**
 * Keys and placeholder names must match the callers: the round texts pass `n` for a number and
 * `name` for a player. The number for `safe`, `tooLate` and `burstAt` arrives formatted but
 * without a unit, so any unit has to be in the sentence. The limits in the guidance and rules,
 * such as three wins or 15 rounds, are plain words here and must be edited by hand if the game's
 * rules change.
 */
export default {
  name,
  ui: {
    guidance: {
      inflate: {
        short: "Start, then stop before the pop.",
        detail:
          "The first three seconds are safe. After that the balloon can pop at any moment. Stop to lock your time.",
      },
      score: {
        short: "The latest safe stop scores.",
        detail: "Both players share the same pop time. Stopping at or after the pop scores zero.",
      },
    },
    round: "Round {{n}}",
    start: "Start",
    stop: "Stop!",
    next: "Next round",
    locked: "Locked in",
    seconds: "seconds",
    stopped: "Stopped",
    popTime: "Pop time",
    burstAt: "Popped at {{n}} seconds",
    lastRound: "Last round popped at {{n}}",
    watching: "Secret picks",
    wait: "Waiting for your rival…",
    saving: "Waiting for the count…",
    tip: "Stop late, before the pop!",
    outOfTime: "Time ran out, so the balloon stopped here.",
    replay: "When will it pop…",
    risk: "It could pop any moment!",
    startSafe: "Safe for three seconds",
    safe: "{{n}} seconds",
    tooLate: "{{n}} · Popped!",
    bothPop: "Both popped! Tie",
    tied: "Same time, tied round",
    wonRound: "You won this round!",
    tookRound: "{{name}} won the round",
    history: "Rounds",
    close: "Close",
    finalScore: "{{a}} to {{b}}",
    over: "Match over",
    a11y: { board: "The balloon" },
    unit: { wins_one: "win", wins_other: "wins" },
    resign: "Concede the match",
    reason: {
      three_wins: "with three wins",
      limit: "after 15 rounds",
    },
    rules: {
      title: `How to play ${name}`,
      gotIt: "Got it. Let's play!",
      body: "Tap Start to inflate the balloon and Stop! to lock your time. The first three seconds are safe. It pops at the same random moment for both of you, between 3.01 and 7 seconds, and both stops are shown together. The latest stop before the pop wins a point. A stop at or after the pop scores zero, and so does waiting all seven seconds. Equal stops or two zeros tie the round. Three wins take the match; without them it is a draw after 15 rounds. Online and on one phone the first stop is recorded only when the count ends, so your rival learns nothing from it. If the table's clock runs out during a count, the balloon stops there; if you never started, the game picks for you.",
    },
  },
  errors: {
    already_chosen: "Your pick is locked — no take-backs",
    bad_stop: "Invalid stop. Try again.",
  },
};

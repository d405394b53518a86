export default {
  events: {
    match: {
      created: "Table created",
      seats_assigned: "Seats assigned",
      initial_player_selected: "Starting player chosen",
      started: "Match started",
      completed: "Match finished",
    },
    round: {
      started: "Round {{round, number}}",
    },
    turn: {
      scheduled: "Next turn scheduled",
      started: "Turn started",
    },
    dice: {
      requested: "Asked for a roll",
      rolled: "Rolled a {{roll, number}}",
      rolledPair: "Rolled {{roll.dice.0, number}} and {{roll.dice.1, number}}",
      opening: "Opening roll: {{rolls.0, number}} vs {{rolls.1, number}}",
      rolledList: "Rolled {{roll.dice, diceList}}",
    },
    action: {
      piece_moved: "Moved a piece",
      piece_placed: "Placed a piece",
      card_played: "Played {{card}}",
      choice_committed: "Made a choice",
      choice_revealed: "Choice revealed",
    },
    score: {
      changed: "Score changed",
    },
    player: {
      timed_out: "Ran out of time ({{strike, number}} of {{limit, number}})",
      auto_action: "Moved automatically",
      disconnected: "Lost connection",
      reconnected: "Came back",
      forfeited: "Forfeited",
    },
    phase: {
      advanced: "Next stage started",
      clock_rebased: "Clock adjusted",
    },
  },
};

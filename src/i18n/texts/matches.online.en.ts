export default {
  matches: {
    errors: {
      already_playing:
        "You have a game in progress. Finish it first, then start any game you like.",
      busy: "That game is busy right now. Try again in a moment.",
      queue_cooldown:
        "You left several games before they ended. You can search for a match again in {{time}}.",
      finished: "That game is already over.",
      forbidden: "You don’t have access to this game.",
      autoplay_seat:
        "Tarnivo is playing this match automatically on this account; you play from the next one.",
      forfeited_seat: "You forfeited this match — the table plays on without you.",
      move_too_large: "This move contains more data than allowed.",
      not_sent: "Your move wasn’t sent. Try again in a moment.",
      not_finished: "The game isn’t over yet.",
      not_watchable: "This game can’t be watched.",
      rematch_unavailable: "A rematch isn’t possible right now.",
      stale_round:
        "That choice was for the previous round. Check the current round and choose again.",
      stale_position: "The board changed. Check the updated position and try again.",
      turn_expired: "Time ran out on this turn — your move arrived too late.",
      state_unavailable: "The game state isn’t available. Try again in a moment.",
      device_seats: "The submitted result does not match this bot table’s players.",
      device_rankings: "The finishing order does not match the table's seats.",
      device_tiers: "The result groups do not match the number of players at the table.",
      local_unsupported: "This game does not support a shared-device table.",
    },
  },
};

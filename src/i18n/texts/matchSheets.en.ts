export default {
  match: {
    guidance: {
      ack: "Back to game",
      clock: "The clock is running",
      modes: {
        auto: "A short tip appears when you pause to think.",
        manual: "Tap Tip whenever you need help.",
        off: "Hides the Tip button. You can still open the full game guide.",
      },
    },
    backToMatch: "Back to your match",
    assetsFailed: "This game's files didn't load. Reload the app to get the latest version.",
    playAgain: "Play again",
    thinking: "Thinking…",
    backToHub: "Game page",
    backHome: "Back home",
    surrender: {
      title: "Concede this match?",
      body: "This cannot be undone.",
      keepPlaying: "Keep playing",
      confirm: "Concede",
      action: "Concede the match",
      consequence: {
        duel: "The match ends now in your opponent's favour.",
        field:
          "You step out and take last place; if other players remain, the game carries on without you.",
        team: "Your team concedes the match — your partner loses with you.",
      },
    },
    result: {
      draw: "This match is a draw",
      youWin: "You won the match",
      youLose: "You lost the match",
      winner: "{{name}} wins the match",
      winners: "{{names}} win the match",
      nameJoin: " and ",
      viewBoard: "View final board",
      showResults: "Show results",
      casual: "Friendly matches don’t change your rating or XP.",
      teamWin: "Your team won",
      teamLose: "Your team lost",
      placedN: "You finished #{{n}}",
      withPartners: "You and {{names}}",
      placeLabel: "Place {{n}}",
      drawRow: "Draw",
      left: "Left",
      toHub: "Game page",
      changeGame: "Change game",
      rating: "Rating",
      ratingChange: "From {{before}} to {{after}}",
      reason: {
        timeout: "Ended after three missed turns",
      },
      placed: {
        "2": "You came second",
        "3": "You came third",
        "4": "You came fourth",
      },
      mode: {
        ranked: "Ranked",
        friendly: "Friendly",
        bot: "With a bot",
        local: "Same device",
        watch: "Watching",
      },
    },
    settings: {
      sound: "Sound effects",
      volume: "Volume",
      haptics: "Haptics",
      botChatter: "Bot messages",
    },
    menu: {
      timeline: "Step back through this match's moves.",
      leave: "Leave the table",
      leaveContinues:
        "The match keeps going and your turn clock keeps running; you can come back from the game page.",
      leaveEnds: "This table isn't kept; next time starts a fresh game.",
    },
  },
  device: {
    description:
      "This game runs entirely on this device and works offline once its files are ready. Its result earns no points, rank or rewards.",
    localDescription:
      "This game runs entirely on this device as you pass it between players, and works offline once its files are ready. Its result earns no points, rank or rewards.",
    saved: "This game is saved on this device, so you can come back to it.",
    offline: {
      checking: "Checking whether this game can run offline…",
      ready: "This game is ready to play offline.",
      missing: "Not prepared for offline play yet; it prepares itself while you're online.",
    },
    guest: {
      notCounted: "This game does not affect your rank or award rewards.",
      signUp: "Sign in",
    },
  },
  settings: {
    appearance: {
      guidance: "In-game help",
      guidanceDescription: "Automatic shows a short tip if you pause to think.",
      options: {
        guidance: {
          auto: "Automatic",
          manual: "On request",
          off: "Off",
        },
      },
    },
    errors: {
      generic: "Could not save your settings. Try again.",
      invalid: "That value is not allowed.",
      unknown: "That setting is not recognised.",
      forbidden: "You cannot change these settings.",
      save_failed: "The setting was not saved and nothing changed. Try again.",
    },
  },
};

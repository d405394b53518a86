export default {
  name: "Button Football",
  ui: {
    guidance: {
      flick: {
        short: "Pull back, then release.",
        detail:
          "Touch one of your discs, pull away from where it should go, and let go. The further you pull, the harder the flick: start with a short pull.",
      },
      fine: {
        short: "Set angle and power separately.",
        detail:
          "Turn the aim until the dotted line points where you want it, switch to power and set it, then press Shoot.",
      },
      direct: {
        short: "Straight into the top goal.",
        detail:
          "Line disc, ball and goal up, and shoot. The ball must not touch a board, post or net on its way in.",
      },
      bank: {
        short: "Off the side board, then in.",
        detail:
          "The ball itself must bounce off a side board before it goes in. Follow the golden dots: they show where it turns.",
      },
      clear: {
        short: "Into a marked wing, and stop there.",
        detail:
          "Hit the ball with your defender so that it comes to rest in one of the marked wings beyond halfway. A goal doesn't count here.",
      },
    },
    teams: { "0": "Red", "1": "Blue" },
    pieces: {
      "0": "Goalkeeper",
      "1": "Defender 1",
      "2": "Defender 2",
      "3": "Forward 1",
      "4": "Forward 2",
    },
    unit: { goals_one: "goal", goals_other: "goals" },
    status: {
      kickOff: "Your kick-off. Drag back, or tap your disc then a target.",
      aim: "Drag back, or tap your disc then a target.",
      tapAim: "Tap a target, set power and press Shoot.",
      pulling: "Return to the disc or your starting point to cancel.",
      cancel: "Let go to cancel.",
      waiting: "Your rival is lining up…",
      rivalKickOff: "Your rival kicks off.",
      sending: "Flick sent…",
      moving: "The discs are moving…",
      golden: "Golden goal: the next goal wins.",
      flicksLeft_one: "{{n}} flick to the final whistle",
      flicksLeft_other: "{{n}} flicks to the final whistle",
    },
    goal: "GOAL!",
    ownGoal: "Own goal!",
    cancelled: "Flick cancelled",
    power: "Power {{value}}",
    precise: {
      open: "Fine aim",
      title: "Fine-aimed flick",
      piece: "Disc",
      aim: "Direction",
      power: "Power",
      turnLeft: "A little left",
      turnRight: "A little right",
      shoot: "Shoot",
      close: "Close",
      settingValue: "{{setting}}: {{value}}",
      switchTo: "Switch to {{field}}",
      lessPower: "Decrease power by one percent",
      morePower: "Increase power by one percent",
    },
    youLose: "You lost this one. Fancy a return match?",
    rematch: "Return match",
    replayGoal: "Replay final goal",
    resignSure: "Concede the match? Tap again to confirm.",
    drawReason: "no golden goal came before the final whistle",
    reason: {
      goals: "by scoring two goals",
      golden_goal: "with a golden goal",
      final_whistle: "ahead at the final whistle",
      resign: "by resignation",
      timeout: "on time",
      forfeit: "by forfeit or missed turns",
    },
    a11y: {
      board: "Button football pitch seen from above; your goal is at the bottom",
      boardWatch: "Button football pitch seen from above; the red goal is at the bottom",
      score: "Red {{red}}, Blue {{blue}}",
      discs: "Your discs",
      disc: "{{piece}}; choose for a fine-aimed flick",
    },
    rules: {
      title: "Button Football guide",
      gotIt: "Back to the pitch",
      body: "The aim: score two goals before your rival does.\n\nFlicking: touch one of your discs, pull against the way it should go, and let go. The further you pull, the harder the flick; halfway back it is still soft. The dotted line shows where the disc goes and rests, and when it meets something, where that goes. Back on the disc or at your starting point, letting go cancels. Once a disc is chosen, you can pull from any free space on or around the pitch. For a placed shot, tap your disc, then the ball, a rival disc or the grass, set the power and press Shoot. Fine aim turns the angle in very small steps.\n\nContacts: discs and ball bounce off the boards. Each contact depends only on direction and speed, so the same flick always ends the same way. Discs never enter a goal.\n\nTurns: your rival is next once everything has stopped.\n\nGoals: the whole ball must cross the line. Then the discs line up again, in one of several ways, and the side that conceded kicks off from the centre. So after an own goal the same player flicks again.\n\nThe end: two goals win. After 50 flicks the side ahead wins. If the score is level, the next goal decides, and without one by flick 70 the match is drawn.",
    },
  },
  practice: {
    drills: "Choose a drill",
    retry: "Try again",
    close: "Back to the pitch",
    mastered: "Completed {{n}} of 3 drills",
    ready: "{{name}}. {{goal}}",
    success: "{{name}} complete. Try again or choose another drill.",
    miss: "{{goal}} Try again from the same spot.",
    rules: {
      title: "Shooting practice",
      body: "Play one shot with the highlighted disc: pull it back and let go, or tap it, tap a target, set the power and press “Shoot”.\n\n“Try again” puts everything back where it was. What you have completed stays completed on this device.",
      gotIt: "Back to the pitch",
    },
    direct: {
      name: "Direct shot",
      goal: "Shoot straight into the top goal without touching a rail.",
    },
    bank: {
      name: "Bank shot",
      goal: "Send the ball off a side rail and into the top goal.",
    },
    clear: {
      name: "Defensive clearance",
      goal: "Use your defender to stop the ball in either marked wing beyond halfway.",
    },
  },
  errors: {
    game_over: "This match has ended.",
    not_in_match: "You're not a player on this pitch.",
    not_your_turn: "It's not your turn yet.",
    unknown_move: "That flick isn't valid on this pitch.",
    bad_intent: "That move isn't possible right now.",
    bad_flick: "That disc, direction or power isn't valid.",
    unconfirmed: "Not confirmed yet. Wait for the pitch to sync.",
  },
};

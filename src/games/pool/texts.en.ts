import cue from "../cue/cueTexts.en";

export default {
  name: "8-Ball Pool",
  ui: {
    ...cue.ui,
    guidance: {
      place: {
        short: "Put the white where it helps.",
        detail:
          "You have ball in hand: drag the white to a free spot, then aim from there. After a foul it may lie anywhere, before the break only behind the line.",
      },
      opening: {
        short: "Hit the rack with power.",
        detail:
          "Aim at the front ball and strike hard. If nothing drops, at least four balls have to reach a cushion, or the balls are racked again.",
      },
      eight: {
        short: "Pot the 8 in the ringed pocket.",
        detail:
          "The eight must drop in the pocket that you call. Tap another pocket to change it. A foul with the eight loses the game.",
      },
      aim: {
        short: "Drag on the table to aim.",
        detail:
          "The ring shows where the white will meet the ball, and the arrow where that ball goes. Set the power beside the table, then shoot.",
      },
    },
    groups: { 1: "Solids", 2: "Stripes" },
    seat: {
      open: "Open table",
      balls: "{{balls}} · {{group}}",
      onEight: "{{group}} · on the eight",
    },
    status: {
      breakPower: "Set the power and tap Shoot.",
      placeBreak: "The white is ready. Break the rack.",
      break: "Aim and break the rack.",
      placeEight: "Move the white if needed. Pot the 8 in the ring.",
      place: "You can move the cue ball.",
      eight: "Sink the 8 in the ringed pocket.",
      open: "Open table: any ball but the 8.",
      group: "Pot your {{group}}.",
      inHand: "Ball in hand.",
      inHandYou: "Place the cue ball anywhere.",
      rivalInHand: "Opponent’s ball in hand.",
      yourBreak: "Your break.",
      assigned: "Groups are set.",
    },
    shots: {
      legal_break: "Legal break.",
      break_eight: "The eight was spotted.",
      illegal_break: "Short break: the balls are re-racked.",
      stalemate: "Twenty dry visits: the balls are re-racked.",
      scratch: "cue ball pocketed.",
      no_contact: "no ball hit.",
      wrong_first: "wrong ball hit first.",
      wrong_ball: "ball {{ball}} hit first.",
      no_rail: "no rail after contact.",
      early_eight: "The eight dropped early.",
      wrong_pocket: "The eight dropped in another pocket.",
      called_eight: "The eight dropped in its called pocket.",
      potted_one: "Ball {{balls}} potted.",
      potted_other: "Balls {{balls}} potted.",
      no_pot: "Nothing dropped.",
    },
    a11y: {
      ...cue.ui.a11y,
      board: "Pool table",
      ball: "Ball {{n}}",
      foul: "Foul: {{what}}",
    },
    reason: {
      called_eight: "by potting the eight in its called pocket",
      illegal_eight: "after the opponent’s foul on the eight",
      illegal_eightYou: "after your foul on the eight",
    },
    lostEight: {
      early_eight: "potted too early",
      wrong_pocket: "potted in another pocket",
      scratch: "potted along with the white",
      wrong_first: "potted after hitting another ball first",
    },
    rules: {
      title: "8-ball guide",
      body: "Balls 1 to 7 are solids, 9 to 15 stripes. After the break, the first time you pot balls of one group only, that group is yours. Pot all seven of them, and last the eight in the pocket that you call.\n\nThe white has to hit one of your own balls first. After that something has to drop or a ball has to reach a cushion. Otherwise, or when the white drops, it is a foul, and your opponent puts the white anywhere.\n\nPot one of yours and you go on. Potting the eight too early, in another pocket or with a foul loses the game.",
    },
  },
  errors: {
    ...cue.errors,
    game_over: "This rack has ended.",
    bad_strike: "The angle, power or spin is outside its permitted range.",
    bad_call: "Pick a pocket for the eight.",
  },
  events: {
    pool: {
      cue_placed: "Placed the cue ball",
      balls_potted_one: "Potted {{count, number}} ball",
      balls_potted_other: "Potted {{count, number}} balls",
      nothing_potted: "Potted nothing",
      foul_made: "Played a foul",
      balls_racked: "Had the balls racked again",
      eight_potted: "Potted the eight where it was called",
      eight_lost: "Lost on the eight",
    },
  },
};

import cue from "../cue/cueTexts.en";

export default {
  name: "Six-Red Snooker",
  ui: {
    ...cue.ui,
    guidance: {
      place: {
        short: "Put the white where it helps.",
        detail:
          "Drag the white to a good spot, then aim from there. Usually only the half circle at the baulk line is free, and after many misses by your opponent the whole table.",
      },
      colour: {
        short: "Now any colour.",
        detail:
          "After a red you play at a colour. Aim at it or tap it: the ringed ball is the one that counts. A potted colour comes back to its spot.",
      },
      choice: {
        short: "Choose how play goes on.",
        detail:
          "After a foul you may play from here, let your opponent play again, or have a miss replayed from where it was.",
      },
      aim: {
        short: "Drag on the table to aim.",
        detail:
          "The ring shows where the white will meet the ball, and the arrow where that ball goes. The magnifier helps with thin cuts.",
      },
    },
    score: "Score {{n}}",
    balls: {
      0: "White",
      1: "Red",
      7: "Yellow",
      8: "Green",
      9: "Brown",
      10: "Blue",
      11: "Pink",
      12: "Black",
    },
    aColour: "a colour",
    status: {
      openPower: "Red first. Set power and tap Shoot.",
      open: "Hit a red first.",
      visit: "Break {{n}}",
      inD: "The white is ready in the D",
      place: "You can move the white",
      freeBall: "Free ball",
      colour: "Aim at or tap a colour.",
      on: "Ball on: {{ball}}",
      choose: "Choose how play resumes.",
      chooseTie: "Level on the last black. Choose who plays first.",
      waits: "Opponent is deciding.",
      watches: "Deciding how play resumes.",
      stalemate: "Stalemate. The balls have been set up again.",
      dry_one: "{{n}} more scoreless stroke and the table is reset.",
      dry_other: "{{n}} more scoreless strokes and the table is reset.",
    },
    penalty: {
      given: "{{n}} points to your opponent.",
      taken: "{{n}} points to you.",
      watched: "{{n}} points to {{name}}.",
    },
    fullWarning: {
      self: "A third full-ball miss loses the frame.",
      rival: "Their third full-ball miss wins you the frame.",
      watcher: "A third full-ball miss loses the frame.",
    },
    missWarning: {
      self: "Miss again: opponent may place white anywhere.",
      rival: "Their next miss may give you white anywhere.",
      watcher: "Next miss: white may go anywhere.",
    },
    choose: {
      claim: "Claim frame",
      play: "Choose play",
      freeBall: "Free ball",
      colour: "Choose colour",
      ballOn: "Play the ball on",
      claimText:
        "Only black remains and you lead by more than seven. Claim the frame or play for the black.",
      seeTable: "See the table",
    },
    choices: {
      accept: "Play from here",
      again: "Opponent plays from here",
      restore: "Restore and have opponent replay",
      anywhere: "Place the white anywhere",
      first: "Take first shot",
      second: "Let opponent start",
      claim: "Claim the frame",
    },
    shots: {
      scored: "Scored.",
      safety: "No pot.",
      scratch: "White pocketed.",
      no_contact: "No ball was hit.",
      wrong_first: "Wrong first contact.",
      wrong_pot: "Wrong ball pocketed.",
      touching_push: "Touching ball pushed.",
      illegal_snooker: "Illegal snooker.",
    },
    a11y: {
      ...cue.ui.a11y,
      board: "Snooker table",
      fallen: "{{balls}} potted.",
      scored_one: "{{balls}} potted, {{n}} point.",
      scored_other: "{{balls}} potted, {{n}} points.",
      chosen: "{{name}} chose how the frame goes on.",
    },
    reason: {
      frame_score: "on frame points",
      three_misses: "after three full-ball misses from the restored position",
      resign: "by concession",
      forfeit: "by forfeit",
      timeout: "on time",
    },
    blackFoul: "after {{name}}’s foul on the last black",
    blackFoulYou: "after your foul on the last black",
    blackTooLate: "with a gap that the black couldn’t close",
    rules: {
      title: "Six-red snooker guide",
      body: "Pot a red, then any colour, then a red again. A red counts 1; yellow 2, green 3, brown 4, blue 5, pink 6 and black 7. Reds stay down, colours come back to their spots. After the last red the colours go in this order, and stay down.\n\nThe white must first hit the ball on (the one whose turn it is), and no other may be potted. A foul gives your opponent 4 to 7 points, and they choose how play goes on. Whoever has more points when the black is gone wins; a level frame is decided on the black.",
    },
  },
  errors: {
    ...cue.errors,
    game_over: "This frame has ended.",
    bad_strike: "The angle, power, spin or nominated ball is invalid.",
    bad_choice: "Choose an available way to resume.",
  },
  events: {
    snooker: {
      cue_placed: "Placed the cue ball",
      choice_made: "Chose how to continue the frame",
      points_scored_one: "Scored {{count, number}} point",
      points_scored_other: "Scored {{count, number}} points",
      nothing_potted: "Potted nothing",
      foul_made: "Played a foul: {{count, number}} points for the other player",
      balls_set_up: "Had the balls set up again",
    },
  },
};

/**
 * Holds the English wording of the game as nested keys, which the table looks up by dotted path,
 * such as `ui.dropKey` or `ui.a11y.label`, so a renamed key must change there too. Names in double
 * braces are placeholders for values. The table asks for `ui.a11y.board` with the floor count, and
 * the endings `_one` and `_other` hold its singular and plural. Some rules are written out as
 * words: sixteen floors repeats `TOWER_FLOORS`, and the promise that three floors always stand
 * depends on the swing amplitudes. With drops of 300, 300 and 380 cm to one side, the upper two
 * floors average 790, just inside the edge at 800.
 */
export default {
  name: "Wobbly Tower",
  ui: {
    guidance: {
      drop: {
        short: "Tap the tower to drop.",
        detail:
          "The yellow floor swings over the tower. Tap the tower, press “Drop” or hit the space bar, and it falls right there.",
      },
      marks: {
        short: "Watch the two centre marks.",
        detail:
          "One stands on the roof, one hangs under the yellow floor. When the tower leans one way, land the next floor a little the other way.",
      },
    },
    drop: "Drop",
    dropKey: "Space",
    dropWaiting: "Rival's turn",
    dropSent: "Dropped…",
    drift: "Drift {{value}} m",
    unit: { floors_one: "floor", floors_other: "floors" },
    status: {
      first: "Tap the tower to drop a floor.",
      aim: "Where will you drop floor {{n}}?",
      waiting: "Rival is placing floor {{n}}.",
      sent: "Floor dropped…",
      watching: "Floor {{n}} of 16",
    },
    landed: {
      centred: "Floor {{n}} landed dead centre and the tower stood.",
      stood: "Floor {{n}} landed {{offset}} cm from the centre beneath it and the tower stood.",
      fell: "Floor {{n}} toppled the tower.",
    },
    result: {
      broke: "The tower broke under floor {{n}}: the weight above slid past the edge holding it.",
      brokeBase:
        "The tower broke off the base: the weight of its floors slid past the base's edge.",
      drift: "Drift: {{first}} {{firstDrift}} m; {{second}} {{secondDrift}} m",
    },
    drawReason: "The tower reached sixteen floors with equal drift on both sides",
    reason: {
      collapse: "when the rival's floor toppled the tower",
      summit: "with less drift on a complete sixteen-floor tower",
      resign: "by resignation",
      timeout: "on time",
      forfeit: "by forfeit or missed turns",
    },
    a11y: {
      label: "Wobbly tower seen from the front",
      board_one: "Wobbly tower seen from the front; the tower has {{n}} floor",
      board_other: "Wobbly tower seen from the front; the tower has {{n}} floors",
      turnYou: "Your turn; drop with the button or the space bar",
      turnRival: "Your rival's turn",
    },
    rules: {
      title: "How to play Wobbly Tower",
      gotIt: "Back to the tower",
      body: "Take turns letting go of the floor that swings over the tower: tap the tower, press “Drop”, or hit the space bar or Enter. The first three floors stand wherever they land.\n\nAt each joint, the weight of all floors above must stay inside the part where two floors touch. Once it slips past an edge, the tower falls, and whoever placed the last floor loses. The two centre marks show where a floor will land.\n\nIf all 16 floors stand, the distances at which each player's floors landed from the centre beneath are added up. The smaller drift wins; equal drifts draw.",
    },
    lesson: {
      title: "Try a practice floor",
      prompt: "The tower leans right. Where will you land floor four?",
      counter: "A little left",
      centre: "Roof centre",
      stands: "It stands! The weight dot is back inside the support line.",
      falls: "It falls! The weight dot reached the edge of the lower joint.",
      rules: "Rules",
      practice: "Practice",
    },
  },
  errors: {
    game_over: "This game is over.",
    not_in_match: "You are not a player in this game.",
    not_your_turn: "It isn't your turn yet.",
    unknown_move: "That move isn't valid in this game.",
    bad_intent: "That move isn't possible with the tower as it is.",
    unconfirmed: "Not confirmed yet. Wait for the tower to sync, or try again.",
  },
};

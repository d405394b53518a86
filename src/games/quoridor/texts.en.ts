export default {
  errors: {
    out_of_bounds: "That position is outside the board",
    illegal_step: "Choose one of the glowing squares",
    invalid_orientation: "A wall must be horizontal or vertical",
    no_walls: "You have no walls left. Move your pawn",
    wall_overlap: "Walls cannot overlap or cross",
    path_blocked: "Both players must keep a route to their goal",
  },
  ui: {
    yourTurn: "Your turn",
    turnHint: "Move your pawn or place a wall",
    moveHint: "Tap a highlighted square or arrow",
    waitingHint: "Your opponent is choosing a route",
    standings: "How this round ended",
    sending: "Sending move…",
    sendingShort: "Sending…",
    wallHint: "Choose a wall position, then confirm.",
    wallReady: "Row {{row}}, column {{col}}. Confirm to place it.",
    wallOverlaps: "This wall overlaps or crosses another wall",
    wallBlocks: "This wall cuts off a player's last route",
    detour: {
      yours: "That fence adds {{n}} steps to your route",
      rival: "Your fence adds {{n}} steps to their route",
      named: "{{name}} now has {{n}} more steps to go",
    },
    draw: "This round is a draw",
    reason: {
      reached_goal: "by reaching the opposite edge",
      repetition: "by threefold repetition",
      move_limit: "at the 300-move limit",
    },
    move: "Move pawn",
    cancelWall: "Cancel wall",
    wall: "Place wall",
    confirm: "Confirm wall",
    confirmShort: "Confirm",
    rotate: "Rotate · {{orientation}}",
    orientation: {
      h: "Horizontal",
      v: "Vertical",
    },
    goalNorth: "Goal: top edge ↑",
    goalSouth: "Goal: bottom edge ↓",
    guidance: {
      move: {
        short: "Take one step, or place a wall.",
        detail:
          "Step to a glowing square and reach the opposite edge first. If the rival is nearer, a wall in their way wins you time.",
      },
      wall: {
        short: "Choose a place, then confirm.",
        detail:
          "Tap between the squares, move the wall with the arrows and rotate it. Only Confirm places it, and both of you must keep a way through.",
      },
    },
    unit: {
      walls_one: "wall",
      walls_other: "walls",
    },
    rules: {
      title: "How to play Quoridor",
      body: "Reach any square of the opposite edge before your rival. You have ten walls each. On every turn, move your pawn one square up, down or sideways, or place one wall.\n\nA wall lies between two pairs of squares. Walls may not overlap or cross, and both players must always keep a route to their goal. In wall mode, tap a place, adjust it with the arrows and rotate it if needed; only Confirm places it.\n\nIf your rival stands next to you with no wall between, you may jump over them. If a wall or the edge closes the square behind, step to either open square beside them.\n\nTarnivo ending rule: when the same pawn positions, walls and player to move occur three times, or 300 moves pass without a winner, the game is a draw. If move 300 reaches the goal, it wins.",
    },
    a11y: {
      board: "Quoridor board. The round pawn races upwards, the square pawn downwards.",
      targets: "Squares and places for walls",
      empty: "empty",
      cell: "Row {{row}}, column {{col}}: {{content}}",
      move: "Move to row {{row}}, column {{col}}",
      wall: "{{orientation}} wall, row {{row}}, column {{col}}",
      walled: {
        above: "wall above",
        right: "wall on the right",
        below: "wall below",
        left: "wall on the left",
      },
      free: "free",
      taken: "taken",
      closed: "would close the last way",
      summary: "{{turn}}. Walls left: round pawn {{first}}, square pawn {{second}}",
      stepped: "{{name}} moved to row {{row}}, column {{col}}",
      built: "{{name}} placed a wall at row {{row}}, column {{col}}: {{orientation}}",
    },
    shift: {
      left: "Move the wall left",
      right: "Move the wall right",
      up: "Move the wall up",
      down: "Move the wall down",
    },
    lessons: {
      straight: "Nothing stands behind the rival: jump straight over.",
      side: "A wall closes the way behind: step to either side.",
    },
  },
  name: "Quoridor",
  events: {
    quoridor: {
      wall_placed: "placed a wall",
    },
  },
};

/**
 * English texts of the game, looked up by dotted path, so renaming a key breaks the code that asks
 * for it. Names in double braces are filled in by the caller: `ui.a11y.fits` with the tile
 * "Straight" becomes "empty; the Straight fits here". Keys ending in `_one` and `_other` are
 * plural forms of one text. Those under `errors` include the reasons that `onCellTap` shows, and
 * `rules.examples` has one caption for each figure in `ruleExamples`. The rules' body states
 * scores and limits as plain words, so it must be edited when those rules change.
 */
export default {
  name: "Zedad",
  ui: {
    yourTurn: "Your turn — extend the waterway",
    waitingHint: "Your rival is building a water route",
    watchingHint: "{{name}} is building the water route",
    placing: "Placing the canal…",
    noFit: "{{tile}} fits nowhere this way — rotate it or pick another tile",
    selectionStatus: "{{tile}}, rotation {{rotation}} · Legal cells: {{count}}",
    straight: "Straight",
    curve: "Curve",
    tee: "Tee",
    rotateShort: "Rotate",
    selectedTile: "{{tile}} selected, rotation {{rotation}}",
    rotateSelection: "Rotate {{tile}} — current rotation {{rotation}}",
    gardens_one: "{{n}} garden",
    gardens_other: "{{n}} gardens",
    unit: {
      points_one: "point",
      points_other: "points",
    },
    guidance: {
      connect: {
        short: "Connect the water channel.",
        detail: "Rotate the tile so touching edges match and the spring can feed the new channel.",
      },
      rotate: {
        short: "Rotate or swap the piece.",
        detail: "It cannot fit this way round. Each edge must match the edge it touches.",
      },
    },
    draw: "The scores are level — it's a draw ⚖️",
    standings: "Round result",
    reason: {
      all_gardens: "by irrigating every garden",
      canal_limit: "when the round reached its canal limit",
      blocked: "when every legal route was closed",
    },
    rules: {
      title: "How to play Zedad",
      body: "A spring lies in the middle of the 7 × 7 board, with six gardens around it. Take turns laying canal tiles: a straight, a curve or a tee, turned any way you like. You both build the same network.\n\nEvery tile must join the water, and its edges must match all its neighbours: open canal to open canal, closed edge to closed edge. No canal may leave the board, except through a garden’s gate.\n\nEach tile scores 1 point. Whoever first brings water through a garden’s gate takes the garden for 5 points. If the cell at the gate is filled so that no water can come through, the garden is lost and crossed out.\n\nThe game ends when every garden has water, when 36 tiles lie on the board, or when no tile fits anywhere. The higher score wins; equal scores are a draw.",
      examples: {
        join: "An open canal must meet an open canal.",
        rotate: "Turn the tile before you lay it, until its edges match.",
        garden: "Whoever brings water to a garden first scores 5 points.",
        lost: "Once its gate is closed, a garden can never be watered.",
      },
    },
    a11y: {
      board: "Seven by seven Zedad board with a central spring and six gardens",
      summary:
        "{{turn}}. Scores {{first}} and {{second}}; gardens still needing water: {{remaining}}",
      lost: "Gardens that can no longer be watered: {{count}}",
      selection: "Selected {{tile}}, rotation {{rotation}}; legal cells: {{count}}",
      lastMove: "{{name}} placed a {{tile}} at row {{row}}, column {{col}}",
      claimed: "Gardens irrigated by that move: {{count}}",
      cells: "Board cells",
      cell: "Row {{row}}, column {{col}}: {{content}}",
      empty: "empty",
      fits: "empty; the {{tile}} fits here",
      spring: "the spring",
      laid: "{{name}}'s {{tile}}",
      laidYou: "your {{tile}}",
    },
  },
  errors: {
    out_of_bounds: "That cell is outside the Zedad board",
    unknown_tile: "That canal tile type is not valid",
    invalid_rotation: "That rotation is not valid for the selected tile",
    cell_occupied: "That cell is already occupied",
    illegal_connection: "The tile is not connected to water, or its canal edges do not match",
  },
  events: {
    zedad: {
      piece_placed: "laid a canal piece",
      garden_reached: "brought water to a garden",
    },
  },
};

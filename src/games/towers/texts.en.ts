/**
 * Holds the English wording of Towers, looked up by dotted paths such as ui.a11y.board. Several
 * paths are put together at run time from a rule value: a refusal follows "errors.", and expand,
 * build or capture follows "ui.", "ui.a11y.move." and "ui.rules.examples.". Renaming such a key
 * therefore breaks a lookup that a search for the full path won't find. Names in double braces are
 * filled in by the caller, so they must match what it passes: the cell label receives row, cell
 * and content, with content itself joined from the tower, edge and move texts.
 */
export default {
  name: "Towers",
  ui: {
    guidance: {
      take: {
        short: "Match or beat their height.",
        detail:
          "You take a rival tower when one of yours beside it is at least as tall. Towers of three floors can’t be taken.",
      },
      build: {
        short: "Place a block on a legal target.",
        detail:
          "Start a new tower beside your network, or add a floor to one of yours. With three floors a tower is complete, and nobody can take it from you.",
      },
    },
    yourTurn: "Your turn — extend your tower network",
    waitingHint: "Your rival is building a route",
    goal: {
      teal: "Join the two teal edges with your towers",
      coral: "Join the two coral edges with your towers",
    },
    connectNow: "One block joins your edges!",
    threat: "{{name}} connects with one block — cut the route",
    placing: "Placing the tower block…",
    expand: "Expand",
    build: "Build",
    capture: "Capture",
    blocks: "Blocks: {{n}}",
    color: {
      teal: "Teal",
      coral: "Coral",
    },
    unit: {
      influence: "influence",
    },
    standings: "Round result",
    draw: "Both networks have equal influence — it's a draw ⚖️",
    reason: {
      connection: "by joining both target edges",
      supply_exhausted: "when every reserve block was spent",
      blocked: "when a player had no legal moves",
    },
    influenceLine: "{{name}}: {{total}} = floors {{floors}} + network {{network}}",
    rules: {
      title: "How to play Towers",
      body: "The board has 37 cells. Each player begins with two one-floor towers, one on each target edge, and 14 blocks in reserve. On your turn you spend one block: start a new tower on an empty cell beside yours, add a floor to one of your towers, or capture a rival tower. To capture, you need a tower beside it that is at least as tall; the captured tower becomes yours and a floor taller. Three floors complete a tower: it takes no more blocks and can’t be captured. Join your two edges with an unbroken chain of your towers, and you win at once. If the blocks run out before that, or the next player can’t move, influence decides: all your floors plus the number of towers in your largest network. Equal influence is a draw.",
      examples: {
        expand: "Expand: start a new tower on an empty cell beside one of yours.",
        build: "Build: make your own tower a floor taller.",
        capture: "Capture: take a rival tower with one beside it that is at least as tall.",
      },
    },
    a11y: {
      board: "Hexagonal board of 37 cells, teal towers with discs and coral towers with diamonds",
      summary:
        "{{turn}}. Influence: teal {{first}}, coral {{second}}; largest network: teal {{firstNetwork}}, coral {{secondNetwork}}; blocks in reserve: teal {{firstReserve}}, coral {{secondReserve}}",
      legal: "Legal moves: {{n}}. Expand {{expand}}, build {{build}}, capture {{capture}}",
      lastMove: "{{name}}: {{kind}} at row {{row}}, cell {{cell}}; tower height {{height}}",
      cells: "Board cells",
      cell: "Row {{row}}, cell {{cell}}: {{content}}",
      empty: "empty",
      tower: "{{name}}’s tower, height {{height}}",
      towerYou: "your tower, height {{height}}",
      edge: {
        teal: "teal edge",
        coral: "coral edge",
      },
      move: {
        expand: "you can expand here",
        build: "you can build up",
        capture: "you can capture it",
      },
    },
  },
  errors: {
    out_of_bounds: "Those coordinates are outside the Towers board",
    no_blocks: "You have no reserve blocks left",
    expansion_disconnected: "A new tower must touch one you control",
    tower_complete: "A three-floor tower is complete and cannot take another block",
    capture_unsupported:
      "Capturing needs an adjacent friendly tower at least as tall as the target",
    illegal_target: "You have no legal move on that cell",
  },
  events: {
    towers: {
      expand: "expanded the network",
      build: "built a tower higher",
      capture: "captured a tower",
    },
  },
};

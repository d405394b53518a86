/**
 * Holds the English wording of Memory Match as a tree that the game reads by dotted path, such as
 * `ui.goalHint` or `errors.already_open`, so renaming a key also means changing the code that asks
 * for it. Names in double braces are slots filled at run time and must keep their spelling in any
 * rewording. Keys ending in `_one` and `_other` are the singular and plural forms of one text. The
 * numbers under `symbol` are the card faces 0 to 7, and `first` and `second` under `guidance` are
 * the ids of the tips that the table chooses.
 */
export default {
  name: "Memory Match",
  ui: {
    guidance: {
      first: {
        short: "Turn over a hidden card.",
        detail: "Two matching symbols make a pair. Tap the first card to see its symbol.",
      },
      second: {
        short: "Turn over one more card.",
        detail:
          "Matching symbols make a pair. Remember the locations of different symbols for later.",
      },
    },
    yourTurn: "Your turn — remember the cards",
    goalHint: "Find two matching cards — turn one over",
    firstHint: "Choose your first card",
    secondHint: "Now choose your second card",
    sending: "Turning the card…",
    pairFoundHint: "Pair found! Take another turn",
    rememberHint: "Remember both cards; choose the next one",
    unit: { pairs_one: "pair", pairs_other: "pairs" },
    draw: "It's a draw! You found the same number of pairs ⚖️",
    reason: {
      complete: "by finding the most pairs",
      level: "with the same number of pairs each",
    },
    symbol: {
      0: "diamond",
      1: "circle",
      2: "triangle",
      3: "flower",
      4: "star",
      5: "heart",
      6: "moon",
      7: "spark",
    },
    a11y: {
      board: "Memory Match board, four rows and four columns of cards",
      cards: "Board cards",
      card: "Card in row {{row}}, column {{col}}",
      hidden: "face down",
      face: "{{symbol}} is showing",
      matched: "matched {{symbol}} pair",
      matchedBy: "matched {{symbol}} pair, taken by {{name}}",
      matchedByYou: "matched {{symbol}} pair, taken by you",
      summary: "Pairs remaining: {{remaining}}. {{turn}}",
      lastFlip: "Row {{row}}, column {{col}}: {{symbol}}",
      lastPair: "Row {{row}}, column {{col}}: {{symbol}}, a pair",
      lastMiss: "Row {{row}}, column {{col}}: {{symbol}}, no pair",
    },
    rules: {
      title: "Memory Match guide",
      body: "Sixteen cards lie face down, two of each symbol. On your turn, turn over two of them, one after the other. Two matching symbols are a pair: it stays open in your colour, and you go on. Two different ones end your turn. They stay open for both of you to remember, and close when the next card is turned over. Whoever has found more pairs in the end wins; four each is a draw.",
    },
    solo: {
      play: "Find all eight pairs",
      complete: "All eight pairs found!",
      pairFound: "Pair found! Keep going",
      rules: {
        title: "Solo Memory Match",
        body: "Eight pairs lie hidden among sixteen cards. Turn over two at a time: matching cards stay open, and two different ones stay until you turn over the next. There is no opponent, no timer and no limit to your attempts. Your progress is saved on this device; it brings no rank and no reward. Your best here is the game that you finished with the fewest flips.",
        gotIt: "Find the pairs",
      },
      progress: "{{pairs}} of 8 pairs · {{flips}}",
      flips_one: "flip",
      flips_other: "flips",
      flipCount_one: "{{n}} flip",
      flipCount_other: "{{n}} flips",
    },
  },
  errors: {
    unconfirmed: "Your card was not confirmed. Try again.",
    out_of_bounds: "That card isn't on the board",
    already_open: "That card is already open or matched — choose another",
  },
  events: {
    memorymatch: {
      pair_found: "found a pair",
      card_flipped: "flipped a card",
    },
  },
};

export default {
  monopolyHub: {
    cardSubtitle: "Buy Tehran streets, trade deeds and collect rent.",
  },
  ludoHub: {
    cardSubtitle: "Race your pawns home first.",
  },
  bgHub: {
    cardSubtitle: "Roll, block your rival and bear your checkers off.",
  },
  othHub: {
    cardSubtitle: "Flip your rival’s discs and take control of the board.",
  },
  tttHub: {
    cardSubtitle: "A 5×5 twist: connect four marks in a line.",
  },
  fourHub: {
    cardSubtitle: "Block your rival and connect four discs first.",
  },
  chsHub: {
    cardSubtitle: "Think a move ahead and checkmate your rival.",
  },
  ckrHub: {
    cardSubtitle: "Jump rival pieces, crown your kings and take the board.",
  },
  mrsHub: {
    cardSubtitle: "Form a mill of three and remove a rival stone.",
  },
  dbxHub: {
    cardSubtitle: "Join the dots, close a box and take another turn.",
  },
  sudHub: {
    cardSubtitle: "Fill the grid without repeating numbers.",
  },
  minHub: {
    cardSubtitle: "Use the numbers to uncover safe squares.",
  },
  memoryHub: {
    cardSubtitle: "Remember the cards and find every pair.",
  },
  balloonHub: {
    cardSubtitle: "How long dare you wait? Stop before the balloon pops.",
  },
  rpsHub: {
    cardSubtitle: "Outguess your rival over five secret rounds.",
  },
  hokmHub: {
    cardSubtitle: "Team up with your partner and win seven tricks.",
  },
  fltHub: {
    cardSubtitle: "Hide your fleet and hunt down your rival’s ships.",
  },
  dominoesHub: {
    cardSubtitle: "Match the pips and empty your hand first.",
  },
  zedadHub: {
    cardSubtitle: "Bring water to the gardens and outplan your rival.",
  },
  towersHub: {
    cardSubtitle: "Build your towers and connect your two board edges.",
  },
  snakesHub: {
    cardSubtitle: "Climb the ladders and race to square 100.",
  },
  cornersHub: {
    cardSubtitle: "Fit your pieces corner to corner and squeeze your rivals out.",
  },
  hexHub: {
    cardSubtitle: "Join your two edges with one unbroken chain.",
  },
  haftKhabisHub: {
    cardSubtitle: "Match the suit or rank and be the first to empty your hand.",
  },
  chaharBargHub: {
    cardSubtitle: "Make eleven, collect clubs and sweep the table.",
  },
  duel2048Hub: {
    cardSubtitle: "Merge matching tiles and beat your best.",
  },
  match3Hub: {
    cardSubtitle: "Match gems and build cascades.",
  },
  quoridorHub: {
    cardSubtitle: "Find your way. Make theirs a little longer.",
  },
  math24Hub: {
    cardSubtitle: "Make 24 with four numbers and arithmetic.",
  },
  driftHub: {
    cardSubtitle: "Drive the red car and overtake two computer-controlled rivals.",
  },
  headfootballHub: {
    cardSubtitle: "Jump, head and kick against a local rival.",
  },
  hillbikeHub: {
    cardSubtitle: "Race over twenty hill courses against two local riders.",
  },
  kiteflightHub: {
    cardSubtitle: "Ride the wind and thread the gates across 24 original routes.",
  },
  magnetworksHub: {
    cardSubtitle: "36 crate-and-magnet puzzles. Three parts in each room.",
  },
  railkeeperHub: {
    cardSubtitle: "Change switches and guide every train safely home.",
  },
  snakeHub: {
    cardSubtitle: "One more apple. One perfect turn.",
  },
  dicescoreHub: {
    cardSubtitle: "Five dice. Three rolls. One considered choice.",
  },
  tilepairsHub: {
    cardSubtitle: "Spot a pair. Open a path. Race to clear.",
  },
  snookerHub: {
    cardSubtitle: "Play a frame of six-red snooker or practise cue-ball position.",
  },
  poolHub: {
    cardSubtitle: "Play a rack of eight-ball or practise five different shots.",
  },
  buttonfootballHub: {
    cardSubtitle: "Score two goals in a derby or practise three shots on your own.",
  },
  wobblytowerHub: {
    cardSubtitle: "Take turns adding floors; whoever topples the tower loses.",
  },
  codepegsHub: {
    cardSubtitle: "Crack a four-peg code in six guesses.",
  },
};

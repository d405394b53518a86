export default {
  cardName: "{{rank}} of {{suit}}",
  rank: { A: "Ace", K: "King", Q: "Queen", J: "Jack" },
  suit: { S: "Spades", H: "Hearts", D: "Diamonds", C: "Clubs" },
};

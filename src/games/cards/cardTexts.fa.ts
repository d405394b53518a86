/** Shared by all card games. */
export default {
  cardName: "{{rank}} {{suit}}",
  rank: { A: "آس", K: "شاه", Q: "بی‌بی", J: "سرباز" },
  suit: { S: "پیک", H: "دل", D: "خشت", C: "گشنیز" },
};

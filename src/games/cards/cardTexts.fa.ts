/** What every card game calls its cards. */
export default {
  cardName: "{{rank}} {{suit}}",
  rank: { A: "آس", K: "شاه", Q: "بی‌بی", J: "سرباز" },
  suit: { S: "پیک", H: "دل", D: "خشت", C: "گشنیز" },
};

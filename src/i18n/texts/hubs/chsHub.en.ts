export default {
  chsHub: {
    howto: {
      goal: "Checkmate your rival's king: attack it so that it has no way out.",
      steps: {
        learn: {
          title: "Choose a piece, then its square",
          body: "Tap one of your pieces and the squares it can reach light up; tap one of them, or drag the piece there. A pawn steps forward one square, and from its first place two if you like.",
          imageDescription:
            "Three white pawns on their first squares. An arrow leads the middle one two squares ahead.",
        },
        lines: {
          title: "Rook, bishop and queen run far",
          body: "The rook moves along rows and columns, the bishop along diagonals, the queen along both. They go as far as the way is free and cannot jump over a piece.",
        },
        knight: {
          title: "The knight jumps",
          body: "The knight goes two squares one way and one to the side, over whatever stands between. Pawns have a rule of their own too: they take one square diagonally ahead, never straight.",
          imageDescription:
            "A white knight in the middle and the eight squares it can jump to. An arrow leads over a dark pawn to one of them.",
        },
        check: {
          title: "Your king is attacked? That is check",
          body: "The king goes one square in any direction, but never to a square that is attacked. In check you must answer at once: move the king away, take the attacker or put a piece in between.",
        },
        mate: {
          title: "No way out is checkmate",
          body: "When a king is in check and no move can save it, the game is over. Bring two pieces together: one attacks, the other guards it.",
          imageDescription:
            "The dark king stands in the corner. The white queen attacks it from the next diagonal square, and the white king guards her.",
        },
      },
      details: {
        setup: {
          title: "Starting the game",
          body: "Each side has a king, a queen, two rooks, two bishops, two knights and eight pawns. Chance decides who plays White, and White moves first. You take a piece by moving to its square.",
        },
        pawn: {
          title: "Pawns and promotion",
          body: "Only from its first square may a pawn go two squares ahead, and only if both are empty. A pawn that reaches the last row becomes a queen, rook, bishop or knight: you choose.",
        },
        castle: {
          title: "Castling",
          body: "If neither the king nor the rook has moved and nothing stands between them, tap the king and then the square two steps towards that rook; the rook jumps over to its other side. The king may not be in check, nor cross or reach an attacked square.",
        },
        enpassant: {
          title: "En passant",
          body: "If a rival pawn goes two squares and lands right beside yours, you may take it as if it had gone only one. That is possible only on the very next move.",
        },
        draw: {
          title: "When the game is a draw",
          body: "A player who is not in check but has no legal move is stalemated: a draw. It is also a draw when the same position stands for the third time, after fifty moves by each side without a capture or a pawn move, and when too few pieces are left to mate. All of this happens by itself.",
        },
      },
    },
  },
};

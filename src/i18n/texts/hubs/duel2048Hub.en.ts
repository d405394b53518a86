export default {
  duel2048Hub: {
    howto: {
      goal: "Merge equal tiles and finish with more points than your rival.",
      steps: {
        learn: {
          title: "Bring equal tiles together",
          body: "Swipe in one of four directions, and all tiles slide as far as they can. Two tiles with the same number that meet become one with their sum, and you score that sum.",
          imageDescription:
            "Two tiles that show 2 slide together and become one tile that shows 4.",
        },
        plan: {
          title: "Keep some room",
          body: "A new tile appears after every move. Keep your largest tile in a corner and the others in order beside it; then there is room for the next merge.",
        },
        finish: {
          title: "Make your 100 moves count",
          body: "You have 100 moves and seven minutes. When both boards are finished, or time is up, the higher score wins.",
        },
      },
      details: {
        boards: {
          title: "Two boards, the same luck",
          body: "Each player has a 4×4 board, and both begin with the same two tiles. The next tiles come in the same order for both, move by move. Your rival never sees your board, only your score and your moves. The race begins after a countdown of three seconds.",
        },
        merge: {
          title: "Sliding and merging",
          body: "Pairs are counted from the edge that the tiles move towards, and a tile merges only once a move: 2, 2, 2, 2 becomes 4, 4. A swipe that moves nothing uses no move and brings no new tile.",
        },
        end: {
          title: "The end and a draw",
          body: "A board is finished after 100 moves, or when no direction moves anything; then you wait for your rival. When the scores are equal the larger tile decides, and if those are equal too it is a draw. If somebody resigns, their rival wins.",
        },
      },
    },
  },
};

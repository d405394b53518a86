export default {
  snakeHub: {
    howto: {
      goal: "Eat apples, run into nothing, and fill the whole board.",
      steps: {
        learn: {
          title: "Steer the snake",
          body: "It moves on by itself. Swipe or tap a direction to turn. It cannot turn straight back: that takes two turns.",
          imageDescription:
            "On a pale green screen, a dark snake has come up from below and along a row. An arrow shows its next turn: up, to an apple.",
        },
        food: {
          title: "Eat and grow",
          body: "Each apple brings 10 points and one more segment. After every fifth apple the snake gets a little faster.",
        },
        pause: {
          title: "Take a breath",
          body: "The pause button stops the run, and so does leaving the game. It goes on from the same cell when you choose Resume.",
        },
      },
      details: {
        maps: {
          title: "Four arenas",
          body: "Classic has solid edges. In Loop you leave one edge and come back at the opposite one. Pillars adds four blocks to solid edges. Corridors has open edges and two long walls.",
        },
        collision: {
          title: "What ends a run",
          body: "A wall, a closed edge or the snake’s own body. The cell of the tail is safe while the tail is moving away. Two quick turns are taken one after the other, a cell each.",
        },
        finish: {
          title: "To the last cell",
          body: "The board has 20 columns and 24 rows. Whoever fills every open cell has won. Each arena has three goals: 50, 150 and 300 points.",
        },
        saved: {
          title: "Records",
          body: "Each arena keeps its own record on this device. Once you sign in, records follow your account. You can play without a connection, too.",
        },
      },
    },
  },
};

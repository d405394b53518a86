export default {
  fltHub: {
    howto: {
      goal: "Sink your rival’s whole fleet before yours goes down.",
      steps: {
        learn: {
          title: "Hide your ships",
          body: "Lay your five ships on your sea, across or down. Tap a square to place the highlighted ship, drag it to move it, or let Scatter do it all.",
          imageDescription:
            "A ship from above on a sea of squares. It lies across on three squares, and a green tick says that it fits.",
        },
        fire: {
          title: "Fire at the rival’s sea",
          body: "Tap a square with a gold dot. Fire marks a hit, rings on the water mark a miss, and both stay on the grid.",
        },
        again: {
          title: "A hit? Fire again!",
          body: "You keep firing for as long as you hit. A miss passes the turn to your rival.",
        },
        sink: {
          title: "Finish the ship",
          body: "A ship sinks when all its squares are hit. After a hit, try the squares beside it: the rest of the ship lies in line.",
        },
      },
      details: {
        setup: {
          title: "The fleet",
          body: "Each sea has 8×8 squares. A fleet has one ship of four squares, two of three and two of two. Ships may touch but not overlap, and they stay where they are once you have pressed “I'm ready”.",
        },
        privacy: {
          title: "What your rival sees",
          body: "Nobody sees your ships that are still afloat: your rival only learns whether a shot hit. A sunk ship shows itself to both.",
        },
        turn: {
          title: "Who begins?",
          body: "Chance decides who lays out a fleet first; that player also fires first. In a timed match, every ship and every shot starts your clock anew.",
        },
      },
    },
  },
};

export default {
  magnetworksHub: {
    howto: {
      goal: "Bring a crate to every dock, and pick up three parts on the way.",
      steps: {
        learn: {
          title: "Walk and push",
          body: "Tap a direction or the cell beside the robot. If a crate stands there, the robot pushes it one cell on.",
          imageDescription:
            "A robot stands on the left. An arrow shows how it pushes the crate before it to the right, onto a marked dock. A part lies below.",
        },
        pull: {
          title: "Pull with the magnet",
          body: "Stand with the crate behind you and tap Magnet. Then tap a ringed direction: the crate comes along.",
        },
        parts: {
          title: "Collect the parts",
          body: "Each room has three parts, shaped like gears. Walk over them before the last crate is docked, for then the room ends.",
        },
        undo: {
          title: "Try things out",
          body: "Undo takes moves back, one by one. There is no clock and no limit, and Hint shows which crate belongs where.",
        },
      },
      details: {
        controls: {
          title: "Moving",
          body: "Arrow keys and WASD work too, M is the magnet and Z undoes. A crate cannot be pushed into a wall or into another crate.",
        },
        pull: {
          title: "When the magnet works",
          body: "The crate stands right behind the robot, and the cell ahead is free. Without a pull, the magnet stays on until you tap it again.",
        },
        stars: {
          title: "Stars",
          body: "A finished room brings one star, two with one or two parts, three with all of them. The best result counts, and each finished room opens the next.",
        },
        saved: {
          title: "Coming back",
          body: "A room stays as you left it, with up to 64 moves to undo. Once you sign in, stars and rooms follow your account.",
        },
      },
    },
  },
};

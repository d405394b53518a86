export default {
  kiteflightHub: {
    howto: {
      goal: "Pass every gate in its order, and reach the checkered flags.",
      steps: {
        learn: {
          title: "Line up with the gate",
          body: "The kite climbs by itself. Drag sideways or hold a button, so that it is below the next pair of flags in time.",
          imageDescription:
            "A kite flies straight below a gate: a green line between two golden flags. An arrow leads up through the middle.",
        },
        wind: {
          title: "Mind the wind",
          body: "Arrows show where the wind pushes. Steer against it a little, and keep clear of roofs, trees and rocks.",
        },
        stars: {
          title: "Golden markers",
          body: "Each course has five. Three bring two stars and all of them three, but you may leave them out.",
        },
      },
      details: {
        route: {
          title: "The journey",
          body: "24 courses lead over rooftops, through windy gardens and to the sunset hills. Gusts come and go there, and some gates stand close together. Left and right held at once cancel each other.",
        },
        failure: {
          title: "What ends a flight",
          body: "A missed gate, an obstacle or the edge of the course. Each finished course opens the next, and a failed flight costs nothing.",
        },
        saved: {
          title: "Flying on",
          body: "You may try as often as you like, and a paused flight goes on where it was. You can play without a connection, too.",
        },
      },
    },
  },
};

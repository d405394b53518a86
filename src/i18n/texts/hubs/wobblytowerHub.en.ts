export default {
  wobblytowerHub: {
    howto: {
      goal: "Don’t be the one who topples the shared tower. If all 16 floors stand, the steadier builder wins.",
      steps: {
        learn: {
          title: "Drop at the right moment",
          body: "A floor swings over the tower. Tap the tower or “Drop”, and it falls right where it hangs.",
          imageDescription:
            "The same yellow floor lands twice. On the right it lands in the middle and the tower stands; on the left it lands beyond the edge and tips over.",
        },
        edge: {
          title: "Mind the lean",
          body: "The middle isn’t always the best place. When the tower leans right, land a little to the left, and the weight comes back over what holds it.",
        },
        summit: {
          title: "A complete tower",
          body: "If all 16 floors stand, the distances at which each of you landed from the centre beneath are added up. The smaller drift wins; equal drifts are a draw.",
        },
      },
      details: {
        balance: {
          title: "When does it fall?",
          body: "At each joint, the weight of all floors above must stay over the part where two floors touch. Past its edge the tower breaks there, and whoever dropped the last floor loses. The first three floors stand wherever they land.",
        },
        speed: {
          title: "The swing",
          body: "At the bottom a floor takes four seconds to swing there and back. The higher the tower, the faster and wider it swings.",
        },
        time: {
          title: "Time for a turn",
          body: "Online you have 15 seconds for each floor. If your time runs out, the table drops it for you; too many missed turns lose the game.",
        },
        fair: {
          title: "A fair referee",
          body: "Online the server decides where a floor lands, by the same rules for both of you. The time your tap needs to get there is allowed for, so a floor falls where you saw it.",
        },
        modes: {
          title: "Where you can play",
          body: "Against bots and with a friend on one phone you play without internet. Online games need a connection.",
        },
      },
    },
  },
};

export default {
  headfootballHub: {
    howto: {
      goal: "Guard the left goal and be first to score five.",
      steps: {
        learn: {
          title: "Get under the ball and jump",
          body: "Run with the arrows, and head the ball with the jump button. You can still steer in the air.",
          imageDescription:
            "The big-headed player beside the ball. Yellow arrows show the run towards it and the jump, a green one the ball's way into the right goal.",
        },
        shoot: {
          title: "Tap or hold",
          body: "With the ball in front of your foot, tap Kick. Hold until the ring fills and release, and the ball flies higher.",
        },
        win: {
          title: "First to five goals",
          body: "A goal counts once the whole ball has crossed the line of the right goal. After each one, play starts from the middle.",
        },
      },
      details: {
        shot: {
          title: "Kicks and contact",
          body: "Your foot must reach the ball. After each kick, even a miss, there's a short wait. The ball bounces off heads, bodies, boots and posts.",
        },
        goal: {
          title: "Goals and restarts",
          body: "A ball on top of the crossbar is no goal. If the ball is pinned for eight seconds, play starts from the middle and the score stands.",
        },
        practice: {
          title: "Practice, pitches and rivals",
          body: "The warm-up, free practice and the three drills never change your records. After every completed match, the pitch and the rival's style change. Three wins in a row win the cup.",
        },
        saved: {
          title: "Pausing and saving",
          body: "Pause whenever you want and continue from the same spot later. Your records stay on this device, and reach your other devices once you sign in. You can play without a connection, too.",
        },
      },
    },
  },
};

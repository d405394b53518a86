export default {
  driftHub: {
    howto: {
      goal: "Drive two kilometres and finish ahead of both rivals.",
      steps: {
        learn: {
          title: "Hold and drag in a bend",
          body: "The car accelerates by itself. When a bend comes, hold on the road or the drift control and drag the same way. Release on straights.",
          imageDescription:
            "The red car from above, drifting through a bend and leaving tyre marks. An arrow shows which way the road turns.",
        },
        boost: {
          title: "Charge it, then release",
          body: "A clean drift in a bend fills the boost meter. Release when it says ready, and your car leaps ahead.",
        },
        pass: {
          title: "Overtake from the slipstream",
          body: "Stay a little behind a rival to charge your slipstream. Then pull sideways and pass without touching them.",
        },
      },
      details: {
        controls: {
          title: "On a keyboard",
          body: "Left and right or A and D steer, Space drifts. On a control that you reached with Tab, hold Enter.",
        },
        boosts: {
          title: "Boosts and overtaking points",
          body: "After each boost there's a short wait. Contact and leaving the road charge nothing. Overtaking a rival cleanly pays 60 points, once per rival and race.",
        },
        finish: {
          title: "Places, records and your ghost",
          body: "Places are decided at the finish line. On the three fixed routes your best run drives along as a see-through ghost, and never blocks you.",
        },
        saved: {
          title: "Pausing and saving",
          body: "Race as often as you like. Pause whenever you want and continue from the same spot later. Your records stay on this device, and reach your other devices once you sign in. You can play without a connection, too.",
        },
      },
    },
  },
};

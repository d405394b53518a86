export default {
  hillbikeHub: {
    howto: {
      goal: "Pass every checkpoint and reach the finish ahead of the other two riders.",
      steps: {
        learn: {
          title: "Throttle up, ease off before the crest",
          body: "Hold the throttle to ride. On a long steep climb lean forward as well, or the bike tips over backwards. Brake a little before a crest: whoever shoots over it flies past the slope and lands hard.",
          imageDescription:
            "The bike rides uphill towards a crest with a warning sign. Behind it the ground drops, and a dotted line shows how far a bike would fly.",
        },
        balance: {
          title: "Land along the slope",
          body: "In the air, lean back to lift the nose and forward to lower it. Let go, and the bike levels itself. When both wheels touch the slope together, the landing is perfect and charges your boost.",
        },
        route: {
          title: "From checkpoint to finish",
          body: "You pass the checkpoints just by riding through. The strip at the top shows the next jumps, slopes and gaps; the race ends when your front wheel crosses the finish.",
        },
        practice: {
          title: "Practise, and fall without worry",
          body: "The three-step lesson in the garage teaches the wheelie, the flip and the perfect landing. After a fall you read what went wrong, and a second later you ride on from the last checkpoint.",
        },
      },
      details: {
        controls: {
          title: "Controls",
          body: "Your right thumb has throttle and brake, your left thumb leans back and forward. Slide from one pad to the other without lifting. On a keyboard: up or W for throttle, down or S to brake, left or A to lean back, right or D to lean forward, Escape to pause.",
        },
        physics: {
          title: "Jumps and hazards",
          body: "Sand, mud and water slow you down: take speed along. Wet rock gives little grip: brake early. Reach a gap fast enough to clear it. Lean back on steep descents. Flips, time in the air and wheelies charge your boost, and a good landing pays it out; landing on your head is a fall.",
        },
        finish: {
          title: "Courses and stars",
          body: "Each of the twenty courses has three stars: one for finishing, one for first place and one for its challenge. Finish a course to open the next. The desert also takes 6 stars and the evening hills 12.",
        },
        saved: {
          title: "Pausing and saving",
          body: "Ride as often as you like; there is no limit. Pause whenever you want, also in mid-air, and go on from there later. Stars and best times are kept on this device; once you sign in, your account takes them to your other devices.",
        },
      },
    },
  },
};

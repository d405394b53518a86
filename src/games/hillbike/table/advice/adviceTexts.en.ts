/** Separate from the other texts, because it loads after the board. */
export default {
  guide:
    "You race Teal and Gold over twenty courses. Three red lamps come on, then the green one: press the throttle at that moment for a launch boost. Hold it before green and your wheel only spins.\n\nThe throttle drives, the brake slows, and with both held the brake wins. Leaning back lifts the front wheel, leaning forward pushes it down. On the throttle alone, long steep climbs tip you over: lean forward uphill, and back downhill. A wheelie has a balance point; once past it, lean forward or brake.\n\nIn the air, hold a lean and the bike turns: back for a backflip, forward for a front flip. You need enough speed at the lip for a full turn. Let go, and the bike levels itself to the ground below. A landing along the slope is perfect, one a little off it is good, a sloppy one costs you speed, and one on the head is a fall.\n\nTurns, air and wheelies charge boost. A perfect landing gives you all of it, a good one half, and a sloppy one burns it. The ring on the throttle pad shows your boost, and behind it the charge. The throttle alone takes you to 14 metres a second, boost to almost 20. Take off on boost and your combo grows, up to ×5, and every stunt with it.\n\nAfter a fall you are back at the last checkpoint within two seconds. Your rivals ride bikes like yours, see the same strip of course, and react a moment late, as people do. Teal is careful, Gold is daring. Bikes never collide.\n\nEvery course has three stars: for finishing, for first place and for its challenge. Finish a course to open the next. The desert opens at {{desert}} stars, the evening hills at {{evening}}. Ride into balloons to pop them. The pale rider is the ghost of your best run.\n\nThe strip at the top shows the course ahead: jumps, slopes, gaps, flags and balloons. Keys: Up or W for throttle, Down or S to brake, Left or A to lean back, Right or D to lean forward, Escape to pause.\n\nThe game runs on this device and plays without internet. Your stars are kept here, and follow your account once you sign in.",
  pads: {
    throttle: "Throttle: hold to drive. The ring around it shows charge and boost.",
    brake: "Brake: slows the bike and wins over the throttle.",
    back: "Lean back: lifts the nose; in the air, a backflip.",
    forward: "Lean forward: lowers the nose; in the air, a front flip.",
  },
  lessons: [
    "Wheelie: hold the throttle and lean back until the front wheel lifts. Ride 3 m on the back wheel, then set the front down gently.",
    "Backflip: reach the jump on the throttle, hold lean back in the air until the bike turns once, and let go before the ground.",
    "Perfect landing: in the air, keep the bike parallel to the landing slope. A perfect landing turns the throttle ring into boost.",
  ],
  falls: {
    gap: "You fell into a gap. Reach the lip faster; the strip at the top shows gaps early.",
    climb: "Lean forward on a steep climb so the bike does not loop out.",
    descent: "Lean back on a steep descent so the bike does not pitch onto its nose.",
    loop: "The wheelie went past its balance point. Lean forward or brake to bring the nose down.",
    landing: "That landing was on the head. Stop turning before the ground and match the slope.",
  },
};

export default {
  name: "Head Football",
  ui: {
    title: "Head Football",
    intro:
      "Big heads. A real ball. Score in the right goal and guard the left one: first to five goals wins.",
    canvasLabel:
      "Side view football. You defend the left goal. Arrows or A/D move, Up/W/Space jumps, hold and release K to kick. Both goals stay visible.",
    records: "Wins: {{wins}} of {{matches}} · Best streak {{streak}} · Best margin {{margin}}",
    result: "You {{you}} · Rival {{rival}}",
    win: "You won!",
    lose: "Your rival won",
    cup: "Cup: three wins in a row, one against each rival style · {{n}}/3 · next: {{profile}} rival",
    cupWon: "Cup won",
    cupTitle: "You won the cup!",
    opponent: "{{profile}} rival · {{arena}}",
    comebackLabel: "Comeback · {{profile}} rival · {{arena}}",
    comebackResult:
      "Comeback from 0–2 · You {{you}} · Rival {{rival}} · practice, no records change",
    firstToFive: "First to 5 · You defend the left goal",
    kickoff: "Kick-off! Score in the right goal.",
    recovery: "Ball pinned: neutral kick-off",
    cry: "Goal!",
    yourGoal: "Your goal!",
    rivalGoal: "Rival's goal",
    paused: "Paused safely. Resume when ready.",
    assetFallback:
      "Some art or audio could not load. Simple playable shapes are active. Finish offline preparation before reopening.",
    keyboard:
      "←/→ or A/D: move · ↑/W/Space: jump · Hold K, release to kick · Esc: pause · On a focused pad, Space or Enter holds it",
    lessons: {
      0: "Hold an arrow to move. Try both directions.",
      1: "Jump! You can still steer in the air.",
      2: "Get the ball in front of your foot, then tap Kick.",
      3: "Hold Kick until the ring fills, then release.",
      4: "Ready! Start a match when you like.",
    },
    practiceHint: "Unlimited practice. No records change.",
    charge: "Kick charge",
    cooldown: "Kick cooling down",
    drillsIntro: "Short practice on one skill. No records change.",
    drills: {
      header: {
        name: "Header",
        about: "A ball drops toward you: jump into it and head it into the right goal.",
      },
      volley: {
        name: "Air shot",
        about: "A ball bounces in: kick it before it lands.",
      },
      comeback: {
        name: "Comeback",
        about: "A full match from 0–2 down against your next rival. Practice only.",
      },
    },
    guidance: {
      before: {
        short: "Score in the goal on the right.",
        detail: "Guard the left goal, and move and jump for high balls.",
      },
      pause: {
        short: "Hold and release for more power.",
        detail:
          "Tap for a short kick. Hold to charge a stronger shot, then release. At kick-off, run at the ball at once.",
      },
    },
    start: "Play",
    retry: "Play again",
    retryDrill: "Try again",
    practice: "Practice",
    menu: "Game menu",
    match: "Start match",
    skip: "Skip warm-up",
    resetBall: "Reset ball",
    tutorial: "Warm-up",
    drillsOpen: "Drills",
    drillsTitle: "Drills",
    left: "Move left",
    right: "Move right",
    jump: "Jump",
    kick: "Kick",
    human: "You",
    rival: "Rival",
    profiles: { balanced: "Balanced", defensive: "Defensive", attacking: "Attacking" },
    arenas: { court: "Courtyard", roof: "Sunset roof", stadium: "Night stadium" },
    rules: {
      title: "Head Football guide",
      gotIt: "Got it, let's play!",
      body: "Score five goals before the computer rival. There's no countdown and no two-goal margin. Hold a direction to run; hold both and you stand still. Jump, and steer in the air for headers. Tap for a normal kick, or hold for half a second and release for a stronger one. Your foot must touch the ball, and a miss has the same short cooldown. The ball bounces off heads, bodies, boots and posts. Only the whole ball crossing inside the goal counts. A ball that is pinned for eight seconds gives both players a neutral kick-off. You may hold controls during a kick-off: they act when play starts. The looks of both players are matched automatically. Three arenas and rival styles rotate after every completed match, losses included. The rival reacts with a delay and can err, and moves by the same rules as you. Practice and the warm-up never change records. Pausing, leaving the tab or turning the device lets go of held controls without a kick. Saved matches resume paused, and time away doesn’t count. Wins, streaks and your best margin stay on this device, and reach your other devices once you sign in. They count for no ranking and bring no rewards.",
    },
    connection: {
      degraded: "Reconnecting…",
      opponentLeft: "Your rival left",
      contextLost: "Restoring the pitch…",
    },
    nav: { exit: "Leave game", rules: "Game guide" },
  },
};

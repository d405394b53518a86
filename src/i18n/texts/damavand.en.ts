/**
 * Words the monthly climb: the mountain, match receipts, alliances, past seasons and the guide.
 * `{{n}}` changes meaning by key: metres in `receipt.gain`, a camp's number in `reachedCamp`, a
 * place in `finalPlace`. `{{next}}` takes a whole phrase, as in "Altitude 1200 m; 300 m to camp
 * 2". `breathRange` needs values with their percent sign, but `guide.breath` adds "percentage
 * points" itself. `factors` and `factorHint` need matching keys. `alliances.hint` and `own.short`
 * spell out ten members, and the hint 72 hours, whereas `guide.alliance` takes `{{top}}` and
 * `{{hours}}`; changed rules affect both. With `{{top}}` 10, six climbers totalling 6000 m give
 * 600 m.
 */
export default {
  damavand: {
    title: "Damavand",
    thisSeason: "Damavand this season",
    honorsTitle: "Honors from earlier seasons",
    altitude: "{{n}} m",
    metres: "metres",
    ground: "Foothills",
    onSummit: "On the summit",
    arrow: "Arash's arrow: {{n}} m",
    arrowUnit: "arrow metres",
    toCamp: "{{n}} m to camp {{camp}}",
    toSummit: "{{n}} m to the summit",
    toStation: "{{n}} m to station {{station}}",
    progressLabel: "Altitude {{altitude}} m; {{next}}",
    notPlaced: "Play your first ranked game of the season to appear on the mountain.",
    placePending: "Your place will update shortly.",
    mountainLabel:
      "Mount Damavand: the summit at {{summit}} metres, with {{camps}} camps on the way",
    mine: "You",
    rival: "Next above: {{name}}, {{n}} m higher",
    rivalArrow: "Next above: {{name}}, with {{n}} m more arrow",
    leader: "You are the highest climber this season.",
    finalDays: "The season is ending. Whatever height you gain now stays in your final result.",
    boardHint:
      "Altitude comes from ranked results in every game and restarts from zero each month. Each game's rank is separate and never resets.",
    orderHint:
      "Higher altitude ranks first. At the summit, Arash’s arrow distance orders the summiteers.",
    empty: "Nobody is on the mountain yet",
    emptyHint: "Be the first climber of the season.",
    neighbours: "Climbers near you",
    friends: "Your friends on the mountain",
    breath: {
      title: "Today's breath",
      label: "Today's breath in this game: {{share}}",
      hint: "Today’s ranked wins and draws in this game reduce breath for the next result. It refills at midnight in Tehran.",
    },
    honor: {
      arash: "Arash of the season",
      archer: "Archer",
      summiteer: "Conqueror of Damavand",
    },
    receipt: {
      gain: "You climbed {{n}} m",
      loss: "You slipped {{n}} m",
      still: "Your altitude did not change",
      arrowGain: "Your arrow flew {{n}} m further",
      arrowLoss: "Your arrow fell back {{n}} m",
      reachedCamp: "You reached camp {{n}}. You cannot fall below it this season.",
      reachedStation: "You reached station {{n}}.",
      reachedSummit: "You conquered the summit of Damavand!",
      overtook: "You passed {{name}}",
      next: "Next above: {{name}}, {{n}} m higher",
      trackLabel: "From {{from}} m to {{to}} m",
      why: "Why this much?",
      gateClosed: "Your reliability is low; wins add no altitude until finishing games raises it.",
      floorHeld: "The camp held you; you fell no further.",
      factors: {
        strength: "Opponent strength",
        air: "Thin air",
        breath: "Today's breath",
        game: "Game weight",
        pair: "Repeated opponent",
        relief: "Uneven loss",
      },
      factorHint: {
        strength: "a stronger opponent, a longer step",
        air: "the higher you stand, the shorter the step",
        breath: "Today’s wins and draws in this game",
        game: "games of chance count for less",
        pair: "Repeat meetings with the same opponent this season, across games",
        relief: "losing to a much stronger opponent costs less",
      },
    },
    alliances: {
      title: "Group ascent",
      hint: "An alliance's altitude is a tenth of the total of its ten highest members. A member counts 72 hours after joining.",
      mountainLabel: "The top alliances' flags on Mount Damavand, each at its own height",
      rowLabel: "{{name}}, place {{position}}, altitude {{altitude}} m",
      unranked: "No ascent recorded for this alliance yet",
      empty: "No alliance is on the mountain yet",
      emptyHint: "As members climb, alliances line up here by altitude.",
    },
    roster: {
      title: "This season's group ascent",
      place: "Place {{n}} among alliances",
      empty: "Nobody in the alliance is on the mountain yet.",
      openSlots: "Open slots: {{n}}. Every member who climbs raises the alliance.",
      loadFailed: "The group ascent didn't load. Try again.",
      own: {
        counted: "Your climb counts toward the alliance's altitude.",
        waiting: "Your climbs count toward the alliance from {{date}}.",
        ground:
          "You're not on the mountain yet. Your first ranked win starts counting for the alliance too.",
        short: "Climb {{n}} m more and you're among the alliance's top ten.",
      },
    },
    hall: {
      title: "Hall of honors",
      subtitle: "How each Damavand season ended. Honors are titles and badges, with no gem reward.",
      finalPlace: "Final rank {{n}}",
      record: "Ranked games: {{results}}, wins: {{wins}} · highest altitude {{peak}} m",
      finishers: "The season's highest climbers",
      noFinishers: "Nobody climbed in this season.",
      emptyMine: "You have no finished season yet",
      emptyMineHint: "When a season you played ranked in ends, its result appears here.",
      emptyAll: "No season has ended yet",
      emptyAllHint: "Once the first season ends, its highest climbers are recorded here.",
      tabs: {
        label: "Hall sections",
        mine: "My seasons",
        all: "All seasons",
      },
    },
    card: {
      share: "Share season card",
      preparing: "Preparing your season card",
      season: "Damavand · {{season}}",
      saved: "Season card saved.",
      failed: "The season card couldn't be made. Try again.",
    },
    guide: {
      title: "Damavand & ranking guide",
      intro: "One mountain a month; every win is a step toward the summit.",
      routeTitle: "This season’s route",
      eligible: "Eligible ranked results from every game contribute to one shared climb.",
      currentRules: "Map and rules for {{season}}",
      stops: "Camps and summit",
      loading: "Loading this season’s map and rules…",
      loadFailed: "This season’s rules could not load. You can still read the general guide.",
      betweenSeasons:
        "There is no active season yet. Its map and exact figures appear here when one starts.",
      offline:
        "You’re offline. Keep reading the guide; reconnect for the current season’s map and figures.",
      rulesUnavailable: "Exact figures appear when the current season’s rules are available.",
      scoreTitle: "How do wins, losses and breath work?",
      scoreHint: "The size of a step depends on the opponent and the match.",
      winTitle: "When you win",
      winBody: "A step upward, scaled by the conditions of that result.",
      lossTitle: "When you lose",
      lossBody:
        "A share of the distance above your last camp is lost, not a share of your total altitude.",
      draw: "A draw combines half the upward step with half the applicable loss, so it need not be zero. Middle places in multiplayer games also combine gains and losses. Your teammate is not an opponent.",
      factors:
        "Stronger opponents can mean longer steps. Altitude, remaining breath, game weight and repeated opponents scale the gain. Losing to a much stronger opponent can cost less altitude.",
      examplesTitle: "Some examples",
      examplesHint:
        "Teaching example: settled opponent rank {{rating}}, full breath, full game weight, no repeat-opponent reduction and sufficient conduct. These are not a promise about your next win; the summit can cap a step.",
      lossFootnote:
        "The last column applies only to the distance above the last camp. That distance is zero when standing on the camp. Win steps are shown before the summit caps them.",
      breathRange: "Each game’s breath: {{full}} down to {{floor}}",
      breath:
        "Breath is a gain multiplier, not a life or shield. A full win spends {{win}} percentage points and a draw {{draw}} for the next result; a loss spends none. Each game has separate breath, restored at midnight in Tehran.",
      pairTitle: "Meeting the same opponent again",
      pairFirst: "First {{n}} meetings",
      pairNext: "Meeting {{n}}",
      pairLast: "Meeting {{n}} onward",
      pair: "These percentages scale the upward step. Meetings count across all games for the whole season; they need not be consecutive or wins. At multi-opponent tables the lowest factor applies. This factor does not reduce skill-rating changes or altitude losses.",
      arrowLoss:
        "On the summit a full loss removes {{share}} of your current arrow distance; it cannot go negative. Any excess step when reaching the summit does not carry over to the arrow.",
      conduct:
        "Low conduct can stop altitude gains while losses still apply. Avoid repeatedly abandoning matches and finish real games to recover. An allowed surrender differs from abandonment.",
      receipt: "After every ranked match, your climb receipt shows what shaped the step.",
      rankTitle: "Your rank in each game",
      rank: "Rank changes with results, opponent strength and confidence in your skill. You start in placement: a minimum match count alone is not enough; your skill must also settle. Each game’s rank card shows its own progress and requirements.",
      board:
        "A game’s board requires settled skill, enough valid matches this month and recent play. Being absent from the board does not erase your rank.",
      order:
        "Damavand sorts by altitude, then arrow distance, then the earlier time reaching the current position. Boards refresh periodically, so a new result may not appear immediately.",
      seasonTitle: "Season’s end and honors",
      season:
        "Each season is one Solar Hijri month, on Tehran time. A match belongs to the season in which it started. Once results settle, they remain in the Hall of Honors. The new month’s altitude starts at zero; skill rank and account level remain.",
      summiteer:
        "Players on the summit at season end earn this title; the leading finishers can earn a higher one.",
      archer: "Summiteers in final places 2 through {{n}}.",
      arash: "The final first-place finisher, provided they reached the summit.",
      quorum:
        "Arash of the Season and Archer require at least {{n}} climbers in the season, not {{n}} summiteers.",
      honorDuration:
        "These honors are titles and badges, not gem prizes. The record remains; the wearable title lasts until the end of the following season.",
      allianceTitle: "Your alliance’s ascent",
      alliance:
        "Add the altitude of up to {{top}} leading eligible members, then divide by the fixed number {{top}}, even if fewer members have climbed. Members count after {{hours}} hours of membership. Arrow distance is not added to alliance altitude.",
      fair: "Gems, purchases and XP boosts buy neither skill rank nor altitude.",
      conceptsTitle: "How do altitude, rank and level differ?",
      unrated:
        "Friendly rooms, parties, bots, solo and same-device play do not count. A win without sufficient participation or valid competition may earn no altitude.",
      concepts: {
        height: {
          title: "Damavand altitude",
          body: "Ranked results across games build one shared altitude. Every Solar Hijri month starts again at the foot of the mountain.",
        },
        skill: {
          title: "Rank in each game",
          body: "Chess, Ludo and each ranked game have separate skill ranks. They never reset with the month or add up across games.",
        },
        level: {
          title: "Account level",
          body: "Experience raises your account level. It is separate from Damavand altitude and skill rank.",
        },
      },
      steps: {
        play: {
          title: "Play and climb",
          body: "An eligible win adds altitude, but steps vary. Opponent strength and match conditions affect their size.",
        },
        camp: {
          title: "Camps hold you",
          body: "Once you reach a camp, you cannot fall below it that season. The small stations before camp one only break up the journey; they are not extra camps.",
        },
        summit: {
          title: "At the summit, Arash’s arrow",
          body: "At the summit your altitude stays fixed and Arash’s arrow starts at zero. Later results move the arrow forward or back; you keep the summit.",
        },
      },
      columns: {
        band: "Starting at",
        win: "Win step",
        loss: "Loss rate",
      },
    },
  },
};

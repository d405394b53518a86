/**
 * Words a player's rank: tiers, points, placement progress, and the reasons a result did or did
 * not change the rating. The _one and _other endings are plural forms, so 1 gives "1 point to
 * Gold" and 5 gives "5 points to Gold". The number shown comes from {{n}}, so it must agree with
 * the count that picks the form. With 3 played and 5 required, placementProgress reads "3 of 5
 * placement matches". Of the decision texts, accepted is the one that explains a change.
 */
export default {
  rank: {
    placing: "Placing",
    tier: {
      bronze: "Bronze",
      silver: "Silver",
      gold: "Gold",
      diamond: "Diamond",
      master: "Master",
      legend: "Legend",
    },
    points: "Rank",
    why: "Why this much?",
    level: "Level {{n}}",
    xp: "{{n}} XP",
    pointsValue_one: "{{n}} point",
    pointsValue_other: "{{n}} points",
    toNext_one: "{{n}} point to {{tier}}",
    toNext_other: "{{n}} points to {{tier}}",
    topTier: "Top rank",
    placementProgress: "{{played}} of {{required}} placement matches",
    placementPending: "Placement matches done. Your rank is on its way",
    best: "Best rank",
    monthPlace: "#{{n}} this month",
    placementEvidence:
      "Placement is still in progress. Results, opponent strength and confidence affect rank changes.",
    publishedPlace: "Rating at the last update was {{points}}",
    boardQualification:
      "{{played}} / {{required}} qualifying matches this month; a settled rank and recent play are needed for the board.",
    seasonHint:
      "A game rank does not reset when a month starts. What restarts from zero each month is your altitude on Damavand.",
    decision: {
      accepted: "The change reflects the result, opponent strength and confidence.",
      insufficient: "There was not enough participation to rate this result.",
      walkover: "A win without enough opposition does not add rank.",
      history_unavailable: "The trusted match history is incomplete; rank did not change.",
    },
  },
};

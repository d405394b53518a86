export default {
  leaderboard: {
    title: "Rankings",
    onlineOnly:
      "Only ranked matches move these boards; bot, private-room and same-device games are just for fun.",
    error: "Couldn’t load the leaderboard. Try again.",
    guide: "Guide",
    map: "Map",
    leaders: "Leaders",
    nearby: "Near me",
    friends: "Friends",
    friend: "Friend",
    gap: {
      altitude: {
        ahead: "{{n}} m ahead",
        behind: "{{n}} m behind",
        equal: "Same height",
      },
      arrow: {
        ahead: "Arrow {{n}} m ahead",
        behind: "Arrow {{n}} m behind",
        equal: "Same arrow distance",
      },
      points: {
        ahead: "{{n}} pts ahead",
        behind: "{{n}} pts behind",
        equal: "Same rating",
      },
    },
    views: "Show players",
    more: "Show more players",
    moreFailed: "Couldn’t load more players.",
    toTop: "Back to the leaders",
    climb: "Altitude across all ranked games this month",
    skill: "Your skill rating carries over each season.",
    pickGame: "Pick a game",
    place: "Rank {{n}}",
    noSeason: "No season is running",
    noSeasonHint: "When the next one opens, its board will be right here.",
    you: "You",
    ladderTitle: "This game’s ranking",
    ladderHint: "The same permanent game rank. Active-player places refresh periodically.",
    ladderEmpty: "No eligible players yet.",
    ladderEmptyHint:
      "Ranks are preserved. Qualifying play and recent activity earn a place on the board.",
    mine: "Your standing",
    unplacedTitle: "No rank in this game yet",
    unplacedHint:
      "Start with ranked play. Join the board once your skill settles and you meet this month’s requirements.",
    playRanked: "Play ranked",
    boards: {
      label: "Ranking boards",
      games: "Games",
      alliances: "Alliances",
    },
    podium: {
      players: "Top three players",
    },
    alliances: {
      joinHint: "Join an alliance or found your own.",
      offline: "Connect to the internet to see the alliance rankings.",
    },
  },
};

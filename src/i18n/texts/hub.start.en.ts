export default {
  hub: {
    startMode: "Start game",
    playerRange_one: "{{players}} player",
    playerRange_other: "{{players}} players",
    unavailable: {
      coming: "Coming soon",
    },
  },
};

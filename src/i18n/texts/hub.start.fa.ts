export default {
  hub: {
    startMode: "شروع بازی",
    playerRange_one: "{{players}} نفره",
    playerRange_other: "{{players}} نفره",
    unavailable: {
      coming: "به‌زودی می‌آید",
    },
  },
};

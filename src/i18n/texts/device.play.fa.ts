export default {
  device: {
    restartWarning: "بازی فعلی پاک می‌شود و یک بازی تازه شروع می‌شود.",
  },
};

export default {
  officialChannels: {
    title: "Follow Tarnivo",
    instagram: "Follow on Instagram",
    telegram: "Join the Telegram channel",
    offline: "Connect to the internet to open Tarnivo’s official channels.",
  },
};

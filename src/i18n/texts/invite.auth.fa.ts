export default {
  invite: {
    login: {
      title: "دوستت منتظر توست",
      body: "وارد شو تا سر میز دوستت بنشینی.",
    },
  },
};

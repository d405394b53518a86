export default {
  invite: {
    login: {
      title: "Your friend is waiting",
      body: "Sign in to take your seat at your friend’s table.",
    },
  },
};

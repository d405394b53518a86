export default {
  landing: {
    findByCode: "Find by player code",
  },
};

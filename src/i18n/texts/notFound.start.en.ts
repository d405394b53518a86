export default {
  notFound: {
    title: "Page not found",
    body: "The address may be wrong, or the page has moved.",
    home: "Go home",
    browse: "Browse games",
  },
};

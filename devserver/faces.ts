/** The built-in portraits. */
const FACES = [
  "fox-coral",
  "panda-teal",
  "tiger-amber",
  "lion-indigo",
  "frog-lime",
  "monkey-cobalt",
  "koala-lavender",
  "penguin-ice",
  "owl-magenta",
  "wolf-silver",
  "hamster-peach",
  "rabbit-lilac",
  "red-panda-rust",
  "raccoon-mint",
  "bear-cyan",
  "deer-green",
  "otter-aqua",
  "parrot-scarlet",
];

/** The default portrait, derived from the id, so that players look different. */
export function faceOf(publicId: string): string {
  return FACES[Number.parseInt(publicId, 36) % FACES.length]!;
}

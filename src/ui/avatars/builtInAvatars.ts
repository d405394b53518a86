import pictures from "virtual:pictures/avatars";

/** A portrait that comes with the application. */
export interface BuiltInAvatar {
  id: string;
  source: string;
  /** The text that names the animal. */
  labelKey: string;
  /** The colour behind it. */
  accent: string;
}

/** The product itself doesn't call this: it is part of what other modules may rely on. */
export const defaultAvatarId = "fox-coral";

export const builtInAvatars: readonly BuiltInAvatar[] = [
  avatar("fox", "coral"),
  avatar("panda", "teal"),
  avatar("tiger", "amber"),
  avatar("lion", "indigo"),
  avatar("frog", "lime"),
  avatar("monkey", "cobalt"),
  avatar("koala", "lavender"),
  avatar("penguin", "ice"),
  avatar("owl", "magenta"),
  avatar("wolf", "silver"),
  avatar("hamster", "peach"),
  avatar("rabbit", "lilac"),
  avatar("red-panda", "rust", "redPanda"),
  avatar("raccoon", "mint"),
  avatar("bear", "cyan"),
  avatar("deer", "green"),
  avatar("otter", "aqua"),
  avatar("parrot", "scarlet"),
];

/** The portrait of this id; the first one for whoever chose none that we know. */
export function builtInAvatar(id: string | null | undefined): BuiltInAvatar {
  return builtInAvatars.find((avatar) => avatar.id === id) ?? builtInAvatars[0]!;
}

function avatar(animal: string, accent: string, label = animal): BuiltInAvatar {
  const id = `${animal}-${accent}`;
  return { id, source: pictures[id] ?? "", labelKey: `profile.avatars.${label}`, accent };
}

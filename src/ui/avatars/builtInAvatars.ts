import pictures from "virtual:pictures/avatars";

export interface BuiltInAvatar {
  id: string;
  source: string;
  /** Key of the animal's name. */
  labelKey: string;
  /** Background colour. */
  accent: string;
}

/** Unused in the application, but part of the kit's public interface. */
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

/** Falls back to the first portrait for unknown ids. */
export function builtInAvatar(id: string | null | undefined): BuiltInAvatar {
  return builtInAvatars.find((avatar) => avatar.id === id) ?? builtInAvatars[0]!;
}

function avatar(animal: string, accent: string, label = animal): BuiltInAvatar {
  const id = `${animal}-${accent}`;
  return { id, source: pictures[id] ?? "", labelKey: `profile.avatars.${label}`, accent };
}

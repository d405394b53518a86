import { useState } from "react";
import { latePart } from "@/core/defer/latePart";
import type { Appearance } from "@/domain/appearance";
import { Picture } from "../artwork/Picture";
import { joinClasses } from "../foundations/joinClasses";
import { avatarSlotSize } from "./avatarSrc";
import { builtInAvatar } from "./builtInAvatars";
import { hasMountainMark, type MountainMark } from "./mountainMark";
import { UploadedAvatarImage } from "./UploadedAvatarImage";
import { useEquippedFrame } from "./useUnexpired";

/* Few players have these, so they are loaded on demand. */
const AvatarFrame = latePart(() => import("./AvatarFrame"), "AvatarFrame");
const CampPip = latePart(() => import("./CampPip"), "CampPip");

export interface AvatarProps {
  /** The uploaded picture. */
  url?: string | null;
  /** Id of the built-in portrait, for players without an uploaded picture. */
  avatar?: string | null;
  alt?: string;
  /** Must set the size, for example `size-12`. */
  className?: string;
  appearance?: Appearance | null;
  mark?: MountainMark | null;
  /** For the player's own portrait, which is visible from the start. */
  eager?: boolean;
}

/** Falls back from the uploaded picture to the built-in portrait. */
export function Avatar({
  url,
  avatar,
  alt = "",
  className = "size-24",
  appearance,
  mark,
  eager = false,
}: AvatarProps) {
  const [gone, setGone] = useState<string | null>(null);
  const builtIn = builtInAvatar(avatar);
  const frame = useEquippedFrame(appearance);
  const uploaded = url && url !== gone ? url : null;

  const picture = (
    <span
      className={joinClasses("ds-avatar", !uploaded && "avatar-portrait", className)}
      data-avatar-frame={frame ?? undefined}
      data-avatar-accent={uploaded ? undefined : builtIn.accent}
    >
      {uploaded && (
        <UploadedAvatarImage
          url={uploaded}
          alt={alt}
          eager={eager}
          slot={avatarSlotSize(className)}
          onGone={() => setGone(uploaded)}
        />
      )}
      {!uploaded && (
        <Picture
          src={builtIn.source}
          alt={alt}
          width={96}
          height={96}
          loading={eager ? "eager" : "lazy"}
          className="avatar-portrait__image"
        />
      )}
      {frame && <AvatarFrame frame={frame} />}
    </span>
  );

  if (!hasMountainMark(mark)) return picture;
  const fills = className.split(/\s+/).includes("size-full");
  return (
    <span className={joinClasses("ds-avatar-mark", fills && "ds-avatar-mark--fill")}>
      {picture}
      <CampPip mark={mark} />
    </span>
  );
}

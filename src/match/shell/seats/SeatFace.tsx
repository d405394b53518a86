/*
 * Draws the face of a seat in one of two ways: bots get a picture with an icon as fallback, people
 * get an `Avatar` with their own image and appearance.
 */
import { Picture } from "@/ui/artwork/Picture";
import { Avatar } from "@/ui/avatars/Avatar";
import { avatarSrc } from "@/ui/avatars/avatarSrc";
import { Icon } from "@/ui/icons/Icon";
import type { MatchSeat } from "../../matchSeat";

/**
 * Limited to what drawing needs, so the reduced view of a seat card's portrait fits too.
 */
type FaceOf = Pick<MatchSeat, "isBot" | "avatar" | "avatarUrl" | "appearance" | "camp" | "summit">;

/** The avatar of a seat. Fills its container. */
export function SeatFace({ view }: { view: FaceOf }) {
  if (view.isBot) {
    return (
      <span className="game-bot-face">
        <Picture
          src={avatarSrc(view)}
          width={256}
          height={256}
          className="size-full object-contain"
          fallback={<Icon name="bot" size="lg" />}
        />
      </span>
    );
  }
  return (
    <Avatar
      eager
      url={view.avatarUrl}
      avatar={view.avatar}
      appearance={view.appearance}
      mark={view}
      className="size-full"
    />
  );
}

import { Avatar } from "@/ui/avatars/Avatar";
import { Icon } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import type { SeatView } from "./seatView";

/** The portrait of whoever sits there, as large as its surroundings. */
export function SeatFace({ view }: { view: SeatView }) {
  if (view.isBot) {
    return (
      <span className="game-bot-face">
        <Illustration name="bot" icon="bot" size="fill" fallback={<Icon name="bot" size="lg" />} />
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

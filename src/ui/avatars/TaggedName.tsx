import "./taggedName.css";
import type { PlayerCard } from "@/domain/people";
import { joinClasses } from "../foundations/joinClasses";
import { PlayerName } from "./PlayerName";

interface TaggedNameProps {
  player: Pick<PlayerCard, "appearance" | "allianceTag">;
  className?: string;
  "aria-hidden"?: "true";
  /** The name to show, which may differ from `player.name`. */
  children: string;
}

/** A player's name, followed by the tag of their alliance. */
export function TaggedName({ player, className, children, ...rest }: TaggedNameProps) {
  const { appearance, allianceTag } = player;
  return (
    <PlayerName
      {...rest}
      appearance={appearance}
      className={joinClasses(className, allianceTag && "ds-tagged-name")}
      data-tag={allianceTag || undefined}
    >
      {allianceTag ? `${children} ` : children}
    </PlayerName>
  );
}

/*
 * Draws the party as a strip of faces: the invite button, then the members, then the open
 * invitations. PartySeats works out the roles of all members before rendering, since one member on
 * the bench changes what is written under the others. The three kinds of entry end in Seat, which
 * gives them the same layout and decides whether they can be pressed. Presses are passed to the
 * parent, with the player's id where there is one.
 */
import type { ReactNode } from "react";
import { useCountdownFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Avatar } from "@/ui/avatars/Avatar";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import type { Party, PartyInvite, PartyMember } from "./party";
import { type PartySeatRole, partySeatRole } from "./partySeatRole";
import { useOpenInvites } from "./useOpenInvites";

interface PartySeatsProps {
  party: Party;
  onInvite: () => void;
  onMember: (publicId: string) => void;
  onInvitee: (publicId: string) => void;
}

/** Members and invited players. */
export function PartySeats({ party, ...on }: PartySeatsProps) {
  const { t } = useTranslation();
  const countdown = useCountdownFormat();
  // The entries from this hook carry the secondsLeft that the countdown under each invited player
  // needs.
  const invites = useOpenInvites(party.invites);
  // Has one role per member in the same order, so roles[index] below belongs to the member at that
  // index.
  const roles = party.members.map((member) => partySeatRole(party, member));
  // Roles are only shown if somebody isn't playing.
  const isSplit = roles.includes("bench");
  // With the roles playing and playing, no role is written; with playing and bench, both are. The
  // roles "ready" and "atTable" are written either way. Members without an id use their index as
  // the key.
  return (
    <ul aria-label={t("party.members")} className="ds-party-strip">
      <Seat
        label={t("party.invite.row")}
        picture={
          <span className="ds-party-seat__add">
            <Icon name="addFriend" />
          </span>
        }
        name={<span className="text-ds-special">{t("party.invite.action")}</span>}
        onPress={on.onInvite}
      />
      {party.members.map((member, index) => (
        <MemberSeat
          key={member.publicId ?? index}
          member={member}
          role={roles[index] === "playing" && !isSplit ? null : roles[index]!}
          onPress={on.onMember}
        />
      ))}
      {invites.map((invite) => (
        <Seat
          key={invite.publicId}
          picture={<Face player={invite} className="opacity-45" />}
          name={<bdi className="text-ds-muted">{invite.name}</bdi>}
          note={t("party.invitedShort", { time: countdown(invite.secondsLeft) })}
          onPress={() => on.onInvitee(invite.publicId)}
        />
      ))}
    </ul>
  );
}

/**
 * The Record type requires a colour for each role, so a new role doesn't compile until it has one
 * here.
 */
const ROLE_COLORS: Record<PartySeatRole, string> = {
  playing: "text-ds-special",
  ready: "text-ds-success",
  bench: "text-ds-faint",
  atTable: "text-ds-action",
};

interface MemberSeatProps {
  member: PartyMember;
  /**
   * Null leaves out the note under the name.
   */
  role: PartySeatRole | null;
  onPress: (publicId: string) => void;
}

/**
 * A member without a publicId gets no onPress, because there is no id to open a sheet or profile
 * with, and Seat then shows plain content. The bench role fades the face, and ready adds a check
 * mark.
 */
function MemberSeat({ member, role, onPress }: MemberSeatProps) {
  const { t } = useTranslation();
  const { publicId, name, appearance, leader } = member;
  return (
    <Seat
      picture={
        <>
          <Face player={member} className={role === "bench" ? "opacity-55" : undefined} />
          {leader && (
            <span className="ds-party-seat__badge ds-party-seat__badge--leader">
              <Icon name="crownHost" size="sm" label={t("party.leader")} />
            </span>
          )}
          {role === "ready" && (
            <span className="ds-party-seat__badge ds-party-seat__badge--ready">
              <Icon name="check" size="sm" />
            </span>
          )}
        </>
      }
      name={
        <PlayerName appearance={appearance} className="font-extrabold">
          {name}
        </PlayerName>
      }
      note={role && <span className={ROLE_COLORS[role]}>{t(`party.role.${role}`)}</span>}
      onPress={publicId !== null ? () => onPress(publicId) : undefined}
    />
  );
}

/**
 * Invitations and members share the fields that the avatar needs, so one component serves both.
 */
function Face({ player, className }: { player: PartyInvite | PartyMember; className?: string }) {
  const { avatarUrl, avatar, appearance } = player;
  return (
    <Avatar
      url={avatarUrl}
      avatar={avatar}
      appearance={appearance}
      mark={player}
      className={joinClasses("size-12", className)}
    />
  );
}

interface SeatProps {
  /**
   * Names the button and has no effect if there is no onPress.
   */
  label?: string;
  picture: ReactNode;
  name: ReactNode;
  note?: ReactNode;
  onPress?: () => void;
}

/**
 * Both branches show the same content, so a seat looks alike whether or not it can be pressed. An
 * empty note takes no line.
 */
function Seat({ label, picture, name, note, onPress }: SeatProps) {
  const content = (
    <>
      <span className="relative size-12">{picture}</span>
      <span className="ds-party-seat__line">{name}</span>
      {note && <span className="ds-party-seat__line text-ds-faint">{note}</span>}
    </>
  );
  return (
    <li className="ds-party-seat">
      {onPress ? (
        <Pressable scale="control" label={label} className="ds-party-seat__face" onClick={onPress}>
          {content}
        </Pressable>
      ) : (
        <span className="ds-party-seat__face">{content}</span>
      )}
    </li>
  );
}

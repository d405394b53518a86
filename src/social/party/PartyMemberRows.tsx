/*
 * Builds the rows of a member's sheet: seat changes first, then the caller's children, then
 * promotion and removal. planSeatChange decides whether the seat part is one toggle, a row for
 * each possible swap, or nothing. A seat change is sent at once through actions.run, while
 * promotion and removal are only reported through onAsk, so that the caller can ask for
 * confirmation first.
 */
import type { ReactNode } from "react";
import { isolateText } from "@/core/format";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import type { Party, PartyMember } from "./party";
import { partyApi } from "./partyApi";
import { planSeatChange } from "./seatChange";
import type { PartyActions } from "./usePartyActions";

interface PartyMemberRowsProps {
  party: Party;
  me: string | null;
  /**
   * A member's publicId can be null, but requests need one, so the caller has to pass a member
   * with a known id.
   */
  member: PartyMember & { publicId: string };
  seatCounts: readonly number[] | null;
  actions: PartyActions;
  onDone: () => void;
  onAsk: (kind: "promote" | "kick") => void;
  /** Explanation above actions that can't be undone. */
  children: ReactNode;
}

/** The leader's actions for a member. */
export function PartyMemberRows({ party, me, member, seatCounts, ...rest }: PartyMemberRowsProps) {
  const { actions, onDone, onAsk } = rest;
  const { t } = useTranslation();
  const { publicId } = member;
  // Each option carries the complete new list of participants, not a difference. With a and b
  // playing, c on the bench and only 2 players allowed, the options for c are [c, b] and [a, c].
  const plan = planSeatChange(party, seatCounts, publicId);
  const isSeated = party.participants.includes(publicId);
  const isMe = publicId === me;
  // Ends the text key when the leader looks at their own seat, as in "party.member.unseatSelf".
  const ending = isMe ? "Self" : "";

  async function seat(participants: readonly string[]): Promise<void> {
    const request = () => partyApi.setParticipants(participants);
    // The sheet stays open if the request fails, so the player can try again.
    if (await actions.run("seat", request, publicId)) onDone();
  }

  return (
    <>
      {plan?.kind === "toggle" && (
        <ActionRow
          icon={<Icon name={isSeated ? "removeFriend" : "play"} />}
          label={t(`party.member.${isSeated ? "unseat" : "seat"}${ending}`)}
          disabled={actions.busy !== null}
          onClick={() => void seat(plan.participants)}
        />
      )}
      {plan?.kind === "swaps" &&
        plan.swaps.map(({ other, participants }) => (
          <ActionRow
            key={other.publicId}
            icon={<Icon name="refresh" />}
            label={t(`party.member.${isSeated ? "swapOut" : "swapIn"}${ending}`, {
              name: isolateText(other.name),
            })}
            disabled={actions.busy !== null}
            onClick={() => void seat(participants)}
          />
        ))}
      {rest.children}
      {!isMe && (
        <>
          <ActionRow
            icon={<Icon name="crownHost" />}
            label={t("party.member.promote")}
            onClick={() => onAsk("promote")}
          />
          <ActionRow
            tone="danger"
            icon={<Icon name="removeFriend" />}
            label={t("party.member.kick")}
            onClick={() => onAsk("kick")}
          />
        </>
      )}
    </>
  );
}

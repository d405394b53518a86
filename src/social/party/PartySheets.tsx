/*
 * Shows the sheet that the parent has opened, and a confirmation before leaving, promoting or
 * kicking. The parent owns the open sheet, while the pending question is state in PartySheets: ask
 * closes the one and opens the other. Each has a second state with its last value, so there is
 * still something to show while it closes. contentOf looks up players in the current party on each
 * render, and wordsOf returns a question's texts together with its request, so the two always
 * belong to the same question.
 */
import { type ReactNode, useState } from "react";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { isolateText } from "@/core/format";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { Sheet } from "@/ui/overlays/Sheet";
import { useOpenPlayerProfile } from "../friends/useOpenPlayerProfile";
import { PartyGamePicker } from "./PartyGamePicker";
import { PartyInvitations } from "./PartyInvitations";
import { PartyMemberRows } from "./PartyMemberRows";
import type { Party } from "./party";
import { partyApi } from "./partyApi";
import type { PartyActions } from "./usePartyActions";

/**
 * Holds only the id of a player, so that an open sheet follows changes to the party instead of
 * showing an old copy.
 */
export type PartySheet =
  { kind: "more" | "game" | "invite" } | { kind: "member" | "invitee"; publicId: string };

/**
 * The name is stored with the question, so the confirmation can still show it if the player leaves
 * the party meanwhile.
 */
type Question = { kind: "leave" } | { kind: "kick" | "promote"; publicId: string; name: string };

interface PartySheetsProps {
  party: Party;
  me: string | null;
  game: GameProfile | undefined;
  actions: PartyActions;
  sheet: PartySheet | null;
  onClose: () => void;
  /** Opens with the question whether to leave. */
  toLeave: boolean;
  /**
   * Called only after the party was left successfully. PartyPage passes it if the page was opened
   * to leave, to go back from there.
   */
  onLeft?: () => void;
}

/** The sheets of the party's room, and confirmations of actions that can't be undone. */
export function PartySheets({
  party,
  me,
  game,
  actions,
  sheet,
  onClose,
  toLeave,
  onLeft,
}: PartySheetsProps) {
  const { t } = useTranslation();
  // Keeps the content during the exit animation.
  const [shown, setShown] = useState(sheet);
  // Updating state during rendering makes React start again before the old content is shown. After
  // that, shown is the same object as sheet, so it happens once per opened sheet.
  if (sheet !== null && sheet !== shown) setShown(sheet);
  // toLeave only counts on mounting; a later change neither opens nor closes the question.
  const [question, setQuestion] = useState<Question | null>(toLeave ? { kind: "leave" } : null);
  const [shownQuestion, setShownQuestion] = useState(question);
  if (question !== null && question !== shownQuestion) setShownQuestion(question);

  // Closes the sheet first, so that it and the confirmation aren't open together.
  const ask = (next: Question) => {
    onClose();
    setQuestion(next);
  };
  // Null also closes the sheet when its player is gone, even though the parent still holds the
  // sheet value.
  const content = shown && contentOf(shown);
  // The modal is rendered even before the first question, so it needs some words; it stays closed
  // because question is null.
  const { title, body, label, send } = wordsOf(shownQuestion ?? { kind: "leave" });

  return (
    <>
      <Sheet
        open={sheet !== null && content !== null}
        title={content?.title}
        onClose={onClose}
        fitKeyboard={shown?.kind === "game"}
      >
        <div className="flex flex-col gap-2">{content?.body}</div>
      </Sheet>
      <ConfirmModal
        open={question !== null}
        title={title}
        description={body}
        confirmLabel={label}
        busy={actions.busy !== null}
        onClose={() => setQuestion(null)}
        onConfirm={async () => {
          // The question stays open until the request is finished, and then closes whether or not
          // it succeeded.
          await send();
          setQuestion(null);
        }}
      />
    </>
  );

  /** Returns null if the member has left meanwhile. */
  function contentOf(about: PartySheet): { title: ReactNode; body: ReactNode } | null {
    switch (about.kind) {
      case "more":
        return {
          title: t("party.more"),
          body: (
            <ActionRow
              tone="danger"
              icon={<Icon name="signOut" />}
              label={t("party.leave")}
              onClick={() => ask({ kind: "leave" })}
            />
          ),
        };
      case "game":
        return {
          title: t("party.game.sheetTitle"),
          body: (
            <PartyGamePicker
              current={party.gameId}
              disabled={actions.busy !== null}
              onPick={async (id) => {
                // If the game couldn't be set, the picker stays open for another choice.
                if (await actions.run("game", () => partyApi.setGame(id), id)) onClose();
              }}
            />
          ),
        };
      case "invite":
        return {
          title: t("party.invite.sheetTitle"),
          body: <PartyInvitations party={party} actions={actions} />,
        };
      case "member": {
        const member = party.members.find(({ publicId }) => publicId === about.publicId);
        if (!member) return null;
        // This id is known to be a string, unlike member.publicId, so it is spread over the member
        // to meet the type of PartyMemberRows.
        const { publicId } = about;
        return {
          title: <bdi>{member.name}</bdi>,
          body: (
            <PartyMemberRows
              party={party}
              me={me}
              member={{ ...member, publicId }}
              seatCounts={game?.roomSeatCounts ?? null}
              actions={actions}
              onDone={onClose}
              onAsk={(kind) => ask({ kind, publicId, name: member.name })}
            >
              <ProfileRow publicId={publicId} onOpen={onClose} />
            </PartyMemberRows>
          ),
        };
      }
      case "invitee": {
        // The invitation may have been answered or cancelled since the sheet was opened.
        const invitee = party.invites.find(({ publicId }) => publicId === about.publicId);
        if (!invitee) return null;
        const { publicId, name, invitedBy } = invitee;
        return {
          title: <bdi>{name}</bdi>,
          body: (
            <>
              {(party.leaderId === me || invitedBy === me) && (
                <ActionRow
                  tone="danger"
                  icon={<Icon name="mailDismiss" />}
                  label={t("party.cancelInviteLabel", { name: isolateText(name) })}
                  disabled={actions.busy !== null}
                  onClick={async () => {
                    // Unlike the game picker, this sheet closes even if the request fails.
                    await actions.run("uninvite", () => partyApi.cancelInvite(publicId), publicId);
                    onClose();
                  }}
                />
              )}
              <ProfileRow publicId={publicId} onOpen={onClose} />
            </>
          ),
        };
      }
    }
  }

  function wordsOf(about: Question) {
    if (about.kind === "leave") {
      // When the only member leaves, the text says that the party closes.
      const isLast = party.members.length === 1;
      return {
        title: t("party.leaveConfirm.title"),
        body: t(isLast ? "party.leaveConfirm.closes" : "party.leaveConfirm.body"),
        label: t("party.leave"),
        async send() {
          // Uses the onLeft of the render in which the player confirmed, so going back still works
          // if PartyPage resets toLeave once the party is gone.
          if (await actions.run("leave", () => partyApi.leave())) onLeft?.();
        },
      };
    }
    // The kind is part of the text keys and also the name of the action and of the partyApi
    // method: "kick" reads party.kickConfirm.title and calls partyApi.kick.
    const { kind, publicId, name } = about;
    return {
      title: t(`party.${kind}Confirm.title`, { name: isolateText(name) }),
      body: t(`party.${kind}Confirm.body`, { name: isolateText(name) }),
      label: t(kind === "kick" ? "party.kickAction" : "party.promoteConfirm.action"),
      send: () => actions.run(kind, () => partyApi[kind](publicId), publicId),
    };
  }
}

function ProfileRow({ publicId, onOpen }: { publicId: string; onOpen: () => void }) {
  const { t } = useTranslation();
  const openProfile = useOpenPlayerProfile();
  return (
    <ActionRow
      icon={<Icon name="profile" />}
      label={t("party.member.profile")}
      onClick={() => {
        // Closes the sheet first, so it isn't left open when the profile appears.
        onOpen();
        openProfile(publicId);
      }}
    />
  );
}

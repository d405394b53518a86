/*
 * Shows the open invitations to parties, with buttons to accept or reject. `useOpenInvites`
 * reduces the list to those that still count and adds the remaining seconds, and the parent
 * carries out the answers. If the page was opened for an invitation and none is open, a message
 * says that it is gone. That message depends on a flag that is cleared for good as soon as an open
 * invitation has been seen.
 */
import { useState } from "react";
import { useGames } from "@/catalog/online/useGames";
import { isolateText } from "@/core/format";
import { joinForLocale } from "@/core/joinForLocale";
import { useCountdownFormat, useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Avatar } from "@/ui/avatars/Avatar";
import { Button } from "@/ui/buttons/Button";
import { Card } from "@/ui/surfaces/Card";
import { PageSection } from "@/ui/surfaces/PageSection";
import { Toast } from "@/ui/toasts/Toast";
import { PlayerProfileLink } from "../friends/PlayerProfileLink";
import { useOpenPlayerProfile } from "../friends/useOpenPlayerProfile";
import type { PartyInboxInvite } from "./party";
import { useOpenInvites } from "./useOpenInvites";
import type { PartyActions } from "./usePartyActions";

interface PartyInboxProps {
  /**
   * May contain invitations that are no longer open; they are filtered here and not by the parent.
   */
  invites: readonly PartyInboxInvite[];
  /** The page was opened for an invitation, which may have expired. */
  expected: boolean;
  actions: PartyActions;
  onAccept: (partyId: string) => void;
  onReject: (partyId: string) => void;
}

/** Invitations to parties of friends. */
export function PartyInbox({ invites, expected, actions, onAccept, onReject }: PartyInboxProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const countdown = useCountdownFormat();
  const { byId } = useGames();
  const openProfile = useOpenPlayerProfile();
  const open = useOpenInvites(invites);
  // `expected` is read on the first render only, so a later change of it has no effect.
  const [isGone, setGone] = useState(expected);
  // Nothing sets this back to true. When the player rejects the last invitation or it runs out on
  // screen, the list just disappears, without a message that it had expired. The check of `isGone`
  // prevents endless rendering.
  if (isGone && open.length > 0) setGone(false);
  // Without open invitations the result is either the message or `false`, for which React renders
  // nothing.
  if (open.length === 0) {
    return (
      isGone && <Toast tone="neutral" icon="mailDismiss" messageKey="party.errors.invite_gone" />
    );
  }
  return (
    <PageSection title={t("party.inbox.title")}>
      {open.map(({ partyId, invitedBy, gameId, size, capacity, secondsLeft }) => {
        // Undefined if the party has no game yet or the catalog doesn't know it, for example while
        // it loads. The card then uses the text for no game.
        const game = byId.get(gameId ?? "")?.names[language];
        // The two facts are translated separately and joined by the rules of the language, so that
        // the separator isn't fixed in the texts.
        const facts = [
          t("party.inbox.size", { n: size, capacity }),
          t("party.inbox.left", { time: countdown(secondsLeft) }),
        ];
        // The buttons ask for their busy state with the `partyId`, so progress appears on the card
        // that was pressed. They are disabled during any party action, which keeps two answers
        // from running at the same time.
        return (
          <Card key={partyId} pad="lg" className="flex flex-col gap-ds-row">
            <div className="flex items-center gap-3">
              <PlayerProfileLink
                publicId={invitedBy.publicId}
                name={invitedBy.name}
                onOpen={openProfile}
              >
                <Avatar
                  url={invitedBy.avatarUrl}
                  avatar={invitedBy.avatar}
                  appearance={invitedBy.appearance}
                  mark={invitedBy}
                  className="size-12"
                />
              </PlayerProfileLink>
              <div className="wrap-anywhere min-w-0">
                <p className="font-extrabold">
                  {t("party.inbox.from", { name: isolateText(invitedBy.name) })}
                </p>
                <p className="text-ds-sm text-ds-muted">
                  {game ? t("party.inbox.game", { game }) : t("party.inbox.noGame")}
                </p>
                <p className="text-ds-xs text-ds-muted">{joinForLocale(language, facts)}</p>
              </div>
            </div>
            <div className="grid grid-cols-2 gap-2">
              <Button
                busy={actions.isBusy("accept", partyId)}
                disabled={actions.busy !== null}
                onClick={() => onAccept(partyId)}
              >
                {t("party.inbox.accept")}
              </Button>
              <Button
                variant="ghost"
                busy={actions.isBusy("reject", partyId)}
                disabled={actions.busy !== null}
                onClick={() => onReject(partyId)}
              >
                {t("party.inbox.reject")}
              </Button>
            </div>
          </Card>
        );
      })}
    </PageSection>
  );
}

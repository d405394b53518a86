/*
 * Lists the blocked players and lets the player unblock them one at a time. The list and its load
 * failure come from the friends hook, while the running request and a refused unblock are kept
 * here. Both kinds of failure share one notice above the list, and its retry reads the list again
 * instead of repeating the unblock.
 */
import { useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { useFriends } from "@/social/friends/useFriends";
import { useOpenPlayerProfile } from "@/social/friends/useOpenPlayerProfile";
import { PlayerRow } from "@/ui/avatars/PlayerRow";
import { PillButton } from "@/ui/buttons/PillButton";
import type { IconName } from "@/ui/icons/iconRegistry";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { Illustration } from "@/ui/surfaces/Illustration";
import { PageSection } from "@/ui/surfaces/PageSection";
import { SectionSkeleton } from "@/ui/surfaces/SectionSkeleton";
import { FailureNotice } from "./FailureNotice";
import { SectionTitle } from "./SectionTitle";

export function BlockedPlayersPanel() {
  const { t } = useTranslation();
  const { overview, failed, refresh, act } = useFriends();
  const openProfile = useOpenPlayerProfile();
  const [busyWith, setBusyWith] = useState<string | null>(null);
  const [refused, setRefused] = useState(false);
  // A refused unblock takes precedence over a failed load. The value is also the notice's key, so
  // a change of kind mounts a new notice, even if the previous one was closed.
  const failure: IconName | null = refused ? "unlock" : failed ? "block" : null;

  async function unblock(publicId: string): Promise<void> {
    // One request at a time: `busyWith` holds a single id, and all the buttons are disabled
    // meanwhile.
    if (busyWith !== null) return;
    setBusyWith(publicId);
    // Removes the old notice, so a second refusal shows again after the first was closed.
    setRefused(false);
    // `act` reports success with null; any other result counts as a refusal.
    setRefused((await act("unblock", publicId)) !== null);
    setBusyWith(null);
  }

  return (
    <PageSection
      title={
        <SectionTitle picture={<Illustration name="emptyBlocked" icon="block" size="badge" />}>
          {t("settings.blocked.title")}
        </SectionTitle>
      }
      description={t("settings.blocked.hint")}
    >
      {failure && (
        <FailureNotice
          key={failure}
          icon={failure}
          messageKey="friends.errors.generic"
          onRetry={() => {
            setRefused(false);
            return refresh();
          }}
          dismissible={overview !== null}
        />
      )}
      {!overview && !failed && <SectionSkeleton sections={1} rows={2} />}
      {overview?.blocked.length === 0 && (
        <EmptyState icon="block" tone="success" title={t("settings.blocked.empty")} />
      )}
      <ul className="flex flex-col gap-2">
        {overview?.blocked.map((card) => (
          <PlayerRow key={card.publicId} card={card} onOpen={openProfile}>
            <PillButton
              tone="primary"
              icon="unlock"
              label={t("friends.unblock")}
              busy={busyWith === card.publicId}
              disabled={busyWith !== null}
              onClick={() => void unblock(card.publicId)}
            />
          </PlayerRow>
        ))}
      </ul>
    </PageSection>
  );
}

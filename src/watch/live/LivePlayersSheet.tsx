/*
 * Lists the players of one table in a sheet, from which a spectator can open a profile or start
 * watching. The caller owns the open state, so both actions first ask it to close the sheet and
 * then go on.
 */
import type { PlayerCard } from "@/domain/people";
import { useTranslation } from "@/i18n/useTranslation";
import { useOpenPlayerProfile } from "@/social/friends/useOpenPlayerProfile";
import type { LiveMatch } from "@/social/watching/liveMatch";
import { PlayerRow } from "@/ui/avatars/PlayerRow";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";
import { Badge } from "@/ui/surfaces/Badge";
import { CardList } from "@/ui/surfaces/CardList";

interface LivePlayersSheetProps {
  open: boolean;
  title: string;
  table: LiveMatch;
  onClose: () => void;
  onWatch: () => void;
}

export function LivePlayersSheet({ open, title, table, onClose, onWatch }: LivePlayersSheetProps) {
  const { t } = useTranslation();
  const openProfile = useOpenPlayerProfile();
  // A table without `friendIds` gets an empty list, so no player is marked as a friend. The public
  // id decides the rest: a player without one gets no `onOpen`, so the row leads to no profile,
  // and can't get the friend badge either.
  const { players, friendIds = [] } = table;
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title={title}
      footer={
        <Button
          block
          icon={<Icon name="play" size="sm" />}
          onClick={() => {
            // `onWatch` tells the caller nothing about the sheet, so closing has to be requested
            // separately.
            onClose();
            onWatch();
          }}
        >
          {t("live.card.watch")}
        </Button>
      }
    >
      <CardList>
        <ul className="divide-y divide-ds-line">
          {players.map(({ seat, publicId, ...player }) => (
            <PlayerRow
              key={seat}
              variant="list"
              card={{ ...(player as Omit<PlayerCard, "publicId">), publicId: publicId ?? "" }}
              details=""
              onOpen={
                publicId
                  ? () => {
                      onClose();
                      openProfile(publicId);
                    }
                  : undefined
              }
            >
              {publicId && friendIds.includes(publicId) && (
                <Badge tone="special">{t("live.card.reason.friend")}</Badge>
              )}
            </PlayerRow>
          ))}
        </ul>
      </CardList>
    </Sheet>
  );
}

/*
 * Gives its children, through a context, functions that open a sheet about a player, and draws
 * those sheets next to the children. `shown` holds the player and `sheet` tells which of the two
 * is open. Closing clears only `sheet`, so the player's data stays in place while a sheet closes.
 */
import { type ReactNode, useMemo, useState } from "react";
import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";
import { type TablePlayers, TablePlayersContext } from "../shell/tablePlayers";

const PlayerProfileSheet = latePart(
  withTexts(
    () => import("./PlayerProfileSheet"),
    "profile",
    "leaderboard",
    "damavand",
    "chat",
    "activity",
    "moderation",
    "watch",
  ),
  "PlayerProfileSheet",
  ({ open }) => open,
);

const PlayerActionsSheet = latePart(
  withTexts(() => import("./PlayerActionsSheet"), "moderation"),
  "PlayerActionsSheet",
  ({ open }) => open,
);

interface OnlinePlayersProps {
  matchId: string;
  children: ReactNode;
}

/** Opens player profiles on top of the running match. */
export function OnlinePlayers({ matchId, children }: OnlinePlayersProps) {
  const [shown, setShown] = useState<{ publicId: string; name: string } | null>(null);
  const [sheet, setSheet] = useState<"profile" | "actions" | null>(null);
  const close = () => setSheet(null);

  // The functions use only state setters, which React keeps stable, so the empty list is correct.
  // The context value stays the same when a sheet opens.
  const players = useMemo<TablePlayers>(
    () => ({
      openProfile(publicId) {
        // The profile sheet receives only the public id, so no name is needed.
        setShown({ publicId, name: "" });
        setSheet("profile");
      },
      openActions({ publicId, name }) {
        // Without a public id there is no one to act on, and nothing changes.
        if (publicId === null) return;
        setShown({ publicId, name });
        setSheet("actions");
      },
    }),
    [],
  );
  return (
    <TablePlayersContext value={players}>
      {children}
      {shown && (
        <>
          <PlayerProfileSheet
            open={sheet === "profile"}
            publicId={shown.publicId}
            matchId={matchId}
            onClose={close}
          />
          <PlayerActionsSheet
            key={shown.publicId}
            open={sheet === "actions"}
            matchId={matchId}
            playerPublicId={shown.publicId}
            playerName={shown.name}
            onClose={close}
          />
        </>
      )}
    </TablePlayersContext>
  );
}

/*
 * Shows the rewards of one match in a sheet; the panel is keyed by match id, so opening another
 * match starts with fresh panel state.
 */
import { MatchRewardsPanel } from "@/match/online/receipts/MatchRewardsPanel";
import { Sheet } from "@/ui/overlays/Sheet";

interface MatchRewardsSheetProps {
  matchId: string;
  open: boolean;
  onClose: () => void;
}

/**
 * Links the sheet's label to the heading id given to the panel.
 */
const HEADING_ID = "match-rewards-heading";

export default function MatchRewardsSheet({ matchId, open, onClose }: MatchRewardsSheetProps) {
  return (
    <Sheet open={open} labelledBy={HEADING_ID} onClose={onClose}>
      <MatchRewardsPanel key={matchId} matchId={matchId} headingId={HEADING_ID} />
    </Sheet>
  );
}

/*
 * Shows a player's code as a badge that copies it when pressed. The same upper-case string is
 * displayed and copied, so the two can't differ.
 */
import { upperCase } from "@/core/format";
import { Icon } from "@/ui/icons/Icon";
import { Badge } from "@/ui/surfaces/Badge";
import { CopyCode } from "./CopyCode";

export function PlayerCodeChip({ code, className }: { code: string; className?: string }) {
  const shown = upperCase(code);
  return (
    <CopyCode code={shown} className={className}>
      <Badge
        size="sm"
        dir="ltr"
        className="font-mono tracking-widest"
        icon={<Icon name="copy" size="sm" />}
      >
        {shown}
      </Badge>
    </CopyCode>
  );
}

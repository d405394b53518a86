/*
 * Centres an icon and a short text in one muted line, shared by the simple receipt messages.
 */
import type { ReactNode } from "react";
import { Icon, type IconName } from "@/ui/icons/Icon";

export function ReceiptLine({ icon, children }: { icon: IconName; children: ReactNode }) {
  return (
    <p className="flex items-center justify-center gap-2 text-ds-muted text-ds-sm">
      <Icon name={icon} />
      <span>{children}</span>
    </p>
  );
}

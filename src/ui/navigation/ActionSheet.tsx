/*
 * Stacks its children in a column with even gaps inside a `Sheet`, which gets the other props
 * unchanged.
 */
import { Sheet, type SheetProps } from "@/ui/overlays/Sheet";

type ActionSheetProps = Pick<
  SheetProps,
  "open" | "title" | "description" | "onClose" | "onClosed" | "children"
>;

/** A sheet with a list of actions. */
export function ActionSheet({ children, ...sheet }: ActionSheetProps) {
  return (
    <Sheet {...sheet}>
      <div className="flex flex-col gap-2">{children}</div>
    </Sheet>
  );
}

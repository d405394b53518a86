import "./chips.css";
import { createVariants } from "@/ui/foundations/createVariants";

/** Classes of options in a row or list. */
export const chipVariants = createVariants({
  base: "ds-chip font-bold",
  axes: {
    size: {
      sm: "min-h-(--ds-control-sm) min-w-(--ds-control-sm) px-2.5 text-ds-xs",
      md: "min-h-(--ds-control-sm) min-w-(--ds-control-sm) px-4 text-ds-sm",
    },
  },
  defaults: { size: "md" },
});

import { artworkSrc } from "@/ui/artwork/artworkTable";

/** 960 × 570 pixels. Its edges match `trailPoint`. */
export const mountainSrc = artworkSrc("scene/mountain");

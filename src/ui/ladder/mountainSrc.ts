import { artworkSrc } from "@/ui/artwork/artworkTable";

/** The mountain as a place, 960 × 570; its edges are those of `trailPoint`. */
export const mountainSrc = artworkSrc("scene/mountain");

import type { ListedPicture } from "./picture";

/** Asks for the rendered file of an address, or without one for the list of all pictures. */
export interface EaselRequest {
  id: number;
  address?: string;
}

export interface EaselAnswer {
  id: number;
  pictures?: ListedPicture[];
  faults?: string[];
  file?: string;
  error?: string;
}

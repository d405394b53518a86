import type { ListedPicture } from "./picture";

/** Requests the rendered file of an address, or the list of all pictures if there is none. */
export interface RenderRequest {
  id: number;
  address?: string;
}

export interface RenderAnswer {
  id: number;
  pictures?: ListedPicture[];
  faults?: string[];
  file?: string;
  error?: string;
}

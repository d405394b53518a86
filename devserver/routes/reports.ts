import { randomBytes } from "node:crypto";
import type { Family, Handler } from "../family";

const heard: Handler = () => {};

/** What the client tells about itself. Nothing is kept. */
export default function reports(): Family {
  return {
    calls: {
      "POST /auth/journey": () => ({ attempt: randomBytes(32).toString("hex") }),
      "POST /auth/journey/events": heard,
      "POST /auth/journey/local-play": heard,
      "POST /client-errors": heard,
      "POST /acquisition/events": heard,
      "POST /journey/events": heard,
      "POST /me/acquisition": heard,
      "POST /me/acquisition/heard": heard,
    },
  };
}

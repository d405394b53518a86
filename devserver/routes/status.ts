import type { Family } from "../family";

const OPEN = {
  level: "open",
  message: null,
  startsAt: null,
  endsAt: null,
  scheduled: false,
  switchesOff: [],
};

/** Whether the platform is open; its lever announces or begins maintenance. */
export default function status(): Family {
  let current: Record<string, unknown> = OPEN;
  return {
    calls: { "GET /status": () => current },
    levers: {
      "POST /status": ({ body }) => {
        current = { ...OPEN, ...body };
        return current;
      },
    },
  };
}

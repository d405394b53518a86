/*
 * Lets members open and read support tickets, and lets anybody send feedback. Both kinds of
 * request go through the same reader, whose second argument is true for members' tickets and false
 * for feedback. Feedback is only checked here, and its answer is empty.
 */
import { Answer, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { createSupportDesk, MAX_OPEN, openCount, openTicket, readSupportRequest } from "../support";

/** Support requests of players and guests. */
export default function support(platform: Platform): RouteGroup {
  const desk = platform.part(createSupportDesk);
  return {
    calls: {
      "GET /support/tickets": (call) => {
        const tickets = desk.tickets.get(signedIn(call).account) ?? [];
        return { tickets, open: openCount(tickets), maxOpen: MAX_OPEN };
      },
      "GET /support/tickets/:id": (call) => {
        const tickets = desk.tickets.get(signedIn(call).account) ?? [];
        // Only the caller's own tickets are searched, so another player's ticket gets the same 404
        // as an unknown id.
        const ticket = tickets.find(({ id }) => id === call.params.id);
        return ticket ?? refuse(404, { message: "support.errors.forbidden" });
      },
      "POST /support/tickets": (call) => {
        const { account } = signedIn(call);
        const request = readSupportRequest(call.body, true);
        // A missing header or any language other than English leads to Persian.
        const locale = call.headers["x-locale"] === "en" ? "en" : "fa";
        return new Answer(201, openTicket(desk, account, request, locale));
      },
      "POST /support/feedback": (call) => void readSupportRequest(call.body, false),
    },
  };
}

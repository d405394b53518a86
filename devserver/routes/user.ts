import { userOf } from "../accounts";
import { type RouteGroup, signedIn } from "../routeGroup";

/** The signed-in player's data and private channel. */
export default function user(): RouteGroup {
  return {
    calls: { "GET /user": (call) => userOf(signedIn(call).account) },
    channels: { "private-App.Models.User.:id": ({ id }, params) => params.id === String(id) },
  };
}

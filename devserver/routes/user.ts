import { userOf } from "../accounts";
import { type Family, signedIn } from "../family";

/** The signed-in player's record, and the channel that only they hear. */
export default function user(): Family {
  return {
    calls: { "GET /user": (call) => userOf(signedIn(call).account) },
    channels: { "private-App.Models.User.:id": ({ id }, params) => params.id === String(id) },
  };
}

import { userOf } from "../accounts";
import { type Family, signedIn } from "../family";

/** The signed-in player's data and private channel. */
export default function user(): Family {
  return {
    calls: { "GET /user": (call) => userOf(signedIn(call).account) },
    channels: { "private-App.Models.User.:id": ({ id }, params) => params.id === String(id) },
  };
}

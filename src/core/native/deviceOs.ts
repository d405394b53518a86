/**
 * Guesses the operating system from the user agent. Tablets may send the one of a desktop computer,
 * so a touch screen counts too.
 */
export function deviceOs({ userAgent, maxTouchPoints } = navigator): "android" | "ios" | "web" {
  if (/android/i.test(userAgent)) return "android";
  const isApple =
    /iPhone|iPad|iPod/.test(userAgent) || (/Macintosh/.test(userAgent) && maxTouchPoints > 1);
  return isApple ? "ios" : "web";
}

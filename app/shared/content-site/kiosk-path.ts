/** The terminal's own form of a path: /sr/promo/x becomes /sr/kiosk/promo/x. */
export function kioskPath(path: string): string {
  return path.replace(/^(\/[^/]+)\/(?!kiosk(\/|$))/, '$1/kiosk/');
}

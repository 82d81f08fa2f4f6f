/**
 * An address as a CSS value, for example of a background. It is quoted and escaped, so that it cannot end
 * early and add other CSS.
 */
export function cssUrl(address: string): string {
  return `url("${address.replace(/["\\\n\r\f]/g, encodeURIComponent)}")`;
}

/** An address as a CSS value, such as a background. Quoted and escaped, it stays one address. */
export function cssUrl(address: string): string {
  return `url("${address.replace(/["\\\n\r\f]/g, encodeURIComponent)}")`;
}

export interface PlatformAddresses {
  OVIX_ADDRESS: string;
  OVIX2_MOBILE_ADDRESS: string;
}

/**
 * Addresses of the operator's back end. In a browser, only their paths are used, on the page's own host.
 */
export class DomainService {
  constructor(
    private readonly addresses: PlatformAddresses,
    private readonly inBrowser: boolean,
  ) {}

  /** Address of the platform, without a "/" at its end. */
  getAddress(): string {
    return this.withoutClosingSlash(this.addresses.OVIX_ADDRESS);
  }

  /** Address of the web client, with a "/" at its end. Add paths without a leading "/". */
  getOvix2Address(): string {
    return `${this.withoutClosingSlash(this.addresses.OVIX2_MOBILE_ADDRESS)}/`;
  }

  /** Whether a request goes to the operator's own back end and may carry the player's identity. */
  isPlatformAddress(url: string): boolean {
    const target = new URL(url, location.href);
    const own = new URL(this.getAddress(), location.href);
    return target.origin === own.origin && target.pathname.startsWith(`${own.pathname}/`);
  }

  private withoutClosingSlash(address: string): string {
    const resolved = new URL(address, location.origin);
    const host = this.inBrowser ? location.origin : resolved.origin;
    return `${host}${resolved.pathname}`.replace(/\/$/, '');
  }
}
